import { TelephoneDUneLectrice } from '../../../tests/readers-phone';
import type { RelaisDuBanc } from '../../../tests/relay';
import { empreinteDe } from '../../src/sessions';

/** The names of photos and voices in a text. */
export const NOM = /trace-\d+\.\w+/g;

/** One of the storm's phones, and what its reader would look for on it. */
export class Telephone extends TelephoneDUneLectrice {
  private readonly secrets = this.disque.secrets;
  /** What the disk held as the app ended in the middle of its work. */
  private restes: typeof this.disque.fichiers | null = null;
  /** An emptied library that is to leave this account too, which knew the phone by this name. */
  vidage: { adresse: string; telephone?: string; noms: string[] } | null = null;

  constructor(readonly nom: string) {
    super();
  }

  override async allumer() {
    this.vivre();
    await super.allumer();
    // What `perdreLApplication` had put there.
    Reflect.deleteProperty(this.secrets, 'delete');
    return this;
  }

  /** An iPhone keeps the secrets of an app that is removed. The next one fails to erase them at its first launch. */
  perdreLApplication(): void {
    const { fichiers, bases, ouvertes } = this.disque;
    for (const contenu of [fichiers, bases, ouvertes]) contenu.clear();
    this.secrets.delete = () => false;
    this.vidage = null;
  }

  estMort = () => this.restes !== null;

  /** Ends the app right before this one of its next writes, to the disk or to the secure storage. */
  mourirALEcriture(rang: number): void {
    const { disque, secrets } = this;
    const estFatale = () => {
      rang -= 1;
      if (rang > 0) return false;
      this.lancement.fini = true;
      // Whatever the dead app still deletes, it deletes of a copy.
      if (!this.restes) [this.restes, disque.fichiers] = [disque.fichiers, new Map(disque.fichiers)];
      return true;
    };
    disque.noter = () => {
      if (estFatale()) throw new Error('The app has ended.');
    };
    disque.secrets = Object.assign(new Map(secrets), {
      get: (cle: string) => secrets.get(cle),
      set: (cle: string, valeur: string) => (estFatale() ? secrets : secrets.set(cle, valeur)),
      delete: (cle: string) => !estFatale() && secrets.delete(cle),
    });
  }

  vivre(): void {
    Object.assign(this.disque, {
      fichiers: this.restes ?? this.disque.fichiers,
      secrets: this.secrets,
      noter: () => {},
    });
    this.restes = null;
  }

  /** Nobody hears what becomes of a gesture once its app has ended, though the phone may run the next one already. */
  override couvrir(faire: () => Promise<unknown>): void {
    const { lancement } = this;
    super.couvrir(() =>
      faire().catch((erreur) => {
        if (!lancement.fini) throw erreur;
        return new Promise(() => {});
      }),
    );
  }

  /** The traces that cite these files, and those files that are there. */
  private tracesEtFichiers(cites: readonly string[]): string[] {
    const textes = this.app.documents();
    return [...cites.map(laTraceDe), ...cites.filter((nom) => textes[nom]?.endsWith(nom))];
  }

  /** The address whose backup this phone writes, as the relay sees it. */
  adresseEcrite({ base }: RelaisDuBanc): string | undefined {
    const session = this.disque.secrets.get('pagelin.session');
    const sql = `SELECT adresse FROM sessions JOIN comptes ON comptes.id = compte
      WHERE empreinte = ? AND sessions.telephone IS NOT NULL`;
    return session && base.premiere<{ adresse: string }>(sql, empreinteDe(JSON.parse(session).jeton))?.adresse;
  }

  /** By which the relay knows it in this account. */
  nomPourLeRelais = (adresse: string) => this.disque.secrets.get('pagelin.telephone') + this.app.ajoutAuNom(adresse);

  /** Another phone may have taken the account over before this one was emptied: its copy stays. */
  oublierUnVidageSansSuite({ base }: RelaisDuBanc): void {
    const sql = 'SELECT 1 FROM comptes WHERE adresse = ? AND telephone = ?';
    if (this.vidage && !base.premiere(sql, this.vidage.adresse, this.vidage.telephone ?? null)) this.vidage = null;
  }

  fichiersCites = () => this.app.fichiersQueLaBibliothequeCite().map(({ nom }) => nom);

  /** The books, the traces, and the photos and voices that are there. */
  bibliotheque = (): string[] => [...this.livres(), ...this.tracesEtFichiers(this.fichiersCites())];

  rangee(textes = this.textesRanges()): string[] {
    const cites = textes.flatMap((texte) => texte.match(NOM) ?? []);
    return [...this.ranges(textes), ...this.tracesEtFichiers(cites)];
  }

  /** What the sheet counts as changes that are in no copy. */
  changements = (): string[] =>
    this.enAttente().flatMap((nom) => {
      const fichier = nom.match(NOM)?.[0];
      return fichier ? [laTraceDe(fichier), fichier] : [nom];
    });

  /** Of which the sheet says that they will be lost with the phone's library. */
  fichiersSeulementIci(): string[] {
    const enLigne = new Set(this.app.fichiersConnusEnLigne());
    return this.fichiersCites().filter((nom) => !enLigne.has(nom));
  }
}

export const laTraceDe = (nom: string) => `the trace of ${nom}`;

/** Each library has a number, which its books bear: "Tome 12 de 3". */
export const bibliothequeDe = (titre: string) => titre.split(' de ')[1];
