import { extname } from 'node:path';
import type { Contexte } from './context';
import { ecrireUnObjet, effacerLObjet, lireLObjet, lObjetEstLa } from './disk';
import { placesParCompte } from './limits';
import { morceauxDe, Refus } from './requests';
import { sessionDe, sessionQuiEcrit } from './sessions';

const TYPES = new Map([
  ['.jpg', 'image/jpeg'],
  ['.jpeg', 'image/jpeg'],
  ['.png', 'image/png'],
  ['.m4a', 'audio/mp4'],
]);

const FICHIERS_PAR_COMPTE = 50_000;
/** A phone sends one file at a time; the others are uploads whose line went dead. */
const ENVOIS_EN_MEME_TEMPS = 4;

interface Fichier {
  objet: string;
  octets: number;
}

const introuvable = () => new Refus(404, { erreur: 'introuvable' });

/**
 * A line that breaks may look like the end of the body, so the length that was announced decides. A proxy may have
 * dropped it: then only an empty body is refused. A phone that announces an empty file is believed, since it would send
 * none of those that follow a refusal.
 */
function estArriveEntier({ headers }: Request, octets: number): boolean {
  const annonces = headers.get('content-length');
  return annonces === null ? octets > 0 : Number(annonces) === octets;
}

function typeDe(nom: string): string {
  const type = TYPES.get(extname(nom).toLowerCase());
  if (!type || !/^[A-Za-z0-9][A-Za-z0-9._-]{0,119}$/.test(nom) || nom.includes('..')) {
    throw new Refus(400, { erreur: 'nom' });
  }
  return type;
}

export function lesFichiers(contexte: Contexte) {
  const { base, dossierDesFichiers } = contexte;
  const prendreUnEnvoi = placesParCompte(ENVOIS_EN_MEME_TEMPS);
  const prendreUneListe = placesParCompte();

  function fichierDe(compte: number, nom: string): Fichier | undefined {
    return base.premiere('SELECT objet, octets FROM fichiers WHERE compte = ? AND nom = ?', compte, nom);
  }

  /** The bytes that this file may take, in the place of the one of the same name. */
  function placePour(compte: number, nom: string): number {
    const autres = base.premiere<{ nombre: number; octets: number }>(
      'SELECT count(*) AS nombre, total(octets) AS octets FROM fichiers WHERE compte = ? AND nom <> ?',
      compte,
      nom,
    )!;
    return autres.nombre < FICHIERS_PAR_COMPTE ? contexte.plafonds.octetsParCompte - autres.octets : -1;
  }

  /** Looked for a hundred at a time: all at once, those of a large account have no room in memory. */
  async function presents(notes: readonly (Fichier & { nom: string })[]) {
    const liste: { nom: string; octets: number }[] = [];
    for (let debut = 0; debut < notes.length; debut += 100) {
      const cent = notes.slice(debut, debut + 100);
      const estLa = await Promise.all(cent.map(({ objet }) => lObjetEstLa(dossierDesFichiers, objet)));
      liste.push(...cent.filter((_, rang) => estLa[rang]).map(({ nom, octets }) => ({ nom, octets })));
    }
    return liste;
  }

  /** Without those that are empty, or gone from the disk: the phone that still has one then sends it again. */
  async function lister(demande: Request) {
    const { compte } = sessionDe(contexte, demande);
    const notes = base.toutes<Fichier & { nom: string }>(
      'SELECT * FROM fichiers WHERE compte = ? AND octets > 0 ORDER BY nom',
      compte,
    );
    const liberer = prendreUneListe(compte);
    return { fichiers: await presents(notes).finally(liberer) };
  }

  async function rendre(demande: Request, nom: string): Promise<Response> {
    const { compte } = sessionDe(contexte, demande);
    const type = typeDe(nom);
    const fichier = fichierDe(compte, nom);
    const octets = fichier && (await lireLObjet(dossierDesFichiers, fichier.objet));
    if (!octets) throw introuvable();
    return new Response(octets, { headers: { 'content-type': type, 'content-length': String(fichier.octets) } });
  }

  async function ranger(demande: Request, compte: number, nom: string) {
    const { octetsParFichier } = contexte.plafonds;
    const place = placePour(compte, nom);
    let octets = 0;

    // What doesn't fit is still read to its end, and dropped: a phone that is cut off while it sends never
    // hears why, and would try this file again for ever, before all the others.
    async function* ceQuiTient() {
      for await (const morceau of morceauxDe(demande)) {
        octets += morceau.length;
        if (octets <= Math.min(octetsParFichier, place)) yield morceau;
      }
      if (!estArriveEntier(demande, octets)) throw new Refus(400, { erreur: 'incomplet' });
      if (octets > octetsParFichier) throw new Refus(413, { erreur: 'trop-lourd' });
      if (octets > place) throw new Refus(413, { erreur: 'plafond' });
    }

    const objet = await ecrireUnObjet(dossierDesFichiers, ceQuiTient());
    let enTrop: string | undefined = objet;
    try {
      sessionQuiEcrit(contexte, demande);
      if (octets > placePour(compte, nom)) throw new Refus(413, { erreur: 'plafond' });
      const ancien = fichierDe(compte, nom);
      base.lancer('INSERT OR REPLACE INTO fichiers VALUES (?, ?, ?, ?)', compte, nom, objet, octets);
      enTrop = ancien?.objet;
      return { octets };
    } finally {
      if (enTrop) await effacerLObjet(dossierDesFichiers, enTrop);
    }
  }

  async function recevoir(demande: Request, nom: string) {
    const { compte } = sessionQuiEcrit(contexte, demande);
    typeDe(nom);
    const liberer = prendreUnEnvoi(compte);
    return ranger(demande, compte, nom).finally(liberer);
  }

  async function effacer(demande: Request, nom: string) {
    const { compte } = sessionQuiEcrit(contexte, demande);
    typeDe(nom);
    const fichier = fichierDe(compte, nom);
    if (!fichier) throw introuvable();
    base.lancer('DELETE FROM fichiers WHERE objet = ?', fichier.objet);
    await effacerLObjet(dossierDesFichiers, fichier.objet);
    return {};
  }

  return { lister, rendre, recevoir, effacer };
}
