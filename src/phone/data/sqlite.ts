import { requireNativeModule } from 'expo';
import { openDatabaseSync, type SQLiteDatabase } from 'expo-sqlite';
import { changeDesLignes, enregistrement, requetesGardees, transactionsEmboitees, valeursSQL } from './sql';

export interface Base {
  /** One or more statements without values. */
  executer(script: string): void;
  /** The number of rows changed, without those that triggers and cascades changed. Values one by one or as one list. */
  lancer(sql: string, ...valeurs: unknown[]): number;
  premiere<T>(sql: string, ...valeurs: unknown[]): T | null;
  toutes<T>(sql: string, ...valeurs: unknown[]): T[];
  /** May stand inside another one: only the inner work is undone when `faire` throws there and the outer one goes on. */
  transaction<T>(faire: () => T): T;
  fermer(): void;
}

const TEXTE_LONG = 100_000;

/** `aPart`: a connection of its own, which can be closed without closing the app's. */
export function ouvrirLaBase(nom: string, aPart = false): Base {
  const connexion = openDatabaseSync(nom, { useNewConnection: aPart });
  const requetes = requetesGardees(
    (sql) => preparer(connexion.nativeDatabase, sql),
    (requete) => requete.liberer(),
  );
  function parcourir<T>(sql: string, valeurs: readonly unknown[], uneSeule: boolean) {
    const { changes, lignes } = requetes.pour(sql).parcourir(valeurs, uneSeule);
    // SQLite holds on to a statement's last values, and a whole imported list may be one of them.
    if (valeurs.some((valeur) => typeof valeur === 'string' && valeur.length > TEXTE_LONG)) requetes.liberer(sql);
    return { changes, lignes: lignes as T[] };
  }
  return {
    executer(script) {
      // It may change the tables whose columns they know.
      requetes.toutLiberer();
      connexion.execSync(script);
    },
    lancer(sql, ...valeurs) {
      const { changes } = parcourir(sql, valeurs, true);
      return changeDesLignes(sql) ? changes : 0;
    },
    premiere: <T>(sql: string, ...valeurs: unknown[]) => parcourir<T>(sql, valeurs, true).lignes[0] ?? null,
    toutes: <T>(sql: string, ...valeurs: unknown[]) => parcourir<T>(sql, valeurs, false).lignes,
    transaction: transactionsEmboitees((script) => connexion.execSync(script)),
    fermer() {
      requetes.toutLiberer();
      connexion.closeSync();
    },
  };
}

type BaseNative = SQLiteDatabase['nativeDatabase'];
type RequeteNative = Parameters<BaseNative['prepareSync']>[0];

/**
 * A statement that can run again and again. The one that expo-sqlite wraps around the same native object runs a query
 * a second time to learn that it finds nothing, and makes a dozen functions for each run.
 */
function preparer(base: BaseNative, sql: string) {
  const { NativeStatement } = requireNativeModule<{ NativeStatement: new () => RequeteNative }>('ExpoSQLite');
  const requete = new NativeStatement();
  base.prepareSync(requete, sql);
  let colonnes: string[] | null = null;

  /** Halfway, it would keep its tables locked. */
  function remettreAuDebut(): void {
    try {
      requete.resetSync(base);
    } catch {
      // Done all the same: SQLite says once more why the run had failed.
    }
  }

  return {
    parcourir(valeurs: readonly unknown[], uneSeule: boolean) {
      let finie = false;
      try {
        const { changes, firstRowValues } = requete.runSync(base, ...valeursSeparees(valeurs), true);
        finie = firstRowValues.length === 0;
        if (finie) return { changes, lignes: [] };
        colonnes ??= requete.getColumnNamesSync();
        const lignes = [enregistrement(colonnes, firstRowValues)];
        if (uneSeule) return { changes, lignes };
        for (const ligne of requete.getAllSync(base)) lignes.push(enregistrement(colonnes, ligne));
        finie = true;
        return { changes, lignes };
      } finally {
        if (!finie) remettreAuDebut();
      }
    },
    liberer: () => requete.finalizeSync(base),
  };
}

/** By their places, as the native half takes them: bytes go by another way. */
function valeursSeparees(valeurs: readonly unknown[]) {
  const simples: Record<number, string | number | null> = {};
  const octets: Record<number, Uint8Array> = {};
  valeursSQL(valeurs).forEach((valeur, place) => {
    if (valeur instanceof Uint8Array) octets[place] = valeur;
    else simples[place] = valeur;
  });
  return [simples, octets] as const;
}
