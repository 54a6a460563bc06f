import initSqlJs, { type Database, type SqlValue, type Statement } from 'sql.js';

const SQL = await initSqlJs();

export const BIBLIOTHEQUE = 'lectaro.db';

/** The phone's databases, by their names. They outlive a launch. */
export class Bases {
  private readonly ouvertes = new Map<string, Database>();

  constructor(bibliotheque?: Uint8Array) {
    this.ouvertes.set(BIBLIOTHEQUE, new SQL.Database(bibliotheque));
  }

  ouvrir(nom: string): Database {
    const base = this.ouvertes.get(nom) ?? new SQL.Database();
    this.ouvertes.set(nom, base);
    return base;
  }

  fermer(): void {
    for (const base of this.ouvertes.values()) base.close();
  }
}

/** The native half of expo-sqlite. */
export function moteurSQLite(bases: Bases) {
  class NativeDatabase {
    readonly base: Database;
    constructor(chemin: string) {
      this.base = bases.ouvrir(chemin.slice(chemin.lastIndexOf('/') + 1));
    }
    initSync() {}
    closeSync() {}
    execSync(script: string) {
      this.base.exec(script);
    }
    prepareSync(requete: NativeStatement, sql: string) {
      requete.preparee = this.base.prepare(sql);
    }
  }

  class NativeStatement {
    preparee!: Statement;
    /** Values and bytes come apart, each under its rank. */
    runSync({ base }: NativeDatabase, valeurs: Record<number, SqlValue>, octets: Record<number, SqlValue>) {
      this.preparee.bind(Object.assign([], valeurs, octets) as SqlValue[]);
      return { firstRowValues: this.stepSync() ?? [], changes: base.getRowsModified(), lastInsertRowId: 0 };
    }
    stepSync() {
      return this.preparee.step() ? this.preparee.get() : null;
    }
    getAllSync() {
      const lignes: SqlValue[][] = [];
      while (this.preparee.step()) lignes.push(this.preparee.get());
      return lignes;
    }
    getColumnNamesSync() {
      return this.preparee.getColumnNames();
    }
    finalizeSync() {
      this.preparee.free();
    }
  }

  return { NativeDatabase, NativeStatement, defaultDatabaseDirectory: '/data/pagelin/files/SQLite' };
}
