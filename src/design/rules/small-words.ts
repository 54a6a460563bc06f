/** What a book page invites the reader to add later. */
export const MOTS_DE_QUAND_TU_VOUDRAS = {
  titre: 'QUAND TU VOUDRAS',
  impression: 'Donner mon impression',
  trace: 'Garder une trace',
  resume: 'Ajouter un résumé',
  ranger: 'Ranger sur une étagère',
  raconter: 'Ajouter un mot sur mon exemplaire',
  relire: 'Le relire',
} as const;

export interface Morceau {
  texte: string;
  /** True for the ending of an ordinal: the "er" of "1er", the "e" of "XIXe". */
  ordinal: boolean;
}

/** A number and its ending. "Vers" and "Inde" only look like one. */
const ORDINAL =
  /(?<![\p{L}\p{N}])(?!(?:Vers|Indes?)(?!\p{L}))(?:\d+|[IVX]+)(èmes|ème|ères|ère|ers|er|res|re|ndes|nde|nds|nd|es|e)(?![\p{L}\p{N}])/gu;

/** Cuts a text so that its ordinal endings can be drawn apart; joined, the pieces give it back. */
export function morceauxDesOrdinaux(texte: string | null | undefined): Morceau[] {
  const entier = texte ?? '';
  const morceaux: Morceau[] = [];
  let vu = 0;
  for (const trouve of entier.matchAll(ORDINAL)) {
    const fin = trouve.index + trouve[0].length;
    const terminaison = trouve[1]!;
    morceaux.push({ texte: entier.slice(vu, fin - terminaison.length), ordinal: false });
    morceaux.push({ texte: terminaison, ordinal: true });
    vu = fin;
  }
  if (vu < entier.length || morceaux.length === 0) morceaux.push({ texte: entier.slice(vu), ordinal: false });
  return morceaux;
}
