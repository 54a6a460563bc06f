import { souffler } from '../../phone/breathe';
import { ecrireUneArchive, enOctets } from '../../phone/data/archive';
import { adresseDe, CACHE } from '../../phone/data/files';
import { laSignature } from '../../store/app/settings';
import { leFichierEstLa } from '../../store/files/photos-and-sounds';
import { photosEtVoixDesNoms } from '../../store/rules/file-names';
import type { EntreeDuCarnet } from '../../store/rules/records';
import { net } from '../../store/rules/texts';
import { type FormatDuCarnet, type FormatEcrit, nomDeLExport, type ResultatDeLExport } from '../rules/export-choices';
import { fichiersJointsDeLExport, tableurDuCarnetExporte, texteDuCarnetExporte } from '../rules/notebook-export';
import { pageDuCarnetExporte } from '../rules/notebook-page';
import { ecrireDansLeCache, type FichierPret, nomDuFichier, remettreAuLecteur } from './handing-over';
import { fabriquerUnPdf, lePdfEstPossible, OCTETS_D_UNE_PAGE, octetsDeLaPage, policesPourLePdf } from './pdf-maker';
import { imageDansLaPage, type PhotoAImprimer, photosPourLePdf } from './pdf-photos';

type Traces = readonly EntreeDuCarnet[];

export const EXPORTER_LE_CARNET = 'Exporter le carnet';

const MOTS = {
  sansImprimante: 'Le PDF ne se fabrique pas sur ce téléphone pour l’instant. Le texte et le tableur, si.',
  pasDePdf: 'Le PDF n’a pas pu se fabriquer.',
} as const;

export function exporterDesTraces(traces: Traces, format: FormatDuCarnet): Promise<ResultatDeLExport> {
  return remettreAuLecteur(EXPORTER_LE_CARNET, () =>
    format === 'pdf' ? imprimerLeCarnet(traces, nomDeLExport()) : ecrireLeCarnet(traces, nomDeLExport(), format),
  );
}

// At a stretch, a large notebook would keep the phone from answering.
const REGARDES_D_UN_TRAIT = 400;
const LETTRES_D_UN_TRAIT = 200_000;

async function regarderPeuAPeu<T>(liste: readonly T[], regarder: (un: T) => void): Promise<void> {
  for (const [rang, un] of liste.entries()) {
    regarder(un);
    if (rang % REGARDES_D_UN_TRAIT === REGARDES_D_UN_TRAIT - 1) await souffler();
  }
}

/** The library reads a trace when somebody first looks at it, and all the others at once with whoever looks at many. */
async function photosDuCarnet(traces: Traces): Promise<PhotoAImprimer[]> {
  const photos: PhotoAImprimer[] = [];
  await regarderPeuAPeu(traces, ({ id, photo }) => {
    if (net(photo)) photos.push({ id, photo: net(photo) });
  });
  return photos;
}

async function ecrirePeuAPeu(morceaux: Iterable<string>): Promise<string> {
  let ecrit = '';
  let dejaLa = 0;
  for (const morceau of morceaux) {
    ecrit += morceau;
    if (ecrit.length - dejaLa < LETTRES_D_UN_TRAIT) continue;
    dejaLa = ecrit.length;
    await souffler();
  }
  return ecrit;
}

/** The photos take the room that the texts and the typefaces leave them. */
async function imprimerLeCarnet(traces: Traces, nom: string): Promise<FichierPret> {
  if (!lePdfEstPossible()) throw new Error(MOTS.sansImprimante);
  const habillage = { polices: await policesPourLePdf(), signature: laSignature() };
  const pageAvec = (images: ReadonlyMap<string, string>) =>
    ecrirePeuAPeu(pageDuCarnetExporte(traces, { ...habillage, images }));

  const photos = await photosDuCarnet(traces);
  const sansPhoto = await pageAvec(new Map(photos.map(({ id, photo }) => [id, imageDansLaPage(photo, '')])));
  const { images, petites } = await photosPourLePdf(photos, Math.max(0, OCTETS_D_UNE_PAGE - octetsDeLaPage(sansPhoto)));
  const pdf = await fabriquerUnPdf(await pageAvec(images), nomDuFichier(nom, 'pdf'));
  if (!pdf) throw new Error(MOTS.pasDePdf);
  const manquantes = photos.filter(({ id }) => !images.has(id)).map(({ photo }) => photo);
  return { adresse: pdf.uri, sorte: 'pdf', pasJoints: photosEtVoixDesNoms(manquantes), photosPetites: petites };
}

/** Those that the traces cite, by their path in the archive, which can't hold one name twice. */
async function fichiersDuCarnet(traces: Traces, dossier: string) {
  const cites = new Map<string, string>();
  await regarderPeuAPeu(traces, (trace) => {
    for (const { chemin, uri } of fichiersJointsDeLExport([trace])) cites.set(`${dossier}/${chemin}`, uri);
  });
  const joints: [chemin: string, fichier: string][] = [];
  const absents: string[] = [];
  await regarderPeuAPeu([...cites], ([chemin, fichier]) => {
    if (leFichierEstLa(fichier)) joints.push([chemin, fichier]);
    else absents.push(chemin);
  });
  return { joints, absents };
}

/** With photos or voices, an archive that opens on one folder; else the bare file. */
async function ecrireLeCarnet(traces: Traces, nom: string, format: FormatEcrit): Promise<FichierPret> {
  const { joints, absents } = await fichiersDuCarnet(traces, nom);
  const contenu = await ecrirePeuAPeu(
    format === 'tableur' ? tableurDuCarnetExporte(traces) : texteDuCarnetExporte(traces, laSignature()),
  );
  if (joints.length === 0) {
    return { ...ecrireDansLeCache(nom, format, contenu), pasJoints: photosEtVoixDesNoms(absents) };
  }
  const adresse = adresseDe(CACHE, nomDuFichier(nom, 'zip'));
  const illisibles = await ecrireUneArchive(adresse, [
    { nom: `${nom}/${nomDuFichier(nom, format)}`, contenu: enOctets(contenu), comprimee: true },
    ...joints.map(([chemin, fichier]) => ({ nom: chemin, contenu: { fichier }, comprimee: false })),
  ]);
  return { adresse, sorte: 'zip', pasJoints: photosEtVoixDesNoms([...absents, ...illisibles]) };
}
