import type { Commences } from '../../store/app/begun';
import { leFichierEstLa } from '../../store/files/photos-and-sounds';
import { compteDuJson, listeDepuisJson, objetDuJson, objetsDuJson, selonLeModele } from '../../store/rules/json';
import { AUCUNE_ENTREE } from '../rules/batch-wording';
import { lignesLaissees } from '../rules/lines-left';
import { PILE_VIDE, type TrancheDeLaPile } from '../rules/pile-photos';
import type { EtatGarde } from './usePileDesPhotos';

/** A pile that the phone took away with the app, without the photos that have gone since. */
export function pileLaissee({ compte, lignes, aRelire, gardees, visite }: Commences): Partial<EtatGarde> {
  const compteLu = objetDuJson(compte);
  const visiteLue = objetDuJson(visite);
  const tranches = objetsDuJson(compteLu?.tranches).filter(({ cle }) => typeof cle === 'string');
  return {
    compte: { ...selonLeModele(PILE_VIDE, compteLu), tranches: tranches as unknown as TrancheDeLaPile[] },
    lignes: lignesLaissees(lignes),
    aRelire: listeDepuisJson(aRelire).filter(leFichierEstLa),
    gardees: objetsDuJson(gardees).flatMap(({ photo, partie }) =>
      typeof photo === 'string' && leFichierEstLa(photo) ? { photo, partie: partie === true } : [],
    ),
    visite: {
      entrees: selonLeModele(AUCUNE_ENTREE, objetDuJson(visiteLue?.entrees)),
      ranges: compteDuJson(visiteLue?.ranges),
    },
  };
}
