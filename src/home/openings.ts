import { useEffect, useReducer, useSyncExternalStore } from 'react';
import { type EtatDeLApp, suivreLEtat } from '../phone/device/app-state';
import { tenter } from '../store/app/attempt';
import { matiereDesPhrases } from '../store/app/day-sentences';
import { garderLaMemoireDeLaPhrase, lireLaMemoireDeLaPhrase } from '../store/app/settings';
import { rangDeLaBibliotheque } from '../store/backup/emptying';
import { choisirLaPhraseDuJour, type PhraseDuJour, phraseSansDonnees, phrasesDuJour } from './rules/day-sentences';

let ouverture = 1;
let dernierEtat: EtatDeLApp = 'active';
const abonnes = new Set<() => void>();

// A dialog of the phone, or its shade pulled down, makes the app inactive without the reader having left.
suivreLEtat((etat) => {
  const revient = etat === 'active' && dernierEtat === 'background';
  dernierEtat = etat;
  if (!revient) return;
  ouverture += 1;
  for (const abonne of abonnes) abonne();
});

function abonner(abonne: () => void): () => void {
  abonnes.add(abonne);
  return () => abonnes.delete(abonne);
}

/** 1 at launch, and one more at each return from the background. */
export function useOuverture(): number {
  return useSyncExternalStore(abonner, () => ouverture);
}

let choisie: { ouverture: number; bibliotheque: number; phrase: PhraseDuJour } | null = null;

function choisirLaPhrase(): PhraseDuJour {
  try {
    const date = new Date();
    const phrases = phrasesDuJour(matiereDesPhrases(date), date);
    const { phrase, memoire } = choisirLaPhraseDuJour(phrases, lireLaMemoireDeLaPhrase(), date);
    tenter(() => garderLaMemoireDeLaPhrase(memoire));
    return phrase;
  } catch {
    return phraseSansDonnees();
  }
}

/**
 * One sentence for each opening, and for each library that is emptied or replaced. Choosing it goes through the whole
 * library, so the page is painted first: until then it has the sentence of the opening before, or none.
 */
export function usePhraseDeLEnTete(): PhraseDuJour | null {
  const numero = useOuverture();
  const bibliotheque = rangDeLaBibliotheque();
  const [, redessiner] = useReducer((fois: number) => fois + 1, 0);
  useEffect(() => {
    if (choisie?.ouverture === numero && choisie.bibliotheque === bibliotheque) return;
    let apres: ReturnType<typeof setTimeout> | undefined;
    const image = requestAnimationFrame(() => {
      apres = setTimeout(() => {
        choisie = { ouverture: numero, bibliotheque, phrase: choisirLaPhrase() };
        redessiner();
      });
    });
    return () => {
      cancelAnimationFrame(image);
      clearTimeout(apres);
    };
  }, [numero, bibliotheque]);
  return choisie?.bibliotheque === bibliotheque ? choisie.phrase : null;
}
