import { openDatabaseSync } from 'expo-sqlite';
import { changeDesLignes, transactionsEmboitees, valeursSQL } from './sql';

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

/** `aPart`: a connection of its own, which can be closed without closing the app's. */
export function ouvrirLaBase(nom: string, aPart = false): Base {
  const connexion = openDatabaseSync(nom, { useNewConnection: aPart });
  return {
    executer: (script) => connexion.execSync(script),
    lancer(sql, ...valeurs) {
      const { changes } = connexion.runSync(sql, valeursSQL(valeurs));
      return changeDesLignes(sql) ? changes : 0;
    },
    premiere: <T>(sql: string, ...valeurs: unknown[]) => connexion.getFirstSync<T>(sql, valeursSQL(valeurs)),
    toutes: <T>(sql: string, ...valeurs: unknown[]) => connexion.getAllSync<T>(sql, valeursSQL(valeurs)),
    transaction: transactionsEmboitees((script) => connexion.execSync(script)),
    fermer: () => connexion.closeSync(),
  };
}
