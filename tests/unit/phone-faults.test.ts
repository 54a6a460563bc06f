import { expect, test } from 'vitest';
import { Relecture } from '../android/phone/faults';
import { PageDeYoga } from '../android/phone/layout';
import type { Vue } from '../android/phone/tree';
import { boite, fenetre, liste, texte } from './made-up-views';

function fautesDe(racine: Vue, saisies: string[] = []): string[] {
  const page = new PageDeYoga();
  page.disposer([racine], { tailleDesTextes: 1, densite: 2.75 });
  return new Relecture(page, saisies).relire([racine]);
}

const titre = { fontFamily: 'Literata_600SemiBold', fontSize: 24, lineHeight: 26 };

test.each<[faute: string, plantee: Vue, dite: RegExp, reparee: Vue]>([
  [
    'the feet of letters outside their text',
    texte('Pagelin', titre),
    /^[\d.]+ points are cut off the feet of "Pagelin"$/,
    texte('Pagelin', { ...titre, paddingBottom: 6, marginBottom: -6 }),
  ],
  [
    'an accent outside its text',
    texte('Écrire', { lineHeight: 12 }),
    /^[\d.]+ points are cut off the top of "Écrire"$/,
    texte('Écrire', { lineHeight: 20 }),
  ],
  [
    'a word broken within itself',
    boite({ width: 70 }, texte('Photographier')),
    /^the word "Photographier" is broken/,
    boite({ width: 70 }, texte('Photo graphier')),
  ],
  [
    'a text beyond the side',
    boite({ marginLeft: -40, width: 200 }, texte('Scanner')),
    /^"Scanner" lies beyond the side, from -40/,
    boite({ marginLeft: 40, width: 200 }, texte('Scanner')),
  ],
  [
    'a button that a row pushes out',
    boite(
      { flexDirection: 'row' },
      boite({ width: 380 }),
      boite({ role: 'button', width: 44, accessibilityLabel: 'Fermer' }),
    ),
    /^"Fermer" lies beyond the side, from 380 to 424$/,
    boite(
      { flexDirection: 'row' },
      boite({ width: 380, flexShrink: 1 }),
      boite({ role: 'button', width: 44, accessibilityLabel: 'Fermer' }),
    ),
  ],
  [
    'a list that gets no finger within another',
    liste(300, boite({ height: 400 }, liste(100, boite({ height: 200 }, texte('Prêté'))))),
    /^the list of "Prêté" gets no finger/,
    liste(
      300,
      boite({ height: 400 }, liste(100, boite({ height: 200 }, texte('Prêté')), { nestedScrollEnabled: true })),
    ),
  ],
  [
    'a word that Android doesn’t know',
    texte('Enregistré', { 'aria-live': 'polite' }),
    /^Android doesn't know the aria-live of "Enregistré"$/,
    texte('Enregistré', { accessibilityLiveRegion: 'polite' }),
  ],
  [
    'a window over one that doesn’t hold it',
    boite({}, fenetre(texte('Nouveau')), fenetre(texte('Lire'))),
    /^"Lire" opens over the window "Nouveau"$/,
    boite({}, fenetre(texte('Nouveau'), fenetre(texte('Lire')))),
  ],
  [
    'a label whose sentence ends twice',
    boite({ accessibilityLabel: 'Pour ce soir ?. Avec l’IA' }),
    /^a sentence ends twice in "Pour ce soir \?\. Avec l’IA"$/,
    boite({ accessibilityLabel: 'Pour ce soir... Avec l’IA' }),
  ],
])('%s is seen, and nothing once it is mended', (_, plantee, dite, reparee) => {
  expect(fautesDe(plantee)).toEqual([expect.stringMatching(dite)]);
  expect(fautesDe(reparee)).toEqual([]);
});

test('a word that is too long for its line is no fault when the reader typed it', () => {
  const phrase = () => boite({ width: 90 }, texte('« Chevaleresquement » est gardé.'));
  expect(fautesDe(phrase())).toHaveLength(1);
  expect(fautesDe(phrase(), ['Chevaleresquement'])).toEqual([]);
});

test('what a finger moves may lie beyond the side', () => {
  const aCote = { marginLeft: -40, width: 200 };
  expect(fautesDe(boite({ transform: [{ translateX: -40 }] }, texte('Germinal')))).toEqual([]);
  expect(fautesDe(boite({ transform: [{ translateX: 40 }] }, boite(aCote, texte('Germinal'))))).toHaveLength(1);
  expect(fautesDe(boite({ role: 'slider' }, boite(aCote, texte('Germinal'))))).toEqual([]);
});

test('a window has the whole screen, wherever it is opened from', () => {
  const large = fenetre(boite({ role: 'button', width: 392, accessibilityLabel: 'Fermer' }));
  expect(fautesDe(boite({ width: 60, marginLeft: 30, overflow: 'hidden' }, large))).toEqual([]);
});
