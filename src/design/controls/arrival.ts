import { type ComponentRef, type RefObject, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import { annoncer, lecteurDEcran, nommerLaPage, poserLeFocus, unChampALeFocus } from '../../phone/device/accessibility';
import type { Text } from '../pieces/Text';

/** In milliseconds. As something comes or goes, a screen reader looks for a new place by itself: ours has the last word. */
const APRES_L_ARRIVEE = 300;

interface Page {
  nom: string;
  titre: RefObject<ComponentRef<typeof Text> | null>;
  /** What the reader touched to leave it, while it stays drawn. */
  depart?: View | null;
}

/** Those that are drawn, each over the one before it. */
const pages: Page[] = [];

/** The reader is on it. A title that makes room for a search and comes back is no new page. */
let derniere = '';

/** Of a page that was drawn anew: where its reader had left it. */
let reprise: View | null = null;

let attente: ReturnType<typeof setTimeout> | undefined;

function etreSur({ nom }: Page): void {
  derniere = nom;
  nommerLaPage(nom);
}

/** Goes where the reader had been on this page, or else to its title. */
function allerSur(page: Page | undefined): void {
  clearTimeout(attente);
  attente = setTimeout(async () => {
    const place = [reprise, page?.depart].find((vue) => vue?.isConnected);
    reprise = null;
    if (page) page.depart = null;
    // A page that opens on a field speaks of that field.
    if (unChampALeFocus()) return;
    if (place) poserLeFocus({ current: place });
    else if (page && (await lecteurDEcran())) direLeTitre(page);
  }, APRES_L_ARRIVEE);
}

function direLeTitre(page: Page): void {
  if (pages.at(-1) !== page) return;
  if (page.titre.current) poserLeFocus(page.titre);
  else annoncer(page.nom);
}

/** Answers how the reader leaves the page. */
export function arriverSur(page: Page): () => void {
  const estNouvelle = derniere !== '' && derniere !== page.nom;
  pages.push(page);
  etreSur(page);
  if (estNouvelle) allerSur(page);
  return () => {
    pages.splice(pages.indexOf(page), 1);
    const dessous = pages.at(-1);
    if (!dessous) return;
    etreSur(dessous);
    allerSur(dessous);
  };
}

export function renommer(page: Page, nom: string): void {
  page.nom = nom;
  if (pages.at(-1) === page) etreSur(page);
}

/** For the button that opens another page over this one: whoever comes back goes on from it. */
export function useDepart(ouvrir: () => void) {
  const ref = useRef<View>(null);
  const partir = () => {
    const page = pages.at(-1);
    if (page) page.depart = ref.current;
    ouvrir();
  };
  return { ref, partir };
}

/** For what the reader had touched to leave a page that is now drawn anew. */
export function reprendreA(vue: View): void {
  reprise = vue;
  allerSur(pages.at(-1));
}

/** For what opens within a page, out of a screen reader's way: the answer belongs on what is read first. */
export function useFocusALOuverture(ouvert = true): RefObject<View | null> {
  const vue = useRef<View>(null);
  useEffect(() => {
    if (!ouvert) return;
    const bientot = setTimeout(async () => (await lecteurDEcran()) && poserLeFocus(vue), APRES_L_ARRIVEE);
    return () => clearTimeout(bientot);
  }, [ouvert]);
  return vue;
}
