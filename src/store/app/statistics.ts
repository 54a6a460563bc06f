import {
  bornesDeLaPeriode,
  type Periode,
  type PeriodeDeLaCartographie,
  type VueDeLaCartographie,
} from '../../statistics/rules/periods';
import { chargerLivre } from '../books/books';
import { COUVERTURE_PRINCIPALE } from '../books/queries';
import { base } from '../database/base';
import { combienDeLignes, horsEnvies } from '../database/rows';
import { continentDuPays, listeDesPays } from '../rules/countries';
import { semainesDuMois } from '../rules/dates';
import { decouperLangues } from '../rules/keys';
import type {
  CartographieDeLaVue,
  CitationDuLivre,
  EtatDeLecture,
  LectureDeLaVue,
  LivreBrut,
  LivreDeLaCartographie,
  LivreQuiALePlusLaisse,
  PrecisionDeFin,
  SeanceDeLaVue,
} from '../rules/records';
import { LIBELLES_DES_STATUTS, STATUTS_ORDRE } from '../rules/statuses';
import { uneFoisParTexte } from '../rules/texts';

/** Voices aren't traces of a day's reading. */
const TRACES_DATEES = "carnet.type IN ('citation', 'note', 'photo')";

export function nombreEnBase(sql: string, ...valeurs: unknown[]): number {
  return base.premiere<{ n: number | null }>(`SELECT ${sql} AS n`, ...valeurs)?.n ?? 0;
}

/** Wishes aren't counted. */
export function compterMesLivres(): number {
  return combienDeLignes(`livres WHERE ${horsEnvies()}`);
}

// ---------------------------------------------------------------------------
// Books as the pages group them
// ---------------------------------------------------------------------------

/**
 * All the rows of a query as one JSON text. Handing values over one by one costs the engine more than finding them:
 * for a whole library this is three to five times faster.
 */
function dUnBloc<Ligne extends unknown[]>(colonnes: string, requete: string, valeurs: readonly string[]): Ligne[] {
  const { lignes } = base.premiere<{ lignes: string }>(
    `SELECT json_group_array(json_array(${colonnes})) AS lignes FROM (${requete})`,
    valeurs,
  )!;
  return JSON.parse(lignes);
}

type LigneDUnNom = [livreId: string, id: string, nom: string, pays?: string | null];

type LigneDUnLivre = [
  id: string,
  titre: string,
  statut: LivreBrut['etatLecture'],
  annee: number | null,
  langues: string | null,
  genre: string | null,
  teinte: LivreBrut['teinte'],
  couverture: string | null,
];

/** Every book that isn't a wish, or those of them that are named, by identifier. */
export function livresDeLaCartographie(ids?: ReadonlySet<string>): LivreDeLaCartographie[] {
  const parmi = (colonne: string) => (ids ? `${colonne} IN (SELECT value FROM json_each(?))` : 'true');
  const valeurs = ids ? [JSON.stringify([...ids])] : [];
  const languesDe = uneFoisParTexte(decouperLangues);
  const paysDe = uneFoisParTexte(listeDesPays);

  const livres = dUnBloc<LigneDUnLivre>(
    'id, titre, etatLecture, anneePublication, langueOriginale, genre, teinte, couverture',
    `SELECT id, titre, etatLecture, anneePublication, langueOriginale, genre, teinte, ${COUVERTURE_PRINCIPALE}
     FROM livres WHERE ${horsEnvies()} AND ${parmi('livres.id')} ORDER BY id`,
    valeurs,
  ).map(
    ([id, titre, statut, annee, langues, genre, teinte, couverture]): LivreDeLaCartographie => ({
      id,
      titre,
      lu: statut === 'Lu',
      statut,
      annee: Number.isInteger(annee) ? annee : null,
      langues: languesDe(langues),
      genre: genre?.trim() || null,
      pays: [],
      auteurs: [],
      maisons: [],
      couverture: couverture ?? '',
      teinte,
    }),
  );
  const parId = new Map(livres.map((livre) => [livre.id, livre]));

  const personnes = dUnBloc<LigneDUnNom>(
    'livreId, id, nomAffichage, pays',
    `SELECT livre_auteur.livreId, auteurs.id, auteurs.nomAffichage, auteurs.pays
     FROM livre_auteur JOIN auteurs ON auteurs.id = livre_auteur.auteurId
     WHERE ${parmi('livre_auteur.livreId')} ORDER BY livre_auteur.livreId, livre_auteur.ordre`,
    valeurs,
  );
  for (const [livreId, id, nom, siens = null] of personnes) {
    const livre = parId.get(livreId);
    if (!livre) continue;
    livre.auteurs.push({ id, nom });
    for (const pays of paysDe(siens)) if (!livre.pays.includes(pays)) livre.pays.push(pays);
  }

  const maisons = dUnBloc<LigneDUnNom>(
    'livreId, id, nom',
    `SELECT DISTINCT editions.livreId, editeurs.id, editeurs.nom
     FROM editions JOIN editeurs ON editeurs.id = editions.editeurId WHERE ${parmi('editions.livreId')}`,
    valeurs,
  );
  for (const [livreId, id, nom] of maisons) parId.get(livreId)?.maisons.push({ id, nom });
  return livres;
}

export function paysDesLivres(livres: readonly LivreDeLaCartographie[]) {
  const pays = [...new Set(livres.flatMap((livre) => livre.pays))];
  return {
    pays: pays.length,
    continents: new Set(pays.map(continentDuPays).filter((continent) => continent !== null)).size,
    /** Books of which a country is known. */
    connus: livres.filter((livre) => livre.pays.length > 0).length,
  };
}

/** Instants of the database, the end excluded. */
interface Bornes {
  debut: string;
  fin: string;
}

/** The book with the most traces, and of those the one with the latest. A wish may be that book. */
export function leLivreQuiALePlusLaisse(bornes?: Bornes): LivreQuiALePlusLaisse | null {
  const creee = bornes ? 'carnet.dateCreation >= ? AND carnet.dateCreation < ?' : 'true';
  const valeurs = bornes ? [bornes.debut, bornes.fin] : [];
  const premier = base.premiere<{ livreId: string; traces: number }>(
    `SELECT livreId, count(*) AS traces FROM carnet WHERE ${TRACES_DATEES} AND ${creee}
     GROUP BY livreId ORDER BY traces DESC, max(dateCreation) DESC LIMIT 1`,
    valeurs,
  );
  const livre = premier && chargerLivre(premier.livreId);
  if (!livre) return null;
  const derniere = base.premiere<{ fin: string; precisionFin: PrecisionDeFin | null }>(
    'SELECT fin, precisionFin FROM lectures WHERE livreId = ? AND fin IS NOT NULL ORDER BY fin DESC LIMIT 1',
    livre.id,
  );
  const citation = base.premiere<CitationDuLivre>(
    `SELECT carnet.texte, carnet.repere, editions.support AS supportDeLaTrace
     FROM carnet LEFT JOIN editions ON editions.id = carnet.editionId
     WHERE carnet.livreId = ? AND carnet.type = 'citation' AND trim(carnet.texte) <> '' AND ${creee}
     ORDER BY carnet.dateCreation DESC, carnet.id DESC LIMIT 1`,
    [livre.id, ...valeurs],
  );
  return {
    // A book that was begun again has lost its own end date, but not its readings.
    livre: { ...livre, precisionFin: derniere?.precisionFin ?? null },
    traces: premier.traces,
    derniereLecture: derniere?.fin ?? null,
    citation,
  };
}

// ---------------------------------------------------------------------------
// One view: the whole library, or a period
// ---------------------------------------------------------------------------

export function cartographieDeLaVue({ vue, periode }: PeriodeDeLaCartographie): CartographieDeLaVue {
  const bornes = bornesDeLaPeriode(vue, periode);
  if (!periode || !bornes) return cartographieDeTout();
  return cartographieDUnePeriode(vue, periode, {
    debut: bornes.debut.toISOString(),
    fin: bornes.fin.toISOString(),
  });
}

const SEANCES_FINIES = 'SELECT debut, duree, pageDepart, pageFin FROM seances WHERE fin IS NOT NULL';

function secondesDe(seances: readonly SeanceDeLaVue[]): number {
  return seances.reduce((somme, { duree }) => somme + (duree ?? 0), 0);
}

function cartographieDeTout(): CartographieDeLaVue {
  const livres = livresDeLaCartographie();
  const combien = (statut: EtatDeLecture) => livres.filter((livre) => livre.statut === statut).length;
  const { pays, connus } = paysDesLivres(livres);
  const seances = base.toutes<SeanceDeLaVue>(`${SEANCES_FINIES} ORDER BY debut`);
  return {
    livres: livres.length,
    lus: combien('Lu'),
    statuts: STATUTS_ORDRE.filter((statut) => statut !== 'Lu').map((statut) => ({
      cle: statut,
      libelle: LIBELLES_DES_STATUTS[statut] ?? statut,
      combien: combien(statut),
    })),
    secondes: secondesDe(seances),
    traces: nombreEnBase(`(SELECT count(*) FROM carnet WHERE ${TRACES_DATEES})`),
    pays,
    paysConnus: connus > 0,
    livresDeLaVue: livres,
    seancesDeLaVue: seances,
    lecturesDeLaVue: base.toutes<LectureDeLaVue>(
      'SELECT livreId, fin, precisionFin FROM lectures WHERE fin IS NOT NULL ORDER BY fin',
    ),
    livreQuiALePlusLaisse: leLivreQuiALePlusLaisse(),
  };
}

/** A book read "en 2019" was read in no month of it, and one read "en mars" in no week. */
const PRECISIONS_TROP_LARGES: Readonly<Record<VueDeLaCartographie, readonly PrecisionDeFin[]>> = {
  tout: [],
  annee: [],
  mois: ['annee'],
  semaine: ['annee', 'mois'],
};

/**
 * A reading that came after another of its book. Two that are known by the same year or month bear the same
 * instant: one of them is the second.
 */
const EST_UNE_RELECTURE = `EXISTS (SELECT 1 FROM lectures autre WHERE autre.livreId = lectures.livreId
  AND (autre.fin IS NULL OR autre.fin < lectures.fin OR (autre.fin = lectures.fin AND autre.id < lectures.id)))`;

function cartographieDUnePeriode(
  vue: VueDeLaCartographie,
  periode: Periode,
  { debut, fin }: Bornes,
): CartographieDeLaVue {
  const lues = base.toutes<Required<LectureDeLaVue> & { relue: number }>(
    `SELECT id, livreId, fin, precisionFin, ${EST_UNE_RELECTURE} AS relue FROM lectures
     WHERE fin >= ? AND fin < ? AND coalesce(precisionFin, 'jour') NOT IN (SELECT value FROM json_each(?))
     ORDER BY fin`,
    debut,
    fin,
    JSON.stringify(PRECISIONS_TROP_LARGES[vue]),
  );
  const lectures = lues.map(({ relue, ...lecture }) => lecture);
  const termines = new Set(lectures.map(({ livreId }) => livreId));
  const livres = livresDeLaCartographie(termines);
  const { pays, continents, connus } = paysDesLivres(livres);
  const seances = base.toutes<SeanceDeLaVue>(
    `${SEANCES_FINIES} AND debut >= ? AND debut < ? ORDER BY debut`,
    debut,
    fin,
  );
  return {
    livres: compterMesLivres(),
    termines: termines.size,
    lecturesAchevees: lectures.length,
    relectures: lues.filter(({ relue }) => relue).length,
    seances: seances.length,
    secondes: secondesDe(seances),
    traces: nombreEnBase(
      `(SELECT count(*) FROM carnet WHERE ${TRACES_DATEES} AND dateCreation >= ? AND dateCreation < ?)`,
      debut,
      fin,
    ),
    pays,
    continents,
    paysConnus: connus > 0,
    moisLePlusLu: vue === 'annee' ? moisLePlusLu(lectures) : null,
    semaineLaPlusLue: vue === 'mois' ? semaineLaPlusLue(periode, seances) : null,
    jourLePlusLu: vue === 'semaine' ? jourLePlusLu(seances) : null,
    livresDeLaVue: livres,
    seancesDeLaVue: seances,
    lecturesDeLaVue: lectures,
    livreQuiALePlusLaisse: leLivreQuiALePlusLaisse({ debut, fin }),
  };
}

/** The latest of those that have the most; none has when all have nothing. */
function leDernierDesPremiers<T>(liste: readonly T[], combien: (element: T) => number): T | null {
  return liste.reduce<T | null>(
    (choisi, element) => (combien(element) > 0 && (!choisi || combien(element) >= combien(choisi)) ? element : choisi),
    null,
  );
}

function moisLePlusLu(lectures: readonly LectureDeLaVue[]): CartographieDeLaVue['moisLePlusLu'] {
  const parMois = Array.from({ length: 12 }, () => new Set<string>());
  for (const { livreId, fin, precisionFin } of lectures) {
    if (precisionFin !== 'annee') parMois[new Date(fin).getMonth()]?.add(livreId);
  }
  return leDernierDesPremiers(
    parMois.map((livres, mois) => ({ mois, livres: livres.size })),
    ({ livres }) => livres,
  );
}

function semaineLaPlusLue(
  { annee, mois }: Periode,
  seances: readonly SeanceDeLaVue[],
): CartographieDeLaVue['semaineLaPlusLue'] {
  const semaines = semainesDuMois(annee, mois ?? 0).map(({ du, au }) => {
    const siennes = seances.filter(({ debut }) => {
      const jour = new Date(debut).getDate();
      return jour >= du && jour <= au;
    });
    return { du, au, secondes: secondesDe(siennes) };
  });
  return leDernierDesPremiers(semaines, ({ secondes }) => secondes);
}

function jourLePlusLu(seances: readonly SeanceDeLaVue[]): CartographieDeLaVue['jourLePlusLu'] {
  const jours = Array.from({ length: 7 }, (_, jour) => ({
    jour,
    secondes: secondesDe(seances.filter(({ debut }) => (new Date(debut).getDay() + 6) % 7 === jour)),
  }));
  return leDernierDesPremiers(jours, ({ secondes }) => secondes);
}

// ---------------------------------------------------------------------------
// When the reader read or kept a trace
// ---------------------------------------------------------------------------

/** Null for a library in which nothing has happened yet. */
export function premiereActivite(): string | null {
  return (
    base.premiere<{ premiere: string | null }>(
      `SELECT min(instant) AS premiere FROM (
         SELECT min(debut) AS instant FROM seances WHERE fin IS NOT NULL
         UNION ALL SELECT min(fin) FROM lectures WHERE fin <> ''
         UNION ALL SELECT min(dateCreation) FROM carnet WHERE ${TRACES_DATEES})`,
    )?.premiere ?? null
  );
}

/** A reading that is known by its year or its month alone gives no more than that: "2019", "2019-03". */
export function instantsDeLaCartographie(): string[] {
  return base
    .toutes<{ instant: string }>(
      `SELECT debut AS instant FROM seances WHERE fin IS NOT NULL AND debut <> ''
       UNION ALL SELECT CASE precisionFin WHEN 'annee' THEN substr(fin, 1, 4) WHEN 'mois' THEN substr(fin, 1, 7) ELSE fin END
         FROM lectures WHERE fin <> ''
       UNION ALL SELECT dateCreation FROM carnet WHERE ${TRACES_DATEES} AND dateCreation <> ''`,
    )
    .map(({ instant }) => instant);
}
