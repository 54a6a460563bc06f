import { CARNET_AU_REPOS } from '../../../notebook/rules/traces';
import { Cartographie } from '../../../statistics/Cartographie';
import { NOM_DE_LA_CARTOGRAPHIE } from '../../../statistics/rules/views-and-titles';
import { allerA, filtrerMesLivres, remettreMesLivres } from '../../rules/router-state';
import { faconsDAjouter, ouvrirLivre } from '../openings';
import type { Contexte } from '../page';
import { poser } from '../router';
import { RETOUR_DES_REGLAGES } from './settings';

export function laCartographie({ routeur, etat, cameraRefusee }: Contexte) {
  return (
    <Cartographie
      onRetour={() => poser(routeur, { cartographieOuverte: false })}
      libelleRetour={etat.cartographieDepuisLesReglages ? RETOUR_DES_REGLAGES : undefined}
      onOuvrirLeCarnet={() =>
        routeur.changer((actuel) => ({
          ...allerA(actuel, 'carnet'),
          etatDuCarnet: CARNET_AU_REPOS,
          affichageDuCarnet: 'date',
        }))
      }
      onOuvrirLivre={(id) => ouvrirLivre(routeur, id, NOM_DE_LA_CARTOGRAPHIE)}
      onFiltrer={(filtreDeLaCartographie) =>
        routeur.changer((actuel) =>
          filtrerMesLivres(remettreMesLivres(allerA(actuel, 'bibliotheque')), { filtreDeLaCartographie }),
        )
      }
      ajoutDuPremierLivre={faconsDAjouter(routeur, 'vide', cameraRefusee)}
    />
  );
}
