import { beforeEach, expect, test } from 'vitest';
import { toutesLesLignes, viderLaBibliotheque } from '../../../tests/library-rows';
import { unLivre } from '../../../tests/sample-books';
import { base } from '../database/base';
import {
  rendreUnThemeDuCarnet,
  renommerUnThemeDuCarnet,
  retirerUnThemeDuCarnet,
  reunirDesThemesDuCarnet,
  themesDuCarnet,
} from './themes';
import { chargerToutLeCarnet } from './trace-reading';
import { ajouterAuCarnet, supprimerDuCarnet } from './traces';

beforeEach(() => {
  viderLaBibliotheque();
  const livreId = unLivre();
  for (const themes of [['Mer'], ['Mer', 'Nuit'], ['Nuit', 'Été', 'Mer']]) {
    ajouterAuCarnet(livreId, { type: 'note', texte: themes.join(' '), themes });
  }
});

const idDe = (nom: string) => themesDuCarnet().find((theme) => theme.nom === nom)!.id;

const tracesParTheme = () =>
  Object.fromEntries(
    themesDuCarnet().map(({ nom, combien }) => {
      const traces = chargerToutLeCarnet().filter(({ themes }) => themes.includes(nom));
      expect(traces).toHaveLength(combien);
      return [nom, traces.map(({ texte }) => texte).sort()];
    }),
  );

test('each theme counts its traces, one that has none left included', () => {
  expect(tracesParTheme()).toEqual({
    Mer: ['Mer', 'Mer Nuit', 'Nuit Été Mer'],
    Nuit: ['Mer Nuit', 'Nuit Été Mer'],
    Été: ['Nuit Été Mer'],
  });
  supprimerDuCarnet(chargerToutLeCarnet().find(({ themes }) => themes.includes('Été'))!.id);
  expect(themesDuCarnet().find(({ nom }) => nom === 'Été')).toMatchObject({ combien: 0, nomNormalise: 'ete' });
});

test.each<[string, string, object]>([
  ['in other letters', ' #MÉR ', { ok: true, nom: 'mér' }],
  ['at length', 'é'.repeat(40), { ok: true, nom: 'é'.repeat(32) }],
  ['in Greek', 'Θάλασσα', { ok: true, nom: 'θάλασσα' }],
  ['to nothing', ' # ', { ok: false, raison: 'vide' }],
  ['to a sign', '!', { ok: false, raison: 'vide' }],
])('a theme is renamed %s', (_, saisi, reponse) => {
  expect(renommerUnThemeDuCarnet(idDe('Mer'), saisi)).toEqual(reponse);
});

test('a name that another theme has is refused', () => {
  const pris = { ok: false, raison: 'pris', autreId: idDe('Été'), autreNom: 'Été' };
  expect(renommerUnThemeDuCarnet(idDe('Mer'), 'ete')).toEqual(pris);
  expect(renommerUnThemeDuCarnet('absent', 'ete')).toEqual(pris);
  expect(renommerUnThemeDuCarnet('absent', 'Autre')).toEqual({ ok: false, raison: 'introuvable' });
});

test('two themes become one, once on each trace', () => {
  expect(reunirDesThemesDuCarnet(idDe('Nuit'), idDe('Mer'))).toEqual({ ok: true });
  expect(tracesParTheme()).toEqual({ Mer: ['Mer', 'Mer Nuit', 'Nuit Été Mer'], Été: ['Nuit Été Mer'] });
  // The trace that had both keeps the place of the theme that stays.
  expect(chargerToutLeCarnet().find(({ texte }) => texte === 'Nuit Été Mer')!.themes).toEqual(['Été', 'Mer']);
  expect(reunirDesThemesDuCarnet(idDe('Mer'), idDe('Mer'))).toEqual({ ok: false, raison: 'memes-themes' });
  expect(reunirDesThemesDuCarnet(idDe('Mer'), 'absent')).toEqual({ ok: false, raison: 'introuvable' });
});

test('a removed theme comes back on every trace that had it', () => {
  const avant = toutesLesLignes();
  const retrait = retirerUnThemeDuCarnet(idDe('Mer'));
  expect(tracesParTheme()).not.toHaveProperty('Mer');
  expect(retrait.ok && rendreUnThemeDuCarnet(retrait.souvenir)).toEqual({ ok: true });
  expect(toutesLesLignes()).toEqual(avant);
  expect(retirerUnThemeDuCarnet('absent')).toEqual({ ok: false, raison: 'introuvable' });
  expect(rendreUnThemeDuCarnet(null)).toEqual({ ok: false, raison: 'sans-souvenir' });
});

test('a removed theme that was written again meanwhile takes its traces back', () => {
  const retrait = retirerUnThemeDuCarnet(idDe('Mer'));
  const [{ id }] = base.toutes<{ id: string }>("SELECT livreId AS id FROM carnet WHERE texte = 'Mer'") as [
    { id: string },
  ];
  ajouterAuCarnet(id, { type: 'note', texte: 'neuve', themes: ['mer'] });
  supprimerDuCarnet(chargerToutLeCarnet().find(({ texte }) => texte === 'Mer Nuit')!.id);
  if (retrait.ok) rendreUnThemeDuCarnet(retrait.souvenir);
  expect(tracesParTheme()).toMatchObject({ mer: ['Mer', 'Nuit Été Mer', 'neuve'] });
});
