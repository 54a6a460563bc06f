export const DOCUMENTS = 'file:///data/pagelin/files/';
export const CACHE = 'file:///data/pagelin/cache/';

const cheminDe = (adresse: string) => decodeURIComponent(adresse.replace(/^file:\/*/, '/')).replace(/\/+$/, '');
const adresseDe = (chemin: string) => `file://${encodeURI(chemin).replace(/[#?]/g, encodeURIComponent)}`;
const parentDe = (chemin: string) => chemin.slice(0, chemin.lastIndexOf('/'));

/** The phone's files, by their addresses. They outlive a launch. */
export class Disque {
  readonly fichiers = new Map<string, Uint8Array>();
  readonly dossiers = new Set([DOCUMENTS, CACHE].map(cheminDe));
  onEcrit: (adresse: string) => void = () => {};
  private numero = 0;

  existe(adresse: string): boolean {
    return this.fichiers.has(cheminDe(adresse));
  }

  octets(adresse: string): Uint8Array<ArrayBuffer> {
    const octets = this.fichiers.get(cheminDe(adresse));
    if (!octets) throw new Error(`No such file: ${adresse}`);
    return new Uint8Array(octets);
  }

  texte(adresse: string): string {
    return Buffer.from(this.octets(adresse)).toString();
  }

  ecrire(adresse: string, contenu: string | Uint8Array): void {
    const chemin = cheminDe(adresse);
    if (!this.dossiers.has(parentDe(chemin))) throw new Error(`No folder for ${adresse}`);
    this.fichiers.set(chemin, new Uint8Array(typeof contenu === 'string' ? Buffer.from(contenu) : contenu));
    this.onEcrit(adresse);
  }

  /** A new file in the cache folder, as the camera, the pickers and the printer leave them. */
  deposer(nom: string, contenu: string | Uint8Array): string {
    const adresse = CACHE + encodeURIComponent(`${++this.numero}-${nom}`);
    this.ecrire(adresse, contenu);
    return adresse;
  }

  /** The addresses of all the files under a folder. */
  lister(dossier = DOCUMENTS): string[] {
    return [...this.fichiers.keys()].filter((chemin) => chemin.startsWith(`${cheminDe(dossier)}/`)).map(adresseDe);
  }
}

/** The native half of expo-file-system, without its transfers. */
export function systemeDeFichiers(disque: Disque) {
  class Entree {
    chemin: string;
    constructor(adresse: string) {
      this.chemin = cheminDe(adresse);
    }
    validatePath() {}
  }

  class FileSystemFile extends Entree {
    get uri() {
      return adresseDe(this.chemin);
    }
    get exists() {
      return disque.existe(this.uri);
    }
    get size() {
      return disque.fichiers.get(this.chemin)?.length ?? 0;
    }
    bytesSync() {
      return disque.octets(this.uri);
    }
    textSync() {
      return disque.texte(this.uri);
    }
    base64Sync() {
      return Buffer.from(this.bytesSync()).toString('base64');
    }
    async base64() {
      return this.base64Sync();
    }
    create(options?: { overwrite?: boolean }) {
      if (this.exists && !options?.overwrite) throw new Error(`Already there: ${this.uri}`);
      this.write('');
    }
    write(contenu: string | Uint8Array) {
      disque.ecrire(this.uri, contenu);
    }
    delete() {
      if (!disque.fichiers.delete(this.chemin)) throw new Error(`No such file: ${this.uri}`);
    }
    copySync(vers: FileSystemFile, options?: { overwrite?: boolean }) {
      const octets = this.bytesSync();
      vers.create(options);
      vers.write(octets);
    }
    moveSync(vers: FileSystemFile, options?: { overwrite?: boolean }) {
      this.copySync(vers, options);
      this.delete();
      this.chemin = vers.chemin;
    }
    open() {
      const poignee = {
        offset: 0,
        readBytes: (longueur: number) => {
          const lus = this.bytesSync().slice(poignee.offset, poignee.offset + longueur);
          poignee.offset += lus.length;
          return lus;
        },
        writeBytes: (octets: Uint8Array) => {
          this.write(Buffer.concat([this.bytesSync().subarray(0, poignee.offset), octets]));
          poignee.offset += octets.length;
        },
        close() {},
      };
      return poignee;
    }
  }

  class FileSystemDirectory extends Entree {
    get uri() {
      return `${adresseDe(this.chemin)}/`;
    }
    get exists() {
      return disque.dossiers.has(this.chemin);
    }
    create() {
      for (let chemin = this.chemin; chemin; chemin = parentDe(chemin)) disque.dossiers.add(chemin);
    }
    delete() {
      if (!disque.dossiers.delete(this.chemin)) throw new Error(`No such folder: ${this.uri}`);
      for (const entrees of [disque.fichiers, disque.dossiers]) {
        for (const chemin of [...entrees.keys()]) if (chemin.startsWith(`${this.chemin}/`)) entrees.delete(chemin);
      }
    }
    listAsRecords() {
      return [...disque.fichiers.keys(), ...disque.dossiers]
        .filter((chemin) => parentDe(chemin) === this.chemin)
        .map((chemin) => ({ isDirectory: disque.dossiers.has(chemin), uri: adresseDe(chemin) }));
    }
  }

  return { FileSystemFile, FileSystemDirectory, documentDirectory: DOCUMENTS, cacheDirectory: CACHE };
}
