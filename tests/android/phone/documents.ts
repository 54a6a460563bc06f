import type { Appareil, Document } from './device';
import { CACHE, DOCUMENTS, type systemeDeFichiers } from './files';
import type { FilDesModules } from './module-thread';

/** An app that leaves a touch unanswered for so long may be closed by the reader. */
const PATIENCE_D_ANDROID = 5000;

/** The native half of expo-document-picker, and the two ways in which expo-file-system copies what was picked. */
export function modulesDesDocuments(
  { disque, fenetres, horloge, reglages, signaler }: Appareil,
  { FileSystemFile }: ReturnType<typeof systemeDeFichiers>,
  fil: FilDesModules,
) {
  const pretes = new Map<string, Document>();

  async function recevoir(adresse: string, vers: string) {
    const document = pretes.get(adresse);
    if (!document || document.manque === 'tout') throw new Error(`No document is lent as ${adresse}`);
    await horloge.laisserPasser(document.duree ?? 0);
    const octets = Buffer.from(document.contenu);
    disque.ecrire(vers, document.manque ? octets.subarray(0, octets.length / 2) : octets);
    if (document.manque) throw new Error('EIO (I/O error)');
  }

  class FichierOuDocument extends FileSystemFile {
    constructor(private readonly adresse: string) {
      super(adresse);
    }
    override get uri() {
      return pretes.has(this.adresse) ? this.adresse : super.uri;
    }
    async copy(vers: FichierOuDocument, options?: { overwrite?: boolean }) {
      if (!pretes.has(this.adresse)) return this.copySync(vers, options);
      if (vers.exists && !options?.overwrite) throw new Error(`Already there: ${vers.uri}`);
      // It copies as many bytes as the source is long, and a pipe says that it has none.
      if (pretes.get(this.adresse)?.parUnTuyau) vers.create({ overwrite: true });
      else await recevoir(this.adresse, vers.uri);
    }
  }

  async function choisir({ copyToCacheDirectory }: { copyToCacheDirectory: boolean }) {
    const choisi = reglages.fichierAChoisir;
    if (!choisi) return { canceled: true };
    const { nom: name, contenu, duree = 0 } = choisi;
    const id = encodeURIComponent(`raw:/storage/emulated/0/Download/${name}`);
    let uri = `content://com.android.providers.downloads.documents/document/${id}`;
    pretes.set(uri, choisi);
    if (copyToCacheDirectory) {
      // The thread that answers touches does it.
      if (duree >= PATIENCE_D_ANDROID) signaler('Pagelin isn’t responding. Close the app?');
      const copie = disque.deposer(name, '');
      await recevoir(uri, copie);
      uri = copie;
    }
    return { canceled: false, assets: [{ name, uri, size: Buffer.from(contenu).length }] };
  }

  return {
    FileSystemFile: FichierOuDocument,
    ExponentFileSystem: {
      documentDirectory: DOCUMENTS,
      cacheDirectory: CACHE,
      bundleDirectory: 'asset:///',
      copyAsync: ({ from, to }: { from: string; to: string }) => fil.occuper(() => recevoir(from, to)),
    },
    ExpoDocumentPicker: {
      getDocumentAsync: (options: { copyToCacheDirectory: boolean }) =>
        fenetres ? fenetres.choisir('the file picker', () => choisir(options)) : choisir(options),
    },
  };
}
