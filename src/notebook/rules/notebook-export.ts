/** Between the cells of every exported table: French spreadsheets expect it. */
export const SEPARATEUR_DU_TABLEUR = ';';

/** Begins every exported table, so that a spreadsheet reads its accents. */
export const MARQUE_DU_TABLEUR = '\uFEFF';

export const COLONNES_DU_TABLEUR = [
  'type',
  'texte',
  'livre',
  'auteur',
  'repère',
  'date de création',
  'thèmes',
  'fichier',
  'retranscription',
] as const;
