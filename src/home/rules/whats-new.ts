/** What the last release brought. A new `id` makes the sheet show once more. */
export const NOUVEAUTES = {
  id: '2026-12-16',
  /** The setting that holds the id seen last. */
  reglage: 'nouveautes-vues',
  titre: 'Nouveau dans Pagelin',
  lignes: [
    'Récemment primé change de livre chaque jour, et puise plus loin dans les années quand les prix récents sont tous passés, puis il refait le tour en pensant aussi à tes envies.',
  ],
  bouton: 'C’est noté',
} as const;

/** To a new reader everything is new: the sheet is marked as seen without being shown. */
export function lesNouveautesSeMontrent({
  vues = '',
  aDejaUneBibliotheque = false,
}: {
  vues?: string;
  aDejaUneBibliotheque?: boolean;
}): { montrer: boolean; marquer: boolean } {
  const nouvelles = vues !== NOUVEAUTES.id;
  return { montrer: nouvelles && aDejaUneBibliotheque, marquer: nouvelles && !aDejaUneBibliotheque };
}
