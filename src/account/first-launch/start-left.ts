import { ceQuiEtaitCommence, useCommence } from '../../store/app/begun';
import { laBaseEstVide } from '../../store/app/home';
import { objetDuJson, texteDuJson } from '../../store/rules/json';
import { codeAttendu } from '../login/awaited-code';
import type { PositionDuDebut } from '../rules/first-launch';

// A first launch left half-way isn't taken up again, except where something is on its way: the code, or a library.

interface DebutEnCours extends Pick<PositionDuDebut, 'ecran' | 'chemin'> {
  adresse: string;
}

const DEBUT = 'premier lancement';
const RETOUR = 'bibliothèque qui revient';

function quelqueChoseArrive(ecran: unknown): boolean {
  if (ecran === 'adresse') return codeAttendu() !== null;
  return (ecran === 'apres' || ecran === 'retour') && laBaseEstVide();
}

export function useDebutEnCours(debut: DebutEnCours): void {
  useCommence(DEBUT, () => (quelqueChoseArrive(debut.ecran) ? debut : null));
}

/** On any page that brings a library back: an empty phone would otherwise open again as a new one. */
export function useBibliothequeQuiRevient(): void {
  useCommence(RETOUR, () => (laBaseEstVide() ? {} : null));
}

/** The step at which the phone ended the app; null when nothing was on its way. */
export function debutLaisse(): DebutEnCours | null {
  const { [DEBUT]: debut, [RETOUR]: retour } = ceQuiEtaitCommence();
  const { ecran, chemin, adresse } = objetDuJson(debut) ?? { ecran: retour && 'retour' };
  if (!quelqueChoseArrive(ecran)) return null;
  return {
    // Asked again, the relay tells what the account holds.
    ecran: ecran === 'adresse' ? 'adresse' : 'apres',
    chemin: chemin === 'creer' ? 'creer' : 'retrouver',
    adresse: texteDuJson(adresse),
  };
}
