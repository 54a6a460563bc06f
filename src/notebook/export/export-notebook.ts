import { ecrireUneArchive, enOctets } from '../../phone/data/archive';
import { adresseDe, CACHE, lireEnBase64, supprimer } from '../../phone/data/files';
import { refaire } from '../../phone/pictures/image';
import { laSignature } from '../../store/app/settings';
import { leFichierEstLa } from '../../store/files/photos-and-sounds';
import { photosEtVoixDesNoms } from '../../store/rules/file-names';
import type { EntreeDuCarnet } from '../../store/rules/records';
import { net } from '../../store/rules/texts';
import { type FormatDuCarnet, type FormatEcrit, nomDeLExport, type ResultatDeLExport } from '../rules/export-choices';
import { fichiersJointsDeLExport, tableurDuCarnetExporte, texteDuCarnetExporte } from '../rules/notebook-export';
import { coteDesPhotos, pageDuCarnetExporte } from '../rules/notebook-page';
import { ecrireDansLeCache, type FichierPret, nomDuFichier, remettreAuLecteur } from './handing-over';
import { fabriquerUnPdf, lePdfEstPossible, policesPourLePdf } from './pdf-maker';

type Traces = readonly EntreeDuCarnet[];

export const EXPORTER_LE_CARNET = 'Exporter le carnet';

const MOTS = {
  sansImprimante: 'Le PDF ne se fabrique pas sur ce téléphone pour l’instant. Le texte et le tableur, si.',
  pasDePdf: 'Le PDF n’a pas pu se fabriquer.',
} as const;

const QUALITE_DES_PHOTOS = 0.7;

export function exporterDesTraces(traces: Traces, format: FormatDuCarnet): Promise<ResultatDeLExport> {
  return remettreAuLecteur(EXPORTER_LE_CARNET, () =>
    format === 'pdf' ? imprimerLeCarnet(traces, nomDeLExport()) : ecrireLeCarnet(traces, nomDeLExport(), format),
  );
}

/** A photo that the phone can't make smaller goes as it is. */
async function reduite(photo: string, auPlus: number, format: 'png' | 'jpeg'): Promise<string> {
  const copie = await refaire(photo, { auPlus, qualite: QUALITE_DES_PHOTOS, format }).catch(() => null);
  try {
    return lireEnBase64(copie?.adresse ?? photo);
  } finally {
    if (copie) supprimer(copie.adresse);
  }
}

/** Null for a file that is gone or can't be read. */
async function photoDansLaPage(photo: string, cote: number): Promise<string | null> {
  if (!leFichierEstLa(photo)) return null;
  const format = /\.png$/i.test(photo) ? 'png' : 'jpeg';
  return reduite(photo, cote, format).then(
    (contenu) => `data:image/${format};base64,${contenu}`,
    () => null,
  );
}

async function imprimerLeCarnet(traces: Traces, nom: string): Promise<FichierPret> {
  if (!lePdfEstPossible()) throw new Error(MOTS.sansImprimante);
  const images = new Map<string, string>();
  const manquantes: string[] = [];
  const avecPhoto = traces.filter((trace) => net(trace.photo) !== '');
  for (const { id, photo } of avecPhoto) {
    const image = await photoDansLaPage(net(photo), coteDesPhotos(avecPhoto.length));
    if (image) images.set(id, image);
    else manquantes.push(net(photo));
  }
  const page = pageDuCarnetExporte(traces, { polices: await policesPourLePdf(), signature: laSignature(), images });
  const pdf = await fabriquerUnPdf(page, nomDuFichier(nom, 'pdf'));
  if (!pdf) throw new Error(MOTS.pasDePdf);
  return { adresse: pdf.uri, sorte: 'pdf', pasJoints: photosEtVoixDesNoms(manquantes) };
}

/** With photos or voices, an archive that opens on one folder; else the bare file. */
async function ecrireLeCarnet(traces: Traces, nom: string, format: FormatEcrit): Promise<FichierPret> {
  const contenu = format === 'tableur' ? tableurDuCarnetExporte(traces) : texteDuCarnetExporte(traces, laSignature());
  // An archive can't hold one name twice.
  const cites = [...new Map(fichiersJointsDeLExport(traces).map(({ chemin, uri }) => [`${nom}/${chemin}`, uri]))];
  const joints = cites.filter(([, uri]) => leFichierEstLa(uri));
  const absents = cites.filter(([, uri]) => !leFichierEstLa(uri)).map(([chemin]) => chemin);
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
