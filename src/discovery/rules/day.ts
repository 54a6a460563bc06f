export const MOTS_DE_DECOUVRIR = {
  ajouter: 'Ajouter à mes envies',
  ouLeTrouver: 'Où le trouver',
  pasPourMoi: 'Pas pour moi',
  envieGardee: 'Ajouté à tes envies',
  ecartee: 'Écarté : il ne reviendra plus.',
} as const;
