import { ecrire } from '../design/pages/writing';
import { useGestesDeLaVoix } from '../notebook/voice/FournisseurDeLaVoix';
import { annoncer } from '../phone/device/accessibility';
import { tenter } from '../store/app/attempt';
import { noterLeNombreDePages } from '../store/reading/readings';
import { commencerUneSeance } from '../store/reading/sessions';
import type { DemandeDeSeance } from './FeuilleDemarrer';
import { replanifier } from './reminder-planner';
import { ETIQUETTES_DU_WIDGET } from './rules/session-wording';

/**
 * Answers the start sheet, on the home page as on a book's. `onFini` closes it; it stays, with what the reader set,
 * when the phone couldn't write.
 */
export function useCommencerUneSeance(onFini: () => void): (demande: DemandeDeSeance) => void {
  const voix = useGestesDeLaVoix();
  return ({ pages, ...seance }) => {
    // A book without an edition can't keep its length, and is read all the same.
    if (pages !== null) tenter(() => noterLeNombreDePages(seance.livreId, String(pages)));
    const commencee = ecrire(() => commencerUneSeance(seance), ['seance-ouverte', 'introuvable']);
    if (commencee.ok) {
      annoncer(ETIQUETTES_DU_WIDGET.enCours);
      voix.arreter();
      // Tonight's reminder would ring in the middle of it.
      void replanifier();
    }
    if (commencee.ok || commencee.raison !== 'ecriture') onFini();
  };
}
