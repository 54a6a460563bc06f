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

/** Bytes come without the view through which sql.js shows them. */
function valeurNative(valeur: SqlValue): unknown {
  return valeur instanceof Uint8Array ? valeur.slice().buffer : valeur;
}

/**
 * The native half of expo-sqlite, which checks less than it seems to. `planter` is told what would take the whole app
 * down: memory used after it was given back.
 */
export function moteurSQLite(bases: Bases, planter: (erreur: Error) => void) {
  const partagees = new Map<string, NativeDatabase>();

  class NativeDatabase {
    readonly base!: Database;
    readonly requetes = new Set<NativeStatement>();
    private readonly chemin!: string;
    private emprunts = 1;
    private fermee = false;

    constructor(chemin: string, { useNewConnection = false } = {}) {
      const partagee = useNewConnection ? undefined : partagees.get(chemin);
      if (partagee) {
        partagee.emprunts += 1;
        // biome-ignore lint/correctness/noConstructorReturn: this is what expo-sqlite's constructor does.
        return partagee;
      }
      this.chemin = chemin;
      this.base = bases.ouvrir(chemin.slice(chemin.lastIndexOf('/') + 1));
      if (!useNewConnection) partagees.set(chemin, this);
    }
    initSync() {}
    verifier() {
      if (this.fermee) throw new Error('Access to closed resource');
    }
    closeSync() {
      this.verifier();
      this.emprunts -= 1;
      if (this.emprunts > 0) return;
      for (const requete of this.requetes) requete.rendreLaMemoire();
      if (partagees.get(this.chemin) === this) partagees.delete(this.chemin);
      this.fermee = true;
    }
    execSync(script: string) {
      this.verifier();
      this.base.exec(script);
    }
    prepareSync(requete: NativeStatement, sql: string) {
      this.verifier();
      requete.preparer(this.base.prepare(sql));
      this.requetes.add(requete);
    }
  }

  class NativeStatement {
    private preparee: Statement | null = null;
    private finalisee = false;
    /** Why its last run failed: SQLite repeats it when the statement is set back or finalized, and does so all the same. */
    private echec: unknown = null;

    preparer(preparee: Statement) {
      this.preparee = preparee;
    }
    /** Values and bytes come apart, each under its rank. */
    runSync(base: NativeDatabase, valeurs: Record<number, SqlValue>, octets: Record<number, SqlValue>) {
      const requete = this.verifier(base);
      this.echec = null;
      requete.bind(Object.assign([], valeurs, octets) as SqlValue[]);
      return { firstRowValues: this.avancer() ?? [], changes: base.base.getRowsModified(), lastInsertRowId: 0 };
    }
    /** After the last row it starts again. */
    stepSync(base: NativeDatabase) {
      this.verifier(base);
      return this.avancer();
    }
    getAllSync(base: NativeDatabase) {
      this.verifier(base);
      const lignes: unknown[][] = [];
      for (let ligne = this.avancer(); ligne; ligne = this.avancer()) lignes.push(ligne);
      return lignes;
    }
    resetSync(base: NativeDatabase) {
      this.verifier(base).reset();
      this.redire();
    }
    getColumnNamesSync() {
      return this.enMemoire().getColumnNames();
    }
    finalizeSync(base: NativeDatabase) {
      this.verifier(base);
      this.rendreLaMemoire();
      base.requetes.delete(this);
      this.redire();
      this.finalisee = true;
    }
    rendreLaMemoire() {
      this.preparee?.free();
      this.preparee = null;
    }

    private avancer(): unknown[] | null {
      try {
        return this.preparee!.step() ? this.preparee!.get().map(valeurNative) : null;
      } catch (erreur) {
        this.echec = erreur;
        throw erreur;
      }
    }
    private redire() {
      const { echec } = this;
      this.echec = null;
      if (echec) throw echec;
    }
    private verifier(base: NativeDatabase): Statement {
      base.verifier();
      if (this.finalisee) throw new Error('Access to closed resource');
      return this.enMemoire();
    }
    private enMemoire(): Statement {
      if (this.preparee) return this.preparee;
      const erreur = new Error('The phone closed the app: a statement of SQLite was used after it was finalized.');
      planter(erreur);
      throw erreur;
    }
  }

  return { NativeDatabase, NativeStatement, defaultDatabaseDirectory: '/data/pagelin/files/SQLite' };
}
