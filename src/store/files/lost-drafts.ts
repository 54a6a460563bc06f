import { adresseDe, DOCUMENTS, lister } from '../../phone/data/files';
import { decrireColonnes, identifiant, listerTables } from '../app/inspector';
import { base } from '../database/base';
import { jeterLesPhotos } from './photos-and-sounds';

const DUNE_TRACE = /(?:carnet-[\w.-]*\.jpg|voix-[\w.-]*\.m4a)$/;

/** By their names alone: an address may tell of another folder, or of another phone. */
const nomsDans = (requete: string) =>
  base.toutes<{ valeur: string }>(requete).flatMap(({ valeur }) => DUNE_TRACE.exec(valeur)?.[0] ?? []);

/** Wherever a row may name a file, be it as bytes. */
function nomsDansToutesLesTables(): string[] {
  return listerTables().flatMap((table) =>
    decrireColonnes(table).flatMap(({ nom }) => {
      const valeur = `CAST(${identifiant(nom)} AS TEXT)`;
      return nomsDans(`SELECT ${valeur} AS valeur FROM ${identifiant(table)} WHERE ${valeur} LIKE 'file:%'`);
    }),
  );
}

/**
 * The system may end the app while a trace is being written, and its photo or voice would stay for ever. They go as the
 * app opens, before the reader can write or remove anything: a draft and an "Annuler" need files that no row names.
 * `lireLesRanges`: what the libraries set aside name; null when that can't be read, and then nothing goes.
 */
export function jeterCeQuOntLaisseLesBrouillonsPerdus(lireLesRanges: () => Set<string> | null): void {
  const restants = new Set(
    lister(DOCUMENTS)
      .map(({ nom }) => nom)
      .filter((nom) => DUNE_TRACE.exec(nom)?.index === 0),
  );
  const garder = (noms: Iterable<string>) => {
    for (const nom of noms) restants.delete(nom);
  };
  if (restants.size === 0) return;
  garder(nomsDans("SELECT photo AS valeur FROM carnet WHERE photo <> ''"));
  garder(nomsDans("SELECT son AS valeur FROM carnet WHERE son <> ''"));
  // Nearly every launch ends here. The rest is asked only before something is deleted.
  if (restants.size === 0) return;
  const ranges = lireLesRanges();
  if (!ranges) return;
  garder(ranges);
  garder(nomsDansToutesLesTables());
  jeterLesPhotos([...restants].map((nom) => adresseDe(DOCUMENTS, nom)));
}
