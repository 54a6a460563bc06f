import { LIBELLES_DES_ONGLETS } from '../../../design/rules/page-labels';
import { Decouvrir } from '../../../discovery/Decouvrir';
import { chercherUnLivreDeLIA } from '../../rules/add-flows';
import { ouvrirLesEnvies } from '../../rules/router-state';
import type { Contexte } from '../page';
import { accueillirLEcart } from '../removals';
import { poser } from '../router';

export function laDecouverte({ routeur, etat }: Contexte) {
  return (
    <Decouvrir
      key={etat.decouverteOuverte}
      cle={etat.decouverteOuverte!}
      retour={LIBELLES_DES_ONGLETS.accueil}
      onRetour={() => poser(routeur, { decouverteOuverte: null })}
      onEcarte={(ecart) => {
        poser(routeur, { decouverteOuverte: null });
        accueillirLEcart(routeur, ecart);
      }}
      onOuvrirEnvie={(versLEnvie) => routeur.changer((actuel) => ouvrirLesEnvies(actuel, { versLEnvie }))}
      onChercherUnLivre={(titre) => routeur.changer((actuel) => chercherUnLivreDeLIA(actuel, titre))}
    />
  );
}
