import { CARTE_DU_LIVRE_TERMINE } from '../design/layout/share-cards';
import { ETAGERE } from '../design/layout/shelves';
import { CARTES_DE_LA_CARTOGRAPHIE } from '../design/layout/statistics';
import { mesurerLeTexte, partPourLesMots } from '../design/rules/lettering';
import { MESURES } from '../design/tokens/spacing';
import type { PlanDeLaCarteDuLivre } from './book-plans';
import { largeurInterieure } from './cards/inner-width';

const { etiquette, interligne, formats } = CARTES_DE_LA_CARTOGRAPHIE;
const { story: cadre } = formats;
const { story: mesures } = CARTE_DU_LIVRE_TERMINE.formats;

/** What the label and the footer leave. */
const PLACE = {
  largeur: largeurInterieure('story'),
  hauteur:
    cadre.hauteur -
    cadre.haut -
    cadre.bas -
    2 * cadre.ecart -
    etiquette.corps * interligne.texte -
    ETAGERE.partage.hauteurDuPied,
};

/** About the width of a letter, for a size of 1. */
const LETTRE = 0.5;

/** How much smaller is still readable. */
const AU_MOINS = 0.5;

/**
 * A tall card has no room for a cover, a long title and a long opinion at their full size: this share of it
 * keeps them off one another. It is worked out from the texts, since nothing of a card is measured.
 */
export function partDuCorps(carte: PlanDeLaCarteDuLivre): number {
  let part = 1;
  while (part > AU_MOINS && hauteurDuCorps(carte, part) > PLACE.hauteur) part -= 0.02;
  return part;
}

function hauteurDuCorps({ titre, auteurs, ligne, note, avis, misDeCote }: PlanDeLaCarteDuLivre, part: number): number {
  const { interligneDuTitre, interligneDeLaLigne, interligneDeLAvis, misDeCote: deCote } = CARTE_DU_LIVRE_TERMINE;
  const lignesDe = (paragraphe: string, corps: number) =>
    Math.max(1, Math.ceil((paragraphe.length * LETTRE * corps * part) / PLACE.largeur));
  const texte = (mots: string, corps: number, interligne: number, lignesAuPlus: number) => {
    const lignes = mots.split('\n').reduce((somme, paragraphe) => somme + lignesDe(paragraphe, corps), 0);
    return mots === '' ? 0 : corps * interligne * Math.min(lignesAuPlus, lignes);
  };
  const opinion = misDeCote
    ? texte(avis, deCote.mot.story, deCote.mot.interligne, mesures.avis.lignes)
    : mesures.avis.libelle * interligneDeLaLigne +
      mesures.avis.ecart +
      texte(avis, mesures.avis.corps, interligneDeLAvis, mesures.avis.lignes);

  const textes = [
    texte(titre, mesures.titre, interligneDuTitre, mesures.lignesDuTitre),
    texte(auteurs, mesures.auteur, interligneDeLaLigne, 2),
    mesures.trait.haut + mesures.trait.hauteur,
    ligne === '' ? 0 : mesures.ligne * interligneDeLaLigne,
    note === null ? 0 : mesures.etoile,
    avis === '' ? 0 : mesures.avis.haut + opinion,
  ].filter((hauteur) => hauteur > 0);
  const couverture = mesures.couverture * MESURES.ratioCouverture + mesures.ecartLivre;
  return part * textes.reduce((somme, hauteur) => somme + hauteur + mesures.ecartTextes, couverture);
}

/** Beside the cover of a square card, the title shrinks until its longest word is whole. */
export function partDuTitre(titre: string): number {
  const { couverture, ecartLivre, titre: corps } = CARTE_DU_LIVRE_TERMINE.formats.carre;
  const aCote = largeurInterieure('carre') - couverture - ecartLivre;
  return partPourLesMots(mesurerLeTexte(titre, { corps }), aCote);
}
