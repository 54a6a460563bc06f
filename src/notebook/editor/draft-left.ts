import type { Commences } from '../../store/app/begun';
import { chargerLivre } from '../../store/books/books';
import { leFichierEstLa } from '../../store/files/photos-and-sounds';
import { chargerUneTrace } from '../../store/notebook/trace-reading';
import { TYPES_CARNET } from '../../store/rules/closed-lists';
import { selonLeModele, texteDuJson } from '../../store/rules/json';
import { laPageAChange } from '../rules/editor';
import { type BrouillonDeTrace, brouillonDeLaTrace, nouveauBrouillon } from './draft';

const SANS_VOIX = { son: '', dureeSon: 0, onde: [], retranscriptionAutomatique: false, retranscriptionEtat: '' };

/** A draft that the phone took away with the app, without the files that have gone since; null when nothing is left. */
export function brouillonLaisse(laisse: Commences): BrouillonDeTrace | null {
  const id = texteDuJson(laisse.id);
  const livreId = texteDuJson(laisse.livreId);
  const type = TYPES_CARNET.find((connu) => connu === laisse.type);
  const origine = id === '' ? null : chargerUneTrace(id);
  if (!type || !chargerLivre(livreId) || (id !== '' && !origine)) return null;

  const depart = origine ? brouillonDeLaTrace(origine) : { ...nouveauBrouillon(livreId, type), ...SANS_VOIX };
  const repris = selonLeModele(depart, laisse);
  const { photo, son } = repris;
  const brouillon = {
    ...repris,
    photoDorigine: depart.photoDorigine,
    photo: leFichierEstLa(photo) ? photo : depart.photo,
    son: son && leFichierEstLa(son) ? son : '',
  };
  // One that was empty all along waits for the picture that the reader was choosing.
  return laPageAChange(null, brouillon) || !laPageAChange(null, repris) ? brouillon : null;
}
