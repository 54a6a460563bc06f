/** A picture without a file: a plain ground and a disc, so that a crop or a squeeze shows. */
export function imageDEssai(couleur: string, largeur: number, hauteur: number): string {
  const [l, h] = [largeur * 100, hauteur * 100];
  const dessin = `<svg xmlns="http://www.w3.org/2000/svg" width="${l}" height="${h}"><rect width="${l}" height="${h}" fill="${couleur}"/><circle cx="${l / 2}" cy="${h / 2}" r="60" fill="#F7F1E6"/></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(dessin)}`;
}
