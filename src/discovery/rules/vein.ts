/** What a vein starts from: a book, or an author. */
export type DepartDeLaVeine =
  | { sorte: 'livre'; livreId: string; titre: string; auteur: string; couverture: string }
  | { sorte: 'auteur'; nom: string; auteurId: string; portrait: string };
