/** As a French dictionary orders words. Every sort shares it: making a collator takes longer than using it. */
export const comparerEnFrancais: (a: string, b: string) => number = new Intl.Collator('fr').compare;
