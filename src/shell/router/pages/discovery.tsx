import { LIBELLES_DES_ONGLETS } from '../../../design/rules/page-labels';
import { PageDuLivreDuJour } from '../../../discovery/Decouvrir';
import { chercherUnLivreDeLIA } from '../../rules/add-flows';
import type { Contexte } from '../page';
import { accueillirLEcart } from '../removals';
import { poser } from '../router';

export function laDecouverte({ routeur, etat }: Contexte) {
  return (
    <PageDuLivreDuJour
      cle={etat.decouverteOuverte!}
      retour={LIBELLES_DES_ONGLETS.accueil}
      onRetour={() => poser(routeur, { decouverteOuverte: null })}
      onEcarte={(ecart) => accueillirLEcart(routeur, ecart)}
      onEnvie={() => routeur.laisserPasserLeMessage()}
      onChercherUnLivre={(titre) => routeur.changer((actuel) => chercherUnLivreDeLIA(actuel, titre))}
    />
  );
}
