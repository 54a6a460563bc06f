import { refaireLaRechercheDe } from '../books/card';
import { base } from '../database/base';
import { changerLaLigne, echecDEcriture, insererLaLigne } from '../database/row-writing';
import type { MaisonBrute, Resultat } from '../rules/records';
import { net } from '../rules/texts';
import {
  CHAMPS_DE_LA_MAISON,
  type ChampsDeLaMaison,
  type CollectionRenommee,
  champsDeLaMaison,
  chargerLivresDeLaMaison,
  type EditionPubliee,
  editionsQuiNomment,
  maisonBrute,
  nouveauxNoms,
} from './publishers';

/** All that a join changes, as it was before. */
export interface SouvenirDeReunion {
  quittee: MaisonBrute;
  gardee: MaisonBrute;
  /** Those that moved, with their former collection. */
  editions: EditionPubliee[];
}

export interface MaisonsReunies {
  idGardee: string;
  nomGarde: string;
  souvenir: SouvenirDeReunion;
  /** Logos that no publisher shows any more, for the caller to delete once the join can't be undone. */
  photos: string[];
}

/** A join may carry over all that the reader can tell of a publisher, but its name. */
const FAITS_DE_LA_MAISON = CHAMPS_DE_LA_MAISON;

/**
 * What the kept publisher takes over: what it lacks, and what the reader has just changed on the page of
 * the one that goes.
 */
function champsRepris(quittee: MaisonBrute, gardee: MaisonBrute, choix: ChampsDeLaMaison): ChampsDeLaMaison {
  const champs: ChampsDeLaMaison = {};
  for (const champ of FAITS_DE_LA_MAISON) {
    const valeur = choix[champ] === undefined ? quittee[champ] : choix[champ];
    const vientDeChanger = net(valeur) !== net(quittee[champ]);
    if (net(valeur) !== '' && (vientDeChanger || net(gardee[champ]) === '')) Object.assign(champs, { [champ]: valeur });
  }
  return champs;
}

/** Nothing may name the publisher that goes by the time its row does. */
function quitterPour(
  gardee: MaisonBrute,
  quittee: MaisonBrute,
  editions: readonly EditionPubliee[],
  collections: ReadonlyMap<string, string> = new Map(),
): void {
  for (const { id, collection } of editions) {
    changerLaLigne('editions', id, {
      editeurId: gardee.id,
      collection: collections.get(collection ?? '') ?? collection,
    });
  }
  base.lancer('DELETE FROM editeurs WHERE id = ?', quittee.id);
  refaireLaRechercheDe(editions.map(({ livreId }) => livreId));
}

/** Two publishers turn out to be one. `choix` is the form of the one that goes, as the reader left it. */
export function reunirMaisons(
  quitteeId: string,
  gardeeId: string,
  choix: ChampsDeLaMaison & { collections?: readonly CollectionRenommee[] } = {},
): Resultat<MaisonsReunies> {
  const quittee = maisonBrute(quitteeId);
  const gardee = maisonBrute(gardeeId);
  if (!quittee || !gardee) return { ok: false, raison: 'introuvable' };
  if (quittee.id === gardee.id) return { ok: false, raison: 'memes-maisons' };

  const editions = editionsQuiNomment(quittee.id);
  const donnes = champsDeLaMaison(choix);
  const repris = champsRepris(quittee, gardee, donnes);
  try {
    base.transaction(() => {
      changerLaLigne('editeurs', gardee.id, repris);
      quitterPour(gardee, quittee, editions, nouveauxNoms(choix.collections));
    });
  } catch (erreur) {
    return echecDEcriture(erreur);
  }
  const logo = net(repris.logo ?? gardee.logo);
  const logos = new Set([quittee.logo, donnes.logo, gardee.logo].map(net));
  return {
    ok: true,
    idGardee: gardee.id,
    nomGarde: gardee.nom,
    souvenir: { quittee, gardee, editions },
    photos: [...logos].filter((adresse) => adresse !== '' && adresse !== logo),
  };
}

export function defaireLaReunion(souvenir: SouvenirDeReunion | null | undefined): Resultat {
  if (!souvenir?.quittee || !souvenir.gardee) return { ok: false, raison: 'sans-souvenir' };
  const { quittee, gardee, editions } = souvenir;
  // A kept publisher that was renamed meanwhile takes its former name back, in all its books.
  const renommee = maisonBrute(gardee.id)?.nom !== gardee.nom;
  const relues = renommee ? [...editions, ...editionsQuiNomment(gardee.id)] : editions;
  try {
    base.transaction(() => {
      changerLaLigne('editeurs', gardee.id, gardee);
      insererLaLigne('editeurs', quittee);
      for (const { id, collection } of editions) {
        changerLaLigne('editions', id, { editeurId: quittee.id, collection });
      }
      refaireLaRechercheDe(relues.map(({ livreId }) => livreId));
    });
    return { ok: true };
  } catch (erreur) {
    return echecDEcriture(erreur);
  }
}

/**
 * The plain join: the editions move, and nothing else is carried over. It can't be undone.
 * @public
 */
export function fusionnerMaisons(
  quitteeId: string,
  gardeeId: string,
): Resultat<{ livresDeplaces: number; nomSupprime: string; nomGarde: string }> {
  const ids = [net(quitteeId), net(gardeeId)] as const;
  if (ids.includes('') || ids[0] === ids[1]) return { ok: false, raison: 'memes-maisons' };
  const [quittee, gardee] = [maisonBrute(ids[0]), maisonBrute(ids[1])];
  if (!quittee || !gardee) return { ok: false, raison: 'introuvable' };
  const livresDeplaces = chargerLivresDeLaMaison(quittee.id).length;
  try {
    base.transaction(() => quitterPour(gardee, quittee, editionsQuiNomment(quittee.id)));
  } catch (erreur) {
    return echecDEcriture(erreur);
  }
  return { ok: true, livresDeplaces, nomSupprime: quittee.nom, nomGarde: gardee.nom };
}
