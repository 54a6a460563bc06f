import { ouverteParUneNotification } from '../../sessions/reminder-planner';
import { tenter } from '../../store/app/attempt';
import { garderLaMemoireDeLaLettre, lireLaMemoireDeLaLettre } from '../../store/app/settings';
import { chargerToutLeCarnet } from '../../store/notebook/trace-reading';
import { type LettreTiree, laLettreSeMontre, MOTS_DE_LA_LETTRE, semaineDe, tirageDeLaLettre } from '../rules/letter';

let porte: ((lettre: LettreTiree) => void) | null = null;
let ouvertureRegardee: number | null = null;

/** For the window that shows the letters. */
export function brancherLaLettreDuDimanche(montrer: (lettre: LettreTiree) => void): () => void {
  porte = montrer;
  return () => {
    if (porte === montrer) porte = null;
  };
}

/** Looks once for each opening of the app, however often the home page is drawn anew. */
export function regarderLaLettreDuDimanche({
  ouverture,
  seanceEnCours = false,
  maintenant = new Date(),
}: {
  ouverture: number;
  seanceEnCours?: boolean;
  maintenant?: Date;
}): void {
  if (!porte || ouverture === ouvertureRegardee) return;
  ouvertureRegardee = ouverture;
  // Asked on weekdays too: Saturday's reminder must not count against Sunday's opening.
  const depuisUneNotification = ouverteParUneNotification();
  const { tirees, passee } = lireLaMemoireDeLaLettre();
  if (!laLettreSeMontre({ maintenant, passee, seanceEnCours, depuisUneNotification })) return;

  const lettre = tirageDeLaLettre(chargerToutLeCarnet(), { maintenant, tirees });
  const memoire = { tirees: lettre?.tirees ?? tirees, passee: semaineDe(maintenant) };
  // A week that couldn't be marked would bring a letter at every opening.
  if (tenter(() => garderLaMemoireDeLaLettre(memoire)).ok && lettre) porte(lettre);
}

/** For developers: a letter at once, which leaves Sunday's untouched. Answers why there is none, or nothing. */
export function montrerLaLettreDuDimanche(maintenant = new Date()): string {
  if (!porte) return '';
  const lettre = tirageDeLaLettre(chargerToutLeCarnet(), { maintenant, tirees: lireLaMemoireDeLaLettre().tirees });
  if (!lettre) return MOTS_DE_LA_LETTRE.pasAssez;
  porte(lettre);
  return '';
}
