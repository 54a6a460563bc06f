import { groupeChezMoi } from '../../library/rules/where-copies-are';
import { type LieuNote, lireLeLieu, nomDuLieu } from '../../places/rules/places';
import { comparerEnFrancais } from '../../store/rules/collation';
import type { EnvieEnBase, EtatDeLecture } from '../../store/rules/records';
import { chercherDansLaListe, motsDeLaRecherche, nomAComparer, rangDeLaRecherche } from '../../store/rules/search';
import { net, quantite } from '../../store/rules/texts';
import { extraitDeLaDescription } from './shelf-search';

// ---------------------------------------------------------------------------
// Searching the wishes
// ---------------------------------------------------------------------------

type EnvieCherchee = Pick<EnvieEnBase, 'id' | 'titre' | 'auteurs' | 'lieu' | 'mot'>;

export interface EnviesTrouvees<E = EnvieEnBase> {
  trouvees: readonly E[];
  /** Some of them have nothing but their place to do with the search. */
  parLeLieu: boolean;
  /** What to show of the word of those that only their word brought, by id. */
  parLeMot: Readonly<Record<string, string>>;
}

const RIEN: EnviesTrouvees<never> = { trouvees: [], parLeLieu: false, parLeMot: {} };

export function motTrouveDeLEnvie(mot: string | null | undefined, recherche: unknown): string {
  return `«\u00A0${extraitDeLaDescription(net(mot), recherche)}\u00A0»`;
}

export function chercherDansMesEnvies<E extends EnvieCherchee>(
  envies: readonly E[],
  recherche: unknown,
): EnviesTrouvees<E> {
  const mots = motsDeLaRecherche(recherche);
  if (mots.length === 0) return { ...RIEN, trouvees: envies };
  const principaux = ({ titre, auteurs }: E) => [titre, ...auteurs];
  const trouvees = chercherDansLaListe(envies, recherche, (envie) => [
    principaux(envie),
    [nomDuLieu(envie.lieu), envie.mot],
  ]);
  const sansLeMot = new Map(
    trouvees.map((envie) => [envie, rangDeLaRecherche(mots, principaux(envie), [nomDuLieu(envie.lieu)])]),
  );
  return {
    trouvees,
    parLeLieu: trouvees.some((envie) => sansLeMot.get(envie) === 1),
    parLeMot: Object.fromEntries(
      trouvees
        .filter((envie) => sansLeMot.get(envie) === null)
        .map(({ id, mot }) => [id, motTrouveDeLEnvie(mot, recherche)]),
    ),
  };
}

// ---------------------------------------------------------------------------
// Wishes among the books
// ---------------------------------------------------------------------------

/** How My books is narrowed. */
export interface FiltresDeMesLivres {
  statut?: EtatDeLecture | null;
  famille?: string | null;
  decennie?: number | string | null;
  plusChezMoi?: boolean;
  /** A filter brought from the statistics. */
  filtreVenu?: boolean;
  chezMoi?: string;
}

/** A wish has no status and no place of its own: it has nothing to do in a list that is narrowed by them. */
export function uneParteDeSesLivres({
  statut = null,
  famille = null,
  decennie = null,
  plusChezMoi = false,
  filtreVenu = false,
  chezMoi = 'tous',
}: FiltresDeMesLivres = {}): boolean {
  const choisis = [statut, famille, decennie].some((choix) => choix !== null);
  return choisis || plusChezMoi || filtreVenu || groupeChezMoi(chezMoi).cle !== 'tous';
}

export function laPorteDesEnviesSeMontre({
  combienDEnvies,
  chercheOuverte,
  ...filtres
}: { combienDEnvies: number; chercheOuverte: boolean } & FiltresDeMesLivres): boolean {
  return combienDEnvies > 0 && !chercheOuverte && !uneParteDeSesLivres(filtres);
}

export function compteDuBoutonDesEnvies(combien: number): string {
  return quantite(combien, 'livre');
}

export function parleDuBoutonDesEnvies(combien: number): string {
  return combien > 0 ? `Tes envies, ${compteDuBoutonDesEnvies(combien)}` : 'Garder une envie';
}

/** On the page of a reader who has wishes, and no book yet. */
export function lienDesEnviesDuVide(combien: number): string | null {
  return Number.isInteger(combien) && combien > 0 ? `Tu as ${quantite(combien, 'envie')}` : null;
}

/** How many of the wishes found show under the books. */
export const ENVIES_DU_GROUPE = 3;

export const TITRE_DU_GROUPE_DES_ENVIES = 'Dans tes envies';

export function enviesDeLaRechercheDeLivres<E extends EnvieCherchee>(
  envies: readonly E[],
  { recherche, chercheOuverte, ...filtres }: { recherche: string; chercheOuverte: boolean } & FiltresDeMesLivres,
): Omit<EnviesTrouvees<E>, 'parLeLieu'> {
  const cherche = chercheOuverte && recherche.trim() !== '' && !uneParteDeSesLivres(filtres);
  return cherche ? chercherDansMesEnvies(envies, recherche) : RIEN;
}

/** What a screen reader hears when the result changes. */
export function annonceDeLaRecherche(phrase: string, livres: number, envies: number): string {
  if (envies === 0) return phrase;
  return livres === 0
    ? `Aucun livre, ${quantite(envies, 'envie')}`
    : `${quantite(livres, 'livre')}, et ${quantite(envies, 'envie')}`;
}

export function voirLesEnviesQuiRepondent(combien: number): string {
  return `Voir les ${combien} dans tes envies`;
}

export function parleDuLienDesEnvies(combien: number): string {
  return `Voir les ${combien} envies qui répondent`;
}

// ---------------------------------------------------------------------------
// The list of wishes
// ---------------------------------------------------------------------------

/** `libelle` names the choice, `bilan` ends the line that sums up the list. */
export const AFFICHAGES_DES_ENVIES = {
  ordre: { cle: 'ordre', libelle: 'Dans mon ordre', bilan: 'dans mon ordre' },
  librairie: { cle: 'librairie', libelle: 'Par librairie', bilan: 'par librairie' },
  auteur: { cle: 'auteur', libelle: 'Par auteur', bilan: 'par auteur' },
} as const;

export interface GroupeDEnvies<E> {
  cle: string;
  /** Empty when the list isn't cut into groups. */
  titre: string;
  /** The kind of a place; null for any other group. */
  type: LieuNote['type'] | null;
  /** What the groups are sorted by. */
  tri: string;
  envies: E[];
}

type EnvieRangee = Pick<EnvieEnBase, 'auteurs' | 'premierAuteurId' | 'triAuteur' | 'lieu'>;

type Groupe = Omit<GroupeDEnvies<never>, 'envies'>;

function groupeDeLAuteur({ auteurs, premierAuteurId, triAuteur }: EnvieRangee): Groupe | null {
  const nom = net(auteurs[0]);
  const plie = nomAComparer(nom) || nom.toLowerCase();
  return nom === '' ? null : { cle: premierAuteurId || plie, titre: nom, type: null, tri: triAuteur || plie };
}

/** A bookshop keeps its identity under any name; the reader's own words are compared as they sound. */
function groupeDuLieu({ lieu }: EnvieRangee): Groupe | null {
  const lu = lireLeLieu(lieu);
  if (!lu) return null;
  const plie = nomAComparer(lu.nom) || lu.nom.toLowerCase();
  const cle = lu.type === 'librairie' && lu.sourceId ? `${lu.source}:${lu.sourceId}` : `${lu.type}:${plie}`;
  const tri = plie.replace(/^(?:le|la|les|l|une?|des|du|de|aux?|the) /, '').trim();
  return { cle, titre: lu.nom, type: lu.type, tri };
}

/** The groups by their sort key, the wishes that belong to none last. */
function grouper<E extends EnvieRangee>(
  envies: readonly E[],
  groupeDe: (envie: E) => Groupe | null,
  sansGroupe: Pick<Groupe, 'cle' | 'titre'>,
): GroupeDEnvies<E>[] {
  const groupes = new Map<string, GroupeDEnvies<E>>();
  const reste: E[] = [];
  for (const envie of envies) {
    const groupe = groupeDe(envie);
    if (!groupe) reste.push(envie);
    else if (groupes.has(groupe.cle)) groupes.get(groupe.cle)!.envies.push(envie);
    else groupes.set(groupe.cle, { ...groupe, envies: [envie] });
  }
  const ranges = [...groupes.values()].sort((a, b) => comparerEnFrancais(a.tri, b.tri));
  return reste.length > 0 ? [...ranges, { ...sansGroupe, type: null, tri: '', envies: reste }] : ranges;
}

const SANS_LIEU = { cle: 'sans-lieu', titre: 'Sans lieu' } as const;

export function grouperMesEnvies<E extends EnvieRangee>(
  envies: readonly E[],
  affichage: string = 'ordre',
): GroupeDEnvies<E>[] {
  if (affichage === 'librairie') return grouper(envies, groupeDuLieu, SANS_LIEU);
  if (affichage === 'auteur') {
    return grouper(envies, groupeDeLAuteur, { cle: 'sans-auteur', titre: 'Auteur à préciser' });
  }
  return [{ cle: 'tout', titre: '', type: null, tri: '', envies: [...envies] }];
}

export const AUCUN_LIEU_NOTE = 'Aucun lieu noté';

/** What the reader would find by bookshop: "La Page, Le Silo, puis sans lieu" */
export function sousTexteParLibrairie(envies: readonly EnvieRangee[] = []): string {
  const groupes = grouperMesEnvies(envies, 'librairie');
  const lieux = groupes.filter(({ cle }) => cle !== SANS_LIEU.cle);
  if (lieux.length === 0) return AUCUN_LIEU_NOTE;
  const premiers = lieux.slice(0, 2).map(({ titre }) => titre);
  return [...premiers, ...(lieux.length < groupes.length ? ['puis sans lieu'] : [])].join(', ');
}

/** "12 livres · par auteur" */
export function bilanDesEnvies(
  combien: number,
  affichage: string = 'ordre',
  { enRecherche = false }: { enRecherche?: boolean } = {},
): string {
  if (enRecherche) return quantite(combien, 'livre');
  const vue = Object.values(AFFICHAGES_DES_ENVIES).find(({ cle }) => cle === affichage);
  return `${quantite(combien, 'livre')} · ${(vue ?? AFFICHAGES_DES_ENVIES.ordre).bilan}`;
}
