/** The most wishes drawn on the card to share; from `serreeDes` on, the tall one is drawn tight. */
export const ENVIES_DE_LA_CARTE = { story: 6, carre: 3, serreeDes: 4 } as const;
