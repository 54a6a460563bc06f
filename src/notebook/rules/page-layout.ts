import { type LigneDePageLue, replierUneLigne } from './page-text';

/** Where a word is drawn, from the top left corner of the page. */
export interface PlaceDuMot {
  x: number;
  y: number;
  largeur: number;
  hauteur: number;
}

export interface PageComposee {
  /** Of each word that can be selected, in their order. */
  places: PlaceDuMot[];
  /** The page numbers, and the breaks between two photos, which have no text. */
  reperes: { y: number; numero: string | null }[];
  hauteur: number;
}

export interface MesuresDeLaPage {
  /** Of each word. */
  largeurs: readonly number[];
  espace: number;
  largeur: number;
  /** Height of a row. */
  rangee: number;
  rembourrage: number;
  retrait: number;
  retraitDeLaSuite: number;
}

/** Lays the lines that were read out again. What a line has too much goes on against the right edge, as in a poem. */
export function composerLaPage(lignes: readonly LigneDePageLue[], mesures: MesuresDeLaPage): PageComposee {
  const { espace, rangee: hauteur, rembourrage, retraitDeLaSuite } = mesures;
  const largeur = Math.max(1, mesures.largeur - 2 * rembourrage);
  const page: PageComposee = { places: [], reperes: [], hauteur: rembourrage };
  const poserUnRepere = (numero: string | null) => {
    page.reperes.push({ y: page.hauteur, numero });
    page.hauteur += hauteur;
  };

  for (const [rang, ligne] of lignes.entries()) {
    if (rang > 0 && ligne.page !== lignes[rang - 1]!.page) poserUnRepere(null);
    if (ligne.numero) {
      poserUnRepere(ligne.texte);
      continue;
    }
    const largeurs = mesures.largeurs.slice(page.places.length, page.places.length + ligne.mots.length);
    const retrait = ligne.retrait ? mesures.retrait : 0;
    for (const { debut, fin, suite } of replierUneLigne({ largeurs, espace, largeur, retrait, retraitDeLaSuite })) {
      const mots = largeurs.slice(debut, fin);
      const prise = mots.reduce((somme, mot) => somme + espace + mot);
      let x = rembourrage + (suite ? Math.max(0, largeur - prise) : retrait);
      for (const mot of mots) {
        page.places.push({ x, y: page.hauteur, largeur: mot, hauteur });
        x += mot + espace;
      }
      page.hauteur += hauteur;
    }
  }
  page.hauteur += rembourrage;
  return page;
}

const distance = (point: number, debut: number, longueur: number) =>
  Math.max(0, debut - point, point - debut - longueur);

/** The word under a point; unless `strict`, the nearest one of the nearest row. */
export function motA(places: readonly PlaceDuMot[], x: number, y: number, strict = false): number | null {
  const ecarts = places.map((mot) => distance(y, mot.y, mot.hauteur) * 1000 + distance(x, mot.x, mot.largeur));
  const moindre = Math.min(...ecarts);
  return places.length === 0 || (strict && moindre > 0) ? null : ecarts.indexOf(moindre);
}
