import { ACCUEIL } from '../design/layout/home';
import { borner } from '../store/rules/numbers';

const { widget } = ACCUEIL;

/** The cards keep one height whatever they show, so that the page doesn't move; it follows the size of the text. */
function agrandir({ hauteur, texteQuiGrandit }: { hauteur: number; texteQuiGrandit: number }, echelle: number): number {
  const bornee = Number.isFinite(echelle) ? borner(echelle, 1, widget.echelleMax) : 1;
  return Math.round(hauteur + texteQuiGrandit * (bornee - 1));
}

export function hauteurDuWidget(echelle = 1): number {
  return agrandir(widget, echelle);
}

export function hauteurDeLaLigneEnSeance(echelle = 1): number {
  return agrandir(widget.ligneEnSeance, echelle);
}

export function hauteurDuWidgetEnSeance(echelle = 1): number {
  return hauteurDuWidget(echelle) + hauteurDeLaLigneEnSeance(echelle);
}
