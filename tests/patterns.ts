/** Matches a name that begins with this text, whatever signs it holds. */
export function commencePar(texte: string): RegExp {
  return new RegExp(`^${texte.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&').replace(/\s/g, '\\s')}`);
}
