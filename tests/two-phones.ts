import { type Browser, expect, type Page } from '@playwright/test';
import { reglagesDuTelephone } from '../src/store/rules/settings-keys';
import { LEA } from './account';
import { appliSur } from './app';
import { bouton, revenirDansLApp } from './controls';
import { brancherLeRelais, type RelaisDuBanc } from './relay';

type Tables = Record<string, Record<string, unknown>[]>;

/** Each phone writes the last one by itself, a while after it opens. */
const REGLAGES_A_PART = [...reglagesDuTelephone, 'genresDeWikidataLe'];

/** Without what belongs to one phone, in an order that doesn't depend on who holds them. */
export function ceQuiVoyage(tables: Tables): Record<string, string[]> {
  const pleines = Object.entries(tables).map(([table, lignes]) => {
    const voyagent = lignes.filter(({ cle }) => table !== 'reglages' || !REGLAGES_A_PART.includes(String(cle)));
    return [table, voyagent.map((ligne) => JSON.stringify(ligne)).sort()] as const;
  });
  return Object.fromEntries(pleines.filter(([, lignes]) => lignes.length > 0));
}

export async function bibliothequeDe(page: Page) {
  const tables = await page.evaluate(() => {
    const base = globalThis.__PAGELIN_DISQUE__!.ouvertes.get('lectaro.db')!;
    const lire = (sql: string) =>
      base
        .exec(sql)
        .flatMap(({ columns, values }) => values.map((v) => Object.fromEntries(columns.map((c, i) => [c, v[i]]))));
    const noms = lire("SELECT name FROM sqlite_master WHERE type = 'table' AND name GLOB '[a-z]*'");
    return Object.fromEntries(noms.map(({ name }) => [name, lire(`SELECT * FROM ${name}`)]));
  });
  return ceQuiVoyage(tables);
}

/** The bytes of the photos and voices, by name. */
export function fichiersDe(page: Page): Promise<Record<string, string>> {
  return page.evaluate(() =>
    Object.fromEntries(
      [...globalThis.__PAGELIN_DISQUE__!.fichiers]
        .filter(([adresse, octets]) => octets && /documents\/[^/]+$/.test(adresse))
        .map(([adresse, octets]) => [adresse.split('/').at(-1), octets!.join()]),
    ),
  );
}

export async function unAutreTelephone(navigateur: Browser, relais: RelaisDuBanc, moment?: string): Promise<Page> {
  const page = await navigateur.newPage();
  await brancherLeRelais(page, relais);
  await appliSur(page).ouvrir({ premierLancement: true, moment });
  await bouton(page, 'Retrouver ma bibliothèque').click();
  return page;
}

/** Until the relay holds the same library as the phone, and that many photos and voices. */
export async function attendreLaSauvegarde(page: Page, relais: RelaisDuBanc, { fichiers }: { fichiers: number }) {
  await expect(async () => {
    await revenirDansLApp(page);
    expect(relais.sauvegardeDe(LEA)!.fichiers).toHaveLength(fichiers);
    expect(ceQuiVoyage(relais.sauvegardeDe(LEA)!.tables)).toEqual(await bibliothequeDe(page));
  }).toPass();
}
