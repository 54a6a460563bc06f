import { describe, expect, test } from 'vitest';
import type { TrancheLue } from '../../shell/rules/relay-answers';
import { type LigneDeScan, ligneNeuve } from './batch-line';
import {
  type EtatDeLaPile,
  laPileAttendueEstFinie,
  lectureDuTelephone,
  lectureRecue,
  ligneDeCompteDeLaPile,
  lignesAMontrer,
  memeTranche,
  type PhotoReconnue,
  PILE_VIDE,
  photoPartieEnLigne,
  photoPrise,
  photoRevenueDeLigne,
  photosDeLaPile,
  placeDeLaTranche,
  rangDeLaLecture,
  resumeDeLaPile,
} from './pile-counters';

function tranche(titre: string, auteur = ''): TrancheLue {
  return { titre, auteur, complet: true };
}

function lue(...tranches: TrancheLue[]) {
  return { ok: true as const, tranches, sansTexte: 0 };
}

describe('the photos of a pile', () => {
  test('one book photographed twice is one spine, shown again as just read', () => {
    let pile = lectureRecue(PILE_VIDE, lue(tranche('L’Île', 'Dupont, Jeanne'), tranche('La Mer', 'Ana Sol')));
    pile = lectureRecue(pile, lue(tranche('ÎLE', 'Jeanne Dupont')));
    expect(pile.tranches.map(({ cle, titre }) => [cle, titre])).toEqual([
      ['tranche-1', 'L’Île'],
      ['tranche-2', 'La Mer'],
    ]);
    expect(pile.dernier).toBe(pile.tranches[0]);
  });

  test('a photo with nothing to read still counts; one that failed does not', () => {
    let pile = [1, 2, 3].reduce<EtatDeLaPile>(photoPrise, PILE_VIDE);
    pile = lectureRecue(pile, { ok: false, raison: 'rien-lu' });
    expect([photosDeLaPile(pile), rangDeLaLecture(pile), pile.echec]).toEqual([3, 2, 'rien-lu']);
    pile = lectureRecue(pile, null);
    expect([photosDeLaPile(pile), rangDeLaLecture(pile), pile.echec]).toEqual([2, 2, 'ia']);
    pile = lectureRecue(pile, { ok: true, tranches: [], sansTexte: 4 });
    expect(pile).toMatchObject({ sansTexte: 4, echec: null, dernier: null, finies: 3 });
  });

  test('a phone that could read nothing has read the photo all the same: the rest may be offered online', () => {
    const pile = lectureRecue(photoPrise(PILE_VIDE), { ok: false, raison: 'rien-lu', surLeTelephone: true });
    expect(pile).toMatchObject({ surLeTelephone: true, ratees: 0 });
  });

  test('a second reading online adds what the phone missed, and nothing else', () => {
    const telephone = { ...lue(tranche('ANA SOL La Mer LE PHARE')), surLeTelephone: true };
    const partie = photoPartieEnLigne(lectureRecue(photoPrise(PILE_VIDE), telephone));
    const revenue = photoRevenueDeLigne(partie, lue(tranche('La Mer', 'Ana Sol'), tranche('Le Phare de Brumeval')));
    expect(revenue).toMatchObject({ finies: 1, ratees: 0, enLigne: 0, parties: 1, surLeTelephone: true });
    expect(revenue.tranches.map(({ titre, enLigne }) => [titre, enLigne])).toEqual([
      ['ANA SOL La Mer LE PHARE', undefined],
      ['Le Phare de Brumeval', true],
    ]);
    expect(photoRevenueDeLigne(partie, { ok: false, raison: 'reseau' })).toEqual({ ...partie, enLigne: 0 });
  });

  test.each<[string, TrancheLue, TrancheLue, boolean]>([
    ['the same title by someone else', tranche('La Mer', 'Ana Sol'), tranche('La Mer', 'Paul Martin'), false],
    ['the author missing once', tranche('La Mer', 'Ana Sol'), tranche('Mer'), true],
    ['titles in another script', tranche('海と灯台'), tranche('山の手紙'), false],
    ['no title', tranche('', 'Ana Sol'), tranche('', 'Ana Sol'), false],
  ])('%s', (_, a, b, meme) => {
    expect(memeTranche(a, b)).toBe(meme);
  });
});

describe('a photo read on the phone', () => {
  type Ligne = PhotoReconnue['resume']['lignes'][number];

  function texte(texte: string, gauche: number, haut: number, hauteur = 20, couchee = false): Ligne {
    return { texte, cadre: { gauche, haut, largeur: 100, hauteur }, couchee };
  }

  test('what stands on one spine is one text; turned back, the same spine adds nothing', () => {
    const photo = (...lignes: Ligne[]) => ({ resume: { lignes } });
    const lecture = lectureDuTelephone([
      photo(
        texte('LE PHARE', 300, 52),
        texte('Ana  Sol', 10, 48),
        texte('La Mer', 150, 50, 24),
        texte('II', 10, 100),
        texte('Couchée', 10, 120, 20, true),
        texte('Les Marées du nord', 10, 200),
      ),
      photo(texte('La Mer', 0, 0), texte('1984 ab', 0, 100)),
      photo(texte('Un hiver sans neige', 0, 0)),
    ]);
    expect(lecture).toMatchObject({ ok: true, surLeTelephone: true });
    expect(lecture.ok && lecture.tranches.map(({ titre }) => titre)).toEqual([
      'Ana Sol La Mer LE PHARE',
      'Les Marées du nord',
      'Un hiver sans neige',
    ]);
    expect(lectureDuTelephone([photo(texte('no', 0, 0))])).toEqual({
      ok: false,
      raison: 'rien-lu',
      surLeTelephone: true,
    });
  });
});

function ligne(cle: string, champs: Partial<LigneDeScan> = {}): LigneDeScan {
  const { etat = 'retenu' } = champs;
  const neuve = {
    cle,
    lu: tranche(cle),
    isbn: '',
    livre: null,
    dejaId: null,
    dejaTitre: null,
    muets: [],
    enEnvie: false,
  };
  return { ...ligneNeuve({ ...neuve, etat }), ...champs };
}

describe('the lines of a pile', () => {
  const lignes = [
    ligne('a', { etat: 'non-reconnue' }),
    ligne('b', { etat: 'deja-chez-toi', dejaTitre: 'La Mer' }),
    ligne('c', { fusionnee: true }),
    ligne('d', { etat: 'en-attente' }),
    ligne('e', { etat: 'non-reconnue', ignoree: true, retiree: true }),
    ligne('f'),
  ];

  test('the new books come first, then those of the library, then the others', () => {
    expect(lignesAMontrer(lignes).map(({ cle }) => cle)).toEqual(['d', 'f', 'b', 'a']);
  });

  test('a spine is placed between its neighbours on the photo', () => {
    expect(placeDeLaTranche(lignes, 'd')).toEqual({ rang: 3, avant: 'La Mer', apres: 'f' });
    expect(placeDeLaTranche(lignes, 'a')).toEqual({ rang: 1, avant: '', apres: 'La Mer' });
    expect(placeDeLaTranche(lignes, 'c')).toBeNull();
  });

  test.each([
    [4, ['4 tranches non reconnues'], null],
    [5, [], { nombre: 5, sur: 12 }],
  ])('%i unread spines out of 12', (nonReconnues, attendent, illisibles) => {
    const livres = Array.from({ length: 12 - nonReconnues }, (_, i) => ligne(`l${i}`, { etat: 'deja-chez-toi' }));
    const compte = ligneDeCompteDeLaPile(resumeDeLaPile(livres, nonReconnues));
    expect(compte).toEqual({ entrent: [`${12 - nonReconnues} déjà chez toi`], attendent, illisibles });
  });

  test('a pile is finished when nothing is left to read, to look for or to decide', () => {
    const faites = [ligne('a', { etat: 'deja-chez-toi' }), ligne('b', { retiree: true, ecartee: true })];
    const pile = { tranches: [{ cle: 'a' }, { cle: 'b' }], enLecture: 0, echec: null };
    expect(laPileAttendueEstFinie(faites, pile)).toBe(true);
    expect(laPileAttendueEstFinie(faites, { ...pile, enLecture: 1 })).toBe(false);
    expect(laPileAttendueEstFinie(faites, { ...pile, echec: 'reseau' })).toBe(false);
    expect(laPileAttendueEstFinie(faites, { ...pile, tranches: [{ cle: 'c' }] })).toBe(false);
    expect(laPileAttendueEstFinie([...faites, ligne('c', { etat: 'non-reconnue' })], pile)).toBe(false);
    expect(laPileAttendueEstFinie([ligne('a', { etat: 'deja-chez-toi', cochee: true })], pile)).toBe(false);
  });
});
