import { MOTS_DE_VIDER_LA_BIBLIOTHEQUE } from '../../../account/rules/erase-words';
import { Atelier } from '../../../settings/inspector/Atelier';
import { Reglages } from '../../../settings/Reglages';
import { oublierLaCartographie } from '../../../statistics/remembered-place';
import { laSauvegardeAttend } from '../../../store/backup/journal';
import { allerA, avecLeMessage, rafraichir, remettreMesLivres } from '../../rules/router-state';
import { importerUneListe } from '../additions';
import { ouvrirMaison } from '../openings';
import type { Contexte, PageDessinee } from '../page';
import { poser } from '../router';

export const RETOUR_DES_REGLAGES = 'Réglages';
const RETOUR_DE_L_ATELIER = 'Atelier';

export function lesReglages({ routeur, etat, onRecommencer }: Contexte) {
  return (
    <Reglages
      pageDeDepart={etat.reglagesSurToi ? 'toi' : 'reglages'}
      onRetour={() => poser(routeur, { reglagesOuverts: false, reglagesSurToi: false })}
      onOuvrirAtelier={() => poser(routeur, { atelierOuvert: true })}
      onOuvrirCartographie={() => {
        oublierLaCartographie();
        poser(routeur, { cartographieOuverte: true, cartographieDepuisLesReglages: true });
      }}
      onChange={() => routeur.changer(rafraichir)}
      onImporterUneListe={() => importerUneListe(routeur)}
      onToutEstEfface={() => {
        routeur.changer((actuel) => rafraichir({ ...allerA(actuel, 'accueil'), premierLancementAMontrer: true }));
        onRecommencer();
      }}
      onBibliothequeVidee={() => {
        const message = MOTS_DE_VIDER_LA_BIBLIOTHEQUE[laSauvegardeAttend('vidage') ? 'videeIci' : 'videe'];
        routeur.changer((actuel) => {
          const arrive = remettreMesLivres({ ...allerA(actuel, 'bibliotheque'), etagereId: null });
          return rafraichir(avecLeMessage(arrive, message));
        });
      }}
    />
  );
}

export function pageDeLAtelier({ routeur }: Contexte): PageDessinee {
  const contenu = (
    <Atelier
      retour={RETOUR_DES_REGLAGES}
      onRetour={() => poser(routeur, { atelierOuvert: false })}
      onOuvrirMaison={(id) => ouvrirMaison(routeur, id, RETOUR_DE_L_ATELIER)}
      onRevoirLePremierLancement={() =>
        routeur.changer((etat) => ({ ...allerA(etat, 'accueil'), premierLancementAMontrer: true }))
      }
    />
  );
  return { contenu, pleinEcran: true };
}
