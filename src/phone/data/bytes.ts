export function misBoutABout(morceaux: readonly Uint8Array[]): Uint8Array<ArrayBuffer> {
  const tout = new Uint8Array(morceaux.reduce((longueur, morceau) => longueur + morceau.length, 0));
  let ici = 0;
  for (const morceau of morceaux) {
    tout.set(morceau, ici);
    ici += morceau.length;
  }
  return tout;
}
