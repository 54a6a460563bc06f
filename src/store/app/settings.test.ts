import { beforeEach, expect, test } from 'vitest';
import { allumerLeJournal, eteindreLeJournal, noterLaSauvegardeEnLigne } from '../backup/journal';
import { base } from '../database/base';
import { ecrireReglage, lireReglage } from '../database/setting-rows';
import {
  allumerLEcranVerrouille,
  ceTelephoneAEteConnecte,
  choisirCeQueMontreLeWidget,
  choisirLApparence,
  ecrireLAdresseDuCompte,
  ecrireLeNomDeLaBibliotheque,
  ecrirePrenom,
  garderLaMemoireDuWidget,
  garderLeRappel,
  laSignature,
  lEcranDuPrenomEstVu,
  lEcranVerrouilleEstAllume,
  leModeDeLaPhoto,
  leRappelNAJamaisEteRegle,
  lesCartesMontrentLeNom,
  lireLApparence,
  lireLaMemoireDeLaLettre,
  lireLaMemoireDeLaPhrase,
  lireLaMemoireDuWidget,
  lireLEmbleme,
  lireLeChoixDuWidget,
  lireLeFormatDuPartage,
  lireLeNomDeLaBibliotheque,
  lireLeRappel,
  lirePrenom,
  montrerLeNomSurLesCartes,
} from './settings';
import { confierLeWidget } from './widget-slot';

beforeEach(() => {
  base.lancer('DELETE FROM reglages');
});

test.each<[string, () => unknown, string, unknown, string | null, unknown]>([
  ['a first name', lirePrenom, 'prenom', '', null, ''],
  ['the first-name screen', lEcranDuPrenomEstVu, 'ecranPrenomVu', false, 'non', false],
  ['the lock screen of the widget', lEcranVerrouilleEstAllume, 'widget.ecranVerrouille', true, 'autre', true],
  ['the name on shared cards', lesCartesMontrentLeNom, 'cartesAvecLeNom', true, 'non', false],
  ['the emblem', lireLEmbleme, 'embleme', 'initiale', 'dragon', 'initiale'],
  ['the appearance', lireLApparence, 'apparence', 'clair', 'bleu', 'clair'],
  ['the format of shared images', lireLeFormatDuPartage, 'formatDuPartage', 'story', 'Carre', 'story'],
  ['the mode of the camera', leModeDeLaPhoto, 'photo.mode', 'un', 'plusieurs', 'plusieurs'],
  ['what the widget shows', lireLeChoixDuWidget, 'widget.choix', 'livre', '', 'livre'],
  ['the memory of the widget', lireLaMemoireDuWidget, 'widget.memoire', null, '[1]', null],
  ['the memory of the sentences', lireLaMemoireDeLaPhrase, 'phraseDeLEnTete', null, '{"cle":"pays"}', { cle: 'pays' }],
  [
    'the memory of the letter',
    lireLaMemoireDeLaLettre,
    'lettreDuDimanche',
    { tirees: [], passee: null },
    '{',
    { tirees: [], passee: null },
  ],
])('%s reads as its default until something known is stored', (_, lire, cle, sansRien, stocke, lu) => {
  expect(lire()).toEqual(sansRien);
  ecrireReglage(cle, stocke);
  expect(lire()).toEqual(lu);
});

test('the library is named after its reader until they name it, and signs what they share', () => {
  ecrirePrenom('  Élise ');
  expect(laSignature()).toBe('La bibliothèque d’Élise');
  ecrireLeNomDeLaBibliotheque(' Chez  nous ');
  expect(laSignature()).toBe('Chez nous');
  montrerLeNomSurLesCartes(false);
  expect([laSignature(), lireLeNomDeLaBibliotheque()]).toEqual(['', 'Chez nous']);
  montrerLeNomSurLesCartes(true);
  ecrireLeNomDeLaBibliotheque('');
  expect(laSignature()).toBe('');
});

test('a choice that does not exist leaves the appearance as it is', () => {
  expect([choisirLApparence('sombre'), choisirLApparence('bleu'), lireLApparence()]).toEqual([true, false, 'sombre']);
});

test('a damaged reminder reads as none, yet was set once', () => {
  expect(leRappelNAJamaisEteRegle()).toBe(true);
  ecrireReglage('rappel', '{"allume":');
  expect([lireLeRappel().allume, leRappelNAJamaisEteRegle()]).toEqual([false, false]);
  const garde = garderLeRappel({ allume: true, heure: '07:30', jours: [6, 1] });
  expect(garde).toEqual({ allume: true, heure: '7:30', jours: [1, 6] });
  expect(lireLeRappel()).toEqual(garde);
});

test.each<[string, () => void]>([
  ['its address', () => ecrireLAdresseDuCompte('a@b.fr')],
  ['a journal', () => allumerLeJournal({ remplir: false })],
  ['a former backup', () => noterLaSauvegardeEnLigne('2026-01-01')],
])('a phone was tied to an account when %s remains', (_, laisser) => {
  expect(ceTelephoneAEteConnecte()).toBe(false);
  laisser();
  expect(ceTelephoneAEteConnecte()).toBe(true);
  eteindreLeJournal();
});

test('the widget is told of its settings, and its failures stay its own', () => {
  const vus: (string | null)[] = [];
  confierLeWidget(() => {
    vus.push(lireReglage('widget.choix', null));
    throw new Error('panne');
  });
  choisirCeQueMontreLeWidget('citation');
  allumerLEcranVerrouille(false);
  garderLaMemoireDuWidget();
  confierLeWidget(undefined);
  choisirCeQueMontreLeWidget('livre');
  expect(vus).toEqual(['citation', 'citation']);
  expect([lEcranVerrouilleEstAllume(), lireLaMemoireDuWidget()]).toEqual([false, null]);
});
