import { expect, test } from 'vitest';
import type { Raison } from '../../store/rules/records';
import {
  aideDuViseur,
  carteDeLEtatDuScan,
  creerLecteur,
  echecDeLAjout,
  etatDeLaRecherche,
  formeDeLaCarteDuScan,
  phraseDuLivreDejaLa,
} from './scan';

const LIVRE = '9782370110022';
const EPICERIE = '4006381333931';

test('a book is accepted once, however long the camera sees it', () => {
  const lecteur = creerLecteur();
  expect(lecteur.accepter(LIVRE, 0)).toBe(true);
  expect(lecteur.accepter('2370110023', 5)).toBe(false);
  expect(lecteur.accepter(LIVRE, 100_000)).toBe(false);
});

test('a code that was set aside returns after it has left the frame', () => {
  const lecteur = creerLecteur();
  lecteur.accepter(LIVRE, 0);
  lecteur.ecarter(LIVRE, 100);
  // Each sighting puts its return off.
  for (const instant of [900, 1800, 2700]) expect(lecteur.accepter(LIVRE, instant)).toBe(false);
  expect(lecteur.accepter(LIVRE, 3700)).toBe(true);
  expect(lecteur.accepter(LIVRE, 3701)).toBe(false);
});

test('the codes of an emptied pile are new again at once', () => {
  const lecteur = creerLecteur();
  lecteur.accepter(LIVRE, 0);
  lecteur.oublier(LIVRE);
  expect(lecteur.accepter(LIVRE, 1)).toBe(true);
});

test.each<[string, string, boolean]>([
  ['a tin of beans', EPICERIE, true],
  ['a short code', '96385074', true],
  ['a book', LIVRE, false],
  ['a book misread', '9782370110023', false],
])('%s is shown as a foreign code: %s', (_, code, montre) => {
  const lecteur = creerLecteur();
  expect(lecteur.accepter(code, 0)).toBe(code === LIVRE);
  expect(lecteur.codeEtrangerAMontrer(code, 0)).toBe(montre);
});

test('a foreign code that was set aside stays away while it is seen', () => {
  const lecteur = creerLecteur({ delaiHorsDuCadre: 500 });
  lecteur.ecarter(` ${EPICERIE}`, 0);
  expect(lecteur.codeEtrangerAMontrer(EPICERIE, 400)).toBe(false);
  expect(lecteur.codeEtrangerAMontrer(EPICERIE, 800)).toBe(false);
  expect(lecteur.codeEtrangerAMontrer(EPICERIE, 1300)).toBe(true);
});

test.each<[string, object, string | null]>([
  ['nothing yet', {}, null],
  ['a lookup, over an older answer', { enCours: true, codeEtranger: EPICERIE }, 'attente'],
  ['a foreign code', { codeEtranger: EPICERIE }, 'pas-un-isbn'],
  ['no record', { resultat: { etat: 'inconnu', livre: null } }, 'pas-au-catalogue'],
  ['silence', { resultat: { etat: 'hors-reseau', livre: null } }, 'sans-reponse'],
  ['a new book', { resultat: { etat: 'trouve', livre: {} } }, 'livre'],
  ['the same edition', { resultat: { livre: {} }, chezMoi: { nature: 'meme-edition' } }, 'meme-edition'],
  ['another edition', { resultat: { livre: {} }, chezMoi: { nature: 'meme-livre' } }, 'autre-edition'],
])('the card of %s', (_, etat, forme) => {
  const rien = { enCours: false, codeEtranger: null, resultat: null, chezMoi: null };
  expect(formeDeLaCarteDuScan({ ...rien, ...etat })).toBe(forme);
});

test('the catalogue that stayed silent is named when it is alone', () => {
  const phrase = 'La BnF n’a pas répondu, et l’autre ne connaît pas ce';
  const muets = ['La BnF'];
  expect(carteDeLEtatDuScan({ forme: 'sans-reponse', muets }).phrase).toContain(phrase);
  expect(etatDeLaRecherche({ etat: 'hors-reseau', muets })).toMatchObject({ reessayer: true });
  expect(etatDeLaRecherche({ etat: 'hors-reseau', muets }).phrase).toContain(phrase);
  const deux = ['Open Library', 'La BnF'];
  expect(carteDeLEtatDuScan({ forme: 'sans-reponse', muets: deux }).titre).toBe('Les catalogues ne répondent pas');
  expect(etatDeLaRecherche({ etat: 'inconnu', texte: ' mer ' })).toMatchObject({ titre: 'Rien pour « mer »' });
});

test.each([
  ['978-2-07-036002-5', 'inconnu', true],
  ['ISBN 2070360025', 'hors-reseau', true],
  ['9782070360024', 'inconnu', false],
  ['1984', 'inconnu', false],
])('of "%s" that finds nothing, a wrong digit is told', (texte, etat, faux) => {
  expect(etatDeLaRecherche({ etat, texte }).phrase.includes('clé de contrôle est fausse')).toBe(faux);
});

test.each<[string, object[], string]>([
  ['no known publisher', [{ editeur: ' ', anneeEdition: 1987 }], 'Tu l’as déjà, dans une autre édition. '],
  [
    'a publisher',
    [{ editeur: null }, { editeur: 'Le Phare', anneeEdition: 0 }],
    'Tu l’as déjà, dans l’édition Le Phare. ',
  ],
  [
    'a publisher and a year',
    [{ editeur: 'Le Phare', anneeEdition: 2016 }],
    'Tu l’as déjà, dans l’édition Le Phare de 2016. ',
  ],
])('the book is there with %s', (_, editions, debut) => {
  expect(phraseDuLivreDejaLa(editions)).toBe(
    `${debut}Celle-ci rejoindrait la même fiche, avec ton statut et tes notes.`,
  );
});

test.each<[Raison | undefined, string, boolean]>([
  ['deja-reperee', 'Ce livre est déjà dans tes envies.', false],
  ['isbn-deja-pris', 'Cette édition est déjà chez toi : « La Mer ». Rien n’a été ajouté.', false],
  ['ecriture', 'Le livre n’a pas pu être ajouté. Rien n’a été enregistré.', true],
  [undefined, 'Le livre n’a pas pu être ajouté. Rien n’a été enregistré.', true],
])('an add refused as "%s"', (raison, phrase, reessayer) => {
  expect(echecDeLAjout({ ok: false, raison, titre: 'La Mer' })).toEqual({ phrase, reessayer });
  expect(echecDeLAjout(null)).toBeNull();
});

test('a book that has left home is no book at home', () => {
  const refus = { raison: 'isbn-deja-pris', titre: 'La Mer', parti: true } as const;
  expect(echecDeLAjout(refus)?.phrase).toBe('Tu avais ce livre. Il n’est plus chez toi. Rien n’a été ajouté.');
});

test('the line under the viewfinder tells of the price label first', () => {
  expect(aideDuViseur({ codeEtranger: EPICERIE, illisible: true })).toContain('pas celui du prix');
  expect(aideDuViseur({ codeEtranger: null, illisible: true })).toContain('ne se lit pas');
});
