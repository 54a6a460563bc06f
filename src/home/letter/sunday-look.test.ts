import { afterEach, beforeEach, expect, test } from 'vitest';
import { viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { garderLaMemoireDeLaLettre, lireLaMemoireDeLaLettre } from '../../store/app/settings';
import { ajouterAuCarnet } from '../../store/notebook/traces';
import { MOTS_DE_LA_LETTRE } from '../rules/letter';
import { brancherLaLettreDuDimanche, montrerLaLettreDuDimanche, regarderLaLettreDuDimanche } from './sunday-look';

const enMars = (jour: number) => new Date(2026, 2, jour, 10);
const [SAMEDI, DIMANCHE, DIMANCHE_SUIVANT] = [enMars(14), enMars(15), enMars(22)];

let ouverture = 0;
let lettres: string[];
let debrancher: () => void;
let livreId: string;

const noter = (...textes: string[]) => textes.map((texte) => ajouterAuCarnet(livreId, { type: 'note', texte }));

function ouvrir(maintenant: Date, seanceEnCours = false): void {
  ouverture += 1;
  regarderLaLettreDuDimanche({ ouverture, maintenant, seanceEnCours });
}

beforeEach(() => {
  viderLaBibliotheque();
  garderLaMemoireDeLaLettre({ tirees: [], passee: null });
  livreId = unLivre({ titre: 'La Mer' });
  lettres = [];
  debrancher = brancherLaLettreDuDimanche(({ trace }) => lettres.push(trace.id));
});
afterEach(() => {
  debrancher();
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = undefined;
});

test('a session puts the letter off to the next opening, not to its own end', () => {
  noter('a', 'b', 'c');
  ouvrir(DIMANCHE, true);
  regarderLaLettreDuDimanche({ ouverture, maintenant: DIMANCHE });
  expect(lettres).toEqual([]);
  ouvrir(DIMANCHE);
  ouvrir(DIMANCHE);
  expect(lireLaMemoireDeLaLettre()).toEqual({ tirees: lettres, passee: '2026-03-09' });
  expect(lettres).toHaveLength(1);
});

test('the reminder that opened the app on Saturday doesn’t count on Sunday', () => {
  noter('a', 'b', 'c');
  globalThis.__PAGELIN_TELEPHONE_DU_BANC__ = { reponses: { notifications: { ouverte: true } } };
  ouvrir(SAMEDI);
  ouvrir(DIMANCHE);
  expect(lettres).toHaveLength(1);
});

test('a notebook that reaches three traces on Sunday has its letter a week later', () => {
  noter('a', 'b');
  expect(montrerLaLettreDuDimanche()).toBe(MOTS_DE_LA_LETTRE.pasAssez);
  ouvrir(DIMANCHE);
  noter('c');
  ouvrir(DIMANCHE);
  expect(lettres).toEqual([]);
  ouvrir(DIMANCHE_SUIVANT);
  expect(lettres).toHaveLength(1);
});

test('a developer’s letter leaves nothing behind', () => {
  noter('a', 'b', 'c');
  expect(montrerLaLettreDuDimanche(DIMANCHE)).toBe('');
  expect(lettres).toHaveLength(1);
  expect(lireLaMemoireDeLaLettre()).toEqual({ tirees: [], passee: null });
});
