import type { EtatDuReseau } from '../../online/rules/relay-answers';

// ---------------------------------------------------------------------------
// Tables
// ---------------------------------------------------------------------------

export const LIBELLES_DES_TAS: Readonly<Record<string, string>> = {
  etatLecture: 'État de lecture',
  genre: 'Genre',
  sousGenre: 'Sous-genre',
  langueOriginale: 'Langue',
  paysOrigine: 'Pays',
  support: 'Support',
  editeur: 'Éditeur',
  format: 'Format',
  reliure: 'Reliure',
  langueEdition: 'Langue',
  possession: 'Possession',
  emplacement: 'Où',
};

const COLONNES_DE_LA_GRILLE: Readonly<Record<string, readonly string[]>> = {
  livres: ['id', 'titre', 'etatLecture'],
  editions: ['id', 'livreId', 'support', 'editeurId'],
  editeurs: ['id', 'nom'],
  reglages: ['cle', 'valeur'],
};

const COLONNES_AU_PLUS = 4;

export function colonnesDeLaGrille(table: string, colonnes: readonly string[]): string[] {
  const voulues = COLONNES_DE_LA_GRILLE[table]?.filter((nom) => colonnes.includes(nom)) ?? [];
  return (voulues.length > 0 ? voulues : colonnes).slice(0, COLONNES_AU_PLUS);
}

export function texteDeLaCase(valeur: unknown): string {
  if (valeur === null || valeur === undefined) return 'NULL';
  return valeur === '' ? '(vide)' : String(valeur);
}

const PART_VISIBLE = 4;

/** A percentage of the largest group. The smallest one still shows. */
export const partDuTas = (combien: number, plusGrand: number) => Math.max(PART_VISIBLE, (100 * combien) / plusGrand);

// ---------------------------------------------------------------------------
// Probes
// ---------------------------------------------------------------------------

/** Its address and its hour, and nothing that would let somebody use it. */
export function ligneDeLaSession(session: { adresse: string; depuis: string } | null | undefined): string {
  if (session === undefined) return 'Lecture du coffre…';
  if (session === null) return 'Aucune session sur ce téléphone.';
  const { adresse, depuis } = session;
  return `Session ouverte : ${adresse}, depuis le ${depuis.slice(0, 10)} à ${depuis.slice(11, 16)} (heure universelle).`;
}

export function ligneDeLaBrique(presente: boolean, systeme: string): string {
  return `1. La brique : ${presente ? 'présente' : 'ABSENTE'} dans ce téléphone (${systeme}).`;
}

const COUVERTURES_D_UNE_BIBLIOTHEQUE = 300;

/** `durees` are those of the covers that could be read, in milliseconds. */
export function bilanDesCouleurs(durees: readonly number[], essayees: number): string {
  const moyenne = Math.round(durees.reduce((somme, duree) => somme + duree, 0) / durees.length);
  const secondes = Math.round((moyenne * COUVERTURES_D_UNE_BIBLIOTHEQUE) / 1000);
  return `3. ${durees.length} sur ${essayees} lues · ${moyenne} ms en moyenne\n   pour ${COUVERTURES_D_UNE_BIBLIOTHEQUE} couvertures : ≈ ${secondes} s, une seule fois`;
}

const CHAMPS_DU_RESEAU = ['type', 'isConnected', 'isInternetReachable'] as const;

export function reponseDuReseau(
  reponse: Partial<Record<(typeof CHAMPS_DU_RESEAU)[number], unknown>> | null,
  ms: number,
): string {
  if (!reponse) return `2. Le téléphone n’a rien répondu (${ms} ms).`;
  const champs = CHAMPS_DU_RESEAU.map((champ) => `   ${champ} : ${JSON.stringify(reponse[champ]) ?? 'absent'}`);
  return [`2. Le téléphone répond, en ${ms} ms :`, ...champs].join('\n');
}

const CONCLUSIONS: Readonly<Record<EtatDuReseau, string>> = {
  connecte: 'connecté',
  'sans-reseau': 'SANS RÉSEAU',
  inconnu: 'inconnu (je n’ai pas su mesurer)',
};

export const conclusionDuReseau = (etat: EtatDuReseau) => `3. L’application en conclut : ${CONCLUSIONS[etat]}.`;
