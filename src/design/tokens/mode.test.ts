import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ouvrirLaBase } from '../../phone/data/sqlite';
import { FICHIER_DE_LA_BASE } from '../../store/database/file-name';
import { modeAuLancement } from './mode';

const telephone = vi.hoisted(() => ({ schema: null as string | null, impose: [] as string[] }));

vi.mock('../../phone/device/appearance', () => ({
  schemaDuTelephone: () => telephone.schema,
  imposer: (schema: string) => telephone.impose.push(schema),
}));

const base = ouvrirLaBase(FICHIER_DE_LA_BASE);

function garder(apparence: string): void {
  base.executer('CREATE TABLE reglages (cle TEXT PRIMARY KEY, valeur TEXT)');
  base.lancer("INSERT INTO reglages VALUES ('apparence', ?)", apparence);
}

beforeEach(() => {
  telephone.schema = null;
  telephone.impose = [];
});

afterEach(() => {
  base.executer('DROP TABLE IF EXISTS reglages');
  globalThis.__PAGELIN_MODE_DU_BANC__ = undefined;
});

test('the very first launch is light, and so is what the system draws', () => {
  expect(modeAuLancement()).toBe('clair');
  expect(telephone.impose).toEqual(['light']);
});

test.each<[string, string | null, string, string]>([
  ['sombre', 'light', 'sombre', 'dark'],
  ['clair', 'dark', 'clair', 'light'],
  ['telephone', 'dark', 'sombre', 'unspecified'],
  ['telephone', 'light', 'clair', 'unspecified'],
  ['telephone', null, 'clair', 'unspecified'],
  ['Sombre', 'dark', 'clair', 'light'],
  ['', 'dark', 'clair', 'light'],
])('%j kept, on a phone set to %s: %s', (apparence, schema, mode, impose) => {
  garder(apparence);
  telephone.schema = schema;
  expect(modeAuLancement()).toBe(mode);
  expect(telephone.impose).toEqual([impose]);
});

test('a test bench settles the mode without touching the phone, if it names one of the two', () => {
  garder('clair');
  globalThis.__PAGELIN_MODE_DU_BANC__ = 'sombre';
  expect(modeAuLancement()).toBe('sombre');
  expect(telephone.impose).toEqual([]);
  globalThis.__PAGELIN_MODE_DU_BANC__ = 'telephone';
  expect(modeAuLancement()).toBe('clair');
});

test('reading the mode leaves the store its connection', () => {
  garder('sombre');
  modeAuLancement();
  expect(base.premiere('SELECT valeur FROM reglages')).toEqual({ valeur: 'sombre' });
});
