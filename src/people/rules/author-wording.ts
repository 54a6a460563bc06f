import { listeDesPays } from '../../store/rules/countries';
import { annee, dateLisible } from '../../store/rules/dates';
import type { LivreEnBase, PersonneEnBase } from '../../store/rules/records';
import { LIBELLES_DES_STATUTS } from '../../store/rules/statuses';
import {
  dansLAdresse,
  deOuD,
  enumerer,
  finirLaPhrase,
  joindre,
  net,
  nomsDe,
  premiereEnMajuscule,
} from '../../store/rules/texts';
import { type Reliure, teinteDuLivre } from '../../store/rules/title-tint';

type Texte = string | null | undefined;

/** The word that agrees with a person; `sinon` when nothing tells their gender. */
function accorder(genre: Texte, feminin: string, masculin: string, sinon = masculin): string {
  if (genre === 'Féminin') return feminin;
  return genre === 'Masculin' ? masculin : sinon;
}

/** What the pages of persons, publishers and collections all say. */
export const MOTS_DES_FICHES = {
  bibliotheque: 'DANS MA BIBLIOTHÈQUE',
  informations: 'INFORMATIONS',
  sansLivre: 'Aucun de ses livres dans ta bibliothèque.',
  nomRefuse: 'Ce nom ne peut pas être enregistré tel quel.',
  garder: 'Garder',
} as const;

/** The binding on which a person's initials are drawn when they have no portrait. */
export function teinteDeLAuteur(nom: Texte): Reliure {
  return teinteDuLivre('', net(nom));
}

// ---------------------------------------------------------------------------
// Roles
// ---------------------------------------------------------------------------

export interface RoleDUnePersonne {
  /** The lowest comes first. */
  rang: number;
  /** "3 livres traduits" */
  participe?: string;
  masculin?: string;
  feminin?: string;
}

export const ROLES_DES_PERSONNES: ReadonlyMap<string, RoleDUnePersonne> = new Map([
  ['Auteur', { rang: 0 }],
  ['Éditeur scientifique', { rang: 1, participe: 'dirigé', masculin: 'direction', feminin: 'direction' }],
  ['Traducteur', { rang: 2, participe: 'traduit', masculin: 'traducteur', feminin: 'traductrice' }],
  ['Lecteur', { rang: 3, participe: 'narré', masculin: 'narrateur', feminin: 'narratrice' }],
  ['Illustrateur', { rang: 4, participe: 'illustré', masculin: 'illustrateur', feminin: 'illustratrice' }],
  ['Préfacier', { rang: 4, participe: 'préfacé', masculin: 'préfacier', feminin: 'préfacière' }],
  ['Postfacier', { rang: 4, participe: 'postfacé', masculin: 'postfacier', feminin: 'postfacière' }],
  ['Contributeur', { rang: 4, masculin: 'contributeur', feminin: 'contributrice' }],
]);

export function roleAccorde(role: Texte, genre?: Texte): string {
  const { masculin, feminin } = ROLES_DES_PERSONNES.get(role ?? '') ?? {};
  return masculin && feminin ? accorder(genre, feminin, masculin) : net(role).toLowerCase();
}

/** After a person's name on a book's page, where an author needs no word. */
export function roleDansLaFiche(role: Texte, genre?: Texte): string {
  return role === 'Auteur' ? '' : roleAccorde(role, genre);
}

export function titreDesPersonnes(combien: number): string {
  return combien > 1 ? 'LES AUTEURS' : 'L’AUTEUR';
}

/** "3 livres de cette autrice", "2 livres dirigés", "1 livre · photographe" */
export function compteDUnRole(role: string, combien: number, genre: Texte = ''): string {
  const s = combien > 1 ? 's' : '';
  const livres = `${combien} livre${s}`;
  if (role === 'Auteur') return `${livres} de ${accorder(genre, 'cette autrice', 'cet auteur')}`;
  const participe = ROLES_DES_PERSONNES.get(role)?.participe;
  return participe ? `${livres} ${participe}${s}` : `${livres} · ${roleAccorde(role, genre)}`;
}

// ---------------------------------------------------------------------------
// Occupations: "romancier ou romancière, poète"
// ---------------------------------------------------------------------------

export const METIERS_DE_L_EN_TETE = 3;

/** The first to be named of someone whose books one reads. */
export const METIERS_DE_L_ECRIT: readonly string[] = [
  'écrivain',
  'romancier',
  'poète',
  'essayiste',
  'dramaturge',
  'nouvelliste',
  'traducteur',
];

export const METIERS_AU_FEMININ: ReadonlyMap<string, string> = new Map([
  ['écrivaine', 'écrivain'],
  ['romancière', 'romancier'],
  ['poétesse', 'poète'],
  ['traductrice', 'traducteur'],
]);

/** Both forms of an occupation that is written in two; null when it has only one. */
function lesDeuxFormes(metier: string): { masculin: string; feminin: string } | null {
  const [, masculin, feminin, reste] = /^(\S+) ou (\S+)(.*)$/.exec(metier) ?? [];
  return masculin === undefined ? null : { masculin: masculin + reste, feminin: feminin! + reste };
}

export function metierAccorde(metier: Texte, genre: Texte = ''): string {
  const entier = net(metier);
  const formes = lesDeuxFormes(entier);
  return formes ? accorder(genre, formes.feminin, formes.masculin, entier) : entier;
}

/** Its place in `METIERS_DE_L_ECRIT`, -1 when it is none of them. */
export function rangDuMetierDeLEcrit(metier: Texte): number {
  const entier = net(metier);
  const cle = (lesDeuxFormes(entier)?.masculin ?? entier).toLowerCase();
  return METIERS_DE_L_ECRIT.indexOf(METIERS_AU_FEMININ.get(cle) ?? cle);
}

export function metiersDeLEnTete(metiers: Texte, genre: Texte = '', entre = ', '): string {
  const rangDe = (metier: string) => {
    const rang = rangDuMetierDeLEcrit(metier);
    return rang < 0 ? METIERS_DE_L_ECRIT.length : rang;
  };
  return nomsDe(net(metiers).split(','))
    .sort((a, b) => rangDe(a) - rangDe(b))
    .slice(0, METIERS_DE_L_EN_TETE)
    .map((metier) => metierAccorde(metier, genre))
    .join(entre);
}

// ---------------------------------------------------------------------------
// The header of the page
// ---------------------------------------------------------------------------

/** As the reader may write it: "384 av. J.-C.", "43 avant notre ère". */
const ANNEE_ET_SON_ERE = /^\d{1,4}\s+av(?:\.|ant)\s*(?:J\.?[\s-]*C\b\.?|(?:notre|n\.)\s*(?:ère|è\.))/iu;

/** The year that a date begins with; empty for one that the reader wrote in words. */
function anneeEnTete(date: Texte): string {
  const [avecSonEre] = ANNEE_ET_SON_ERE.exec(net(date)) ?? [];
  if (avecSonEre !== undefined) return avecSonEre;
  const [chiffres] = /^-?\d{3,4}(?![\p{L}\d/])|^\d{1,2}$/u.exec(net(date)) ?? [];
  return chiffres === undefined ? '' : annee(chiffres);
}

/** "1900 – 1980", "Née en 1950", "Mort vers 1390" */
export function ligneDeVie({ naissance, deces, genre }: { naissance?: Texte; deces?: Texte; genre?: Texte }): string {
  const [ne, mort] = [naissance, deces].map((date) => anneeEnTete(date) || net(date));
  if (ne && mort) return `${ne} – ${mort}`;
  const seule = ne || mort || '';
  const verbe = ne ? accorder(genre, 'Née', 'Né', '') : accorder(genre, 'Morte', 'Mort', '');
  if (seule === '' || verbe === '') return seule;
  return anneeEnTete(ne ? naissance : deces) ? `${verbe} en ${seule}` : `${verbe} ${seule}`;
}

/** The other names, then life and countries, then occupations; a line may be empty. */
export function lignesDeLEnTeteDeLAuteur(
  personne: Pick<
    PersonneEnBase,
    | 'nomAffichage'
    | 'nomOrigine'
    | 'translitteration'
    | 'dateNaissance'
    | 'dateDeces'
    | 'genrePersonne'
    | 'pays'
    | 'metiers'
  >,
): [noms: string[], vie: string[], metiers: string[]] {
  const { nomOrigine, translitteration, genrePersonne } = personne;
  const vie = ligneDeVie({ naissance: personne.dateNaissance, deces: personne.dateDeces, genre: genrePersonne });
  return [
    nomsDe([nomOrigine, translitteration]).filter((nom) => nom !== net(personne.nomAffichage)),
    nomsDe([vie, ...listeDesPays(personne.pays)]),
    nomsDe([metiersDeLEnTete(personne.metiers, genrePersonne)]),
  ];
}

/** One sentence that says who this is. */
export function phraseDePresentation({
  descriptionCourte,
  metiers,
}: Partial<Pick<PersonneEnBase, 'descriptionCourte' | 'metiers'>>): string {
  return finirLaPhrase(premiereEnMajuscule(net(descriptionCourte) || net(metiers)));
}

// ---------------------------------------------------------------------------
// A book of the person's
// ---------------------------------------------------------------------------

type LivreDUnePersonne = Pick<LivreEnBase, 'genre' | 'anneePublication'> & { role?: Texte };

export function anneeEntiere(nombre: number | null | undefined): string {
  return Number.isInteger(nombre) ? String(nombre) : '';
}

export function detailDUnLivreDeLAuteur(livre: LivreDUnePersonne, genre?: Texte): string {
  const role = roleDansLaFiche(livre.role, genre);
  return joindre([livre.genre, anneeEntiere(livre.anneePublication), role]);
}

export function libelleParleDUnLivreDeLAuteur(
  livre: LivreDUnePersonne & Pick<LivreEnBase, 'titre' | 'etatLecture'>,
): string {
  const statut = LIBELLES_DES_STATUTS[livre.etatLecture ?? ''];
  return nomsDe([livre.titre, net(livre.genre).toLowerCase(), anneeEntiere(livre.anneePublication), statut]).join(', ');
}

// ---------------------------------------------------------------------------
// Where a biography comes from
// ---------------------------------------------------------------------------

export const MOTS_DE_LA_BIOGRAPHIE = {
  libelle: 'Biographie',
  invitation: 'Quelques lignes sur sa vie et son œuvre.',
} as const;

/** While a biography is being typed. Without a copy from Wikipedia, only a change makes it the reader's. */
export function origineDuTexte(
  texte: Texte,
  copieDeWikipedia: Texte,
  texteGarde: Texte,
  origineGardee: Texte,
): string | null {
  const copie = net(copieDeWikipedia);
  if (net(texte) === '') return null;
  if (copie !== '') return net(texte) === copie ? 'wikipedia' : 'modifiee';
  return net(texte) === net(texteGarde) ? origineGardee || null : 'ecrite';
}

export interface SourceDUnTexte {
  texte: string;
  /** The page to open; empty when there is none. */
  adresse: string;
  parle: string;
}

export function sourceDeLaBiographie(origine: Texte, article: Texte, consulteLe: Texte): SourceDUnTexte | null {
  if (origine === 'ecrite') return { texte: 'Texte écrit par toi', adresse: '', parle: 'Biographie écrite par toi' };
  if (origine === 'modifiee') {
    return { texte: 'Texte modifié par toi', adresse: '', parle: 'Biographie modifiée par toi' };
  }
  const titre = net(article);
  if (origine !== 'wikipedia' || titre === '') return null;
  const jour = dateLisible(consulteLe);
  return {
    texte: joindre(['Wikipédia', jour]),
    adresse: `https://fr.wikipedia.org/wiki/${dansLAdresse(titre.replaceAll(' ', '_'))}`,
    parle: `Biographie d’après Wikipédia${jour && `, lue le ${jour}`}. Ouvre l’article`,
  };
}

// ---------------------------------------------------------------------------
// Portraits
// ---------------------------------------------------------------------------

export function ligneDuCreditDuPortrait({ auteur, licence }: { auteur?: Texte; licence?: Texte }): string {
  const credit = joindre([auteur, licence]);
  return `Photo : ${credit && `${credit}, `}Wikimedia Commons`;
}

export function parleDuPortrait(nom: Texte): string {
  return `Portrait ${deOuD(net(nom))}`;
}

// ---------------------------------------------------------------------------
// Deleting a person's record
// ---------------------------------------------------------------------------

/** Why the record stays; empty when it can go. */
export function raisonDeGarderLAuteur(livres: number, envies = 0): string {
  if (livres === 1) return 'Lié à 1 livre. Supprime ce livre d’abord.';
  if (livres > 1) return `Lié à ${livres} livres. Supprime ces livres d’abord.`;
  if (envies === 1) return 'Lié à 1 envie. Retire-la de Mes envies d’abord.';
  return envies > 1 ? `Lié à ${envies} envies. Retire-les de Mes envies d’abord.` : '';
}

/** The record goes alone, with its text, or with its picture: only the picture is masculine. */
export function fichesSupprimees(texte: string, image: string): string {
  if (image) return 'seront supprimés.';
  return texte ? 'seront supprimées.' : 'sera supprimée.';
}

export function phraseDeLaSuppressionDeLAuteur(nom: Texte, genre: Texte, biographie: Texte, photo: Texte): string {
  const partent = enumerer([
    `La fiche ${deOuD(net(nom))}`,
    ...(net(biographie) ? ['sa biographie'] : []),
    ...(net(photo) ? ['son portrait'] : []),
  ]);
  const lien = accorder(genre, 'Elle n’est liée', 'Il n’est lié');
  return `${partent} ${fichesSupprimees(net(biographie), net(photo))} ${lien} à aucun de tes livres.`;
}

export const FICHES_NOMMEES = 3;

/** The records that would go with a book: "Anne Roux · Les Ormes et 2 autres" */
export function nomsDesFiches({
  auteurs = [],
  maisons = [],
}: {
  auteurs?: readonly { nom: Texte }[];
  maisons?: readonly { nom: Texte }[];
}): string {
  const noms = nomsDe([...auteurs, ...maisons].map(({ nom }) => nom));
  const nommees = noms.slice(0, FICHES_NOMMEES).join(' · ');
  const reste = noms.length - FICHES_NOMMEES;
  if (reste < 1) return nommees;
  return `${nommees} et ${reste === 1 ? 'une autre' : `${reste} autres`}`;
}
