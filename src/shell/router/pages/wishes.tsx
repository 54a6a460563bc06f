import { LIBELLES_DES_ONGLETS, RETOUR_DES_ENVIES } from '../../../design/rules/page-labels';
import { MesEnvies } from '../../../shelves/wishes/MesEnvies';
import { quitterLesEnvies, rafraichir } from '../../rules/router-state';
import { faconsDAjouter, ouvrirLivre, ouvrirTrouverUneLecture } from '../openings';
import type { Contexte, PageDessinee } from '../page';
import { montrerUnMessage, poser } from '../router';

export function pageDesEnvies({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  const contenu = (
    <MesEnvies
      libelleRetour={LIBELLES_DES_ONGLETS[etat.onglet]}
      onRetour={() => routeur.changer(quitterLesEnvies)}
      onOuvrirEnvie={(id) => ouvrirLivre(routeur, id, RETOUR_DES_ENVIES)}
      onTrouverUneLecture={(depart) => ouvrirTrouverUneLecture(routeur, depart, RETOUR_DES_ENVIES)}
      rafraichissement={etat.rafraichissement}
      ajoutOuvert={etat.ajoutOuvert}
      onAjoutOuvert={(ajoutOuvert) => poser(routeur, { ajoutOuvert })}
      {...faconsDAjouter(routeur, 'envies', cameraRefusee)}
      envieAMontrer={etat.envieAMontrer}
      onEnvieMontree={() => poser(routeur, { envieAMontrer: null })}
      onSelection={(selectionDesEnvies) => poser(routeur, { selectionDesEnvies })}
      onMessage={(texte, action) => montrerUnMessage(routeur, texte, action)}
      onRafraichir={() => routeur.changer(rafraichir)}
    />
  );
  return { contenu, sansBarre: etat.selectionDesEnvies !== null };
}
