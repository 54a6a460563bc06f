import { MESSAGE_ENVIE_GARDEE } from '../../adding/rules/entry-wording';
import { LIBELLES_DES_ONGLETS, RETOUR_DES_ENVIES } from '../../design/rules/page-labels';
import { PAR_AJOUT } from '../../library/rules/library-filter';
import { fermerLAjout } from './add-flows';
import { unTexteEstEnCours } from './card-stack';
import {
  allerA,
  avecLeMessage,
  type EtatDuRouteur,
  filtrerMesLivres,
  ouvrirLesEnvies,
  ouvrirUneFiche,
  rafraichir,
} from './router-state';

/** The page of a book that was added, or found while adding. */
export function ouvrirLeLivreTrouve(etat: EtatDuRouteur, id: string): EtatDuRouteur {
  const retour = etat.ajoutDepuisLesEnvies ? RETOUR_DES_ENVIES : LIBELLES_DES_ONGLETS.bibliotheque;
  return ouvrirUneFiche(fermerLAjout(etat), { type: 'livre', id, retour });
}

/** In the notebook a new trace waits for the book, on a shelf the choice of its books. Elsewhere its page opens. */
export function accueillirLeLivreAjoute(etat: EtatDuRouteur, id: string): EtatDuRouteur {
  const dessous = fermerLAjout(etat);
  if (etat.ajoutDepuisLeCarnet) return rafraichir({ ...allerA(dessous, 'carnet'), traceAEcrire: id });
  if (etat.ajoutDepuisLeChoix) return rafraichir({ ...dessous, ajoutDepuisLeChoix: false });
  return rafraichir(ouvrirLeLivreTrouve({ ...dessous, ajoutDepuisLeVide: false }, id));
}

export function accueillirLEnvie(etat: EtatDuRouteur, id: string): EtatDuRouteur {
  const dessous = fermerLAjout(etat);
  // The choice of a shelf's books shows the wish at once.
  if (etat.ajoutDepuisLeChoix) return rafraichir({ ...dessous, ajoutDepuisLeChoix: false });
  return rafraichir(avecLeMessage(listeQuiMontre(dessous, id), MESSAGE_ENVIE_GARDEE));
}

function listeQuiMontre(etat: EtatDuRouteur, versLEnvie: string): EtatDuRouteur {
  if (etat.ajoutDepuisLeVide) {
    return ouvrirLesEnvies(allerA(etat, 'bibliotheque'), { versLEnvie, depuisLivres: true });
  }
  // Opening the list closes the pages that lie over it.
  const versLaListe = etat.ajoutDepuisLesEnvies && !unTexteEstEnCours(etat.pileDesFiches);
  return versLaListe ? ouvrirLesEnvies(etat, { versLEnvie }) : { ...etat, ajoutDepuisLeCarnet: false };
}

export interface Totaux {
  livres?: number;
  editions?: number;
  envies?: number;
}

/** After a review, which has closed itself: the new books come first in the library. */
export function accueillirLeBilan(etat: EtatDuRouteur, totaux: Totaux, message: string): EtatDuRouteur {
  const { livres = 0, editions = 0, envies = 0 } = totaux;
  const arrive = avecLeMessage({ ...etat, ajoutDepuisLeVide: false }, message);
  if (livres + editions > 0) return rafraichir(filtrerMesLivres(arrive, PAR_AJOUT));
  return envies > 0 ? rafraichir(arrive) : arrive;
}
