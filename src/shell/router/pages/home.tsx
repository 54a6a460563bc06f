import { LIBELLES_DES_ONGLETS } from '../../../design/rules/page-labels';
import { Accueil } from '../../../home/Accueil';
import { PAR_AJOUT } from '../../../library/rules/library-filter';
import { oublierLaCartographie } from '../../../statistics/remembered-place';
import { allerA, filtrerMesLivres, ouvrirLesEnvies, rafraichir } from '../../rules/router-state';
import { surcoucheDeLAccueil } from '../../rules/screen-choice';
import {
  faconsDAjouter,
  ouvrirLaDecouverte,
  ouvrirLivre,
  ouvrirMobilisation,
  ouvrirTrouverUneLecture,
} from '../openings';
import type { Contexte, PageDessinee } from '../page';
import { poser } from '../router';
import { laDecouverte } from './discovery';
import { laNaissance } from './people';
import { lesReglages } from './settings';
import { laCartographie } from './statistics';

export function pageDeLAccueil(contexte: Contexte): PageDessinee {
  const { routeur, etat, cameraRefusee } = contexte;
  const dessus = dessusDeLAccueil(contexte);
  const contenu = (
    <Accueil
      onOuvrirMesEnvies={(avecAjout) => routeur.changer((actuel) => ouvrirLesEnvies(actuel, { avecAjout }))}
      onOuvrirLivre={(id, champs) => ouvrirLivre(routeur, id, LIBELLES_DES_ONGLETS.accueil, champs)}
      onOuvrirMobilisation={() => ouvrirMobilisation(routeur)}
      onOuvrirReglages={() => poser(routeur, { reglagesOuverts: true })}
      onVoirLesNouveaux={() => routeur.changer((actuel) => filtrerMesLivres(allerA(actuel, 'bibliotheque'), PAR_AJOUT))}
      onOuvrirCartographie={(page) => {
        oublierLaCartographie(page);
        poser(routeur, { cartographieOuverte: true, cartographieDepuisLesReglages: false });
      }}
      onChange={() => routeur.changer(rafraichir)}
      enVue={contexte.ouvertureFinie && dessus === null}
      jetonDOnglet={etat.jetonDOnglet}
      ecranDeSeance={etat.ecranDeSeance}
      onEcranDeSeance={(ecranDeSeance) => poser(routeur, { ecranDeSeance })}
      feuilleDeSeance={etat.feuilleDeSeance}
      onFeuilleDeSeanceOuverte={() => poser(routeur, { feuilleDeSeance: null })}
      onTerminer={(id) => ouvrirLivre(routeur, id, LIBELLES_DES_ONGLETS.accueil, { finDeLecture: true })}
      onOuvrirDecouverte={() => poser(routeur, { naissanceOuverte: true })}
      onOuvrirDecouvrir={(decouverteOuverte) => poser(routeur, { decouverteOuverte })}
      onOuvrirDecouverteSansLivre={(decouverte) => ouvrirLaDecouverte(routeur, decouverte)}
      onTrouverUneLecture={(depart) => ouvrirTrouverUneLecture(routeur, depart)}
      ajoutDuPremierLivre={faconsDAjouter(routeur, 'vide', cameraRefusee)}
    />
  );
  const couverte = dessus !== null;
  const messageDessus = surcoucheDeLAccueil(etat) === 'decouverte';
  return { contenu, sansBarre: couverte || etat.ecranDeSeance, dessus, couverte, messageDessus };
}

function dessusDeLAccueil(contexte: Contexte) {
  switch (surcoucheDeLAccueil(contexte.etat)) {
    case 'naissance':
      return laNaissance(contexte);
    case 'decouverte':
      return laDecouverte(contexte);
    case 'cartographie':
      return laCartographie(contexte);
    case 'reglages':
      return lesReglages(contexte);
    default:
      return null;
  }
}
