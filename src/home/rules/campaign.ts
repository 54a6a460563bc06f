import { normaliserIsbn } from '../../adding/rules/isbn';
import { lireLeLieu } from '../../places/rules/places';
import { jourLocal, MOIS_ABREGES, NOMS_DES_MOIS, numeroDuJour } from '../../store/rules/dates';
import { deOuD, enPhrases, joindre, nombreEnLettres, premiereEnMajuscule, quantite } from '../../store/rules/texts';
import { type LivreOffert, MOBILISATION } from './campaign-data';

export const MOTS_DE_LA_MOBILISATION = {
  titre: 'Période de mobilisation',
  titreDeLaPage: 'Livres offerts',
  titreSurDeuxLignes: 'Période de\nmobilisation',
  fermer: 'Réduire',
  paragraphes: [
    'Pendant la mobilisation, des maisons d’édition indépendantes offrent des livres à lire en ligne. Merci à elles.',
    'On te conseille de les lire. Si un livre te plaît, garde-le en envie : tu pourras l’acheter chez un libraire.',
  ],
  lireEnLigne: 'Lire en ligne',
  garder: 'Garder',
  dansMesEnvies: 'Dans mes envies',
  texteDeLEnvie: 'Pour y revenir, ou l’acheter chez un libraire.',
  jeLeLis: 'Je le lis',
  texteDeJeLeLis: 'Il entre dans Mes livres, En cours, en Numérique.',
  annuler: 'Annuler',
  pasDeConnexion: 'Pas de connexion.',
  dansTesLivres: 'Dans tes livres',
  dansTesEnvies: 'Dans tes envies',
  commencer: 'Commencer maintenant',
  plusTard: 'Plus tard',
  apresLeTitre: ' est dans tes livres.',
  sousTitreApresJeLeLis: 'En cours, en Numérique.',
  seanceOuverteSur: 'Une séance est ouverte sur ',
  termineLaDabord: '. Termine-la d’abord.',
  terminerLaSeance: 'Terminer la séance',
  seanceDejaOuverte: 'Une séance est déjà en cours : arrête-la d’abord.',
} as const;

const { titre: TITRE, lireEnLigne, dansTesLivres, dansTesEnvies } = MOTS_DE_LA_MOBILISATION;

// ---------------------------------------------------------------------------
// Until when
// ---------------------------------------------------------------------------

/** Until midnight on its last day, wherever the reader is. */
export function laMobilisationDure(maintenant = new Date()): boolean {
  return jourLocal(maintenant) <= MOBILISATION.fin;
}

export function sonarelDure(maintenant = new Date()): boolean {
  return jourLocal(maintenant) <= MOBILISATION.sonarel.fin;
}

export function jourDeFin(fin: string = MOBILISATION.fin, noms = NOMS_DES_MOIS) {
  const [annee = 0, mois = 1, jour = 1] = fin.split('-').map(Number);
  return { jour: numeroDuJour(jour), mois: noms[mois - 1]!, annee };
}

/** "jusqu’au 31 décembre" */
function jusquAu(fin?: string, noms?: readonly string[]): string {
  const { jour, mois } = jourDeFin(fin, noms);
  return `jusqu’au ${jour} ${mois}`;
}

/** @public */
export function finDeLaMobilisationEnToutesLettres(): string {
  const { jour, mois, annee } = jourDeFin();
  return `${jour} ${mois} ${annee}`;
}

export const bandeDeLaMobilisation = () => premiereEnMajuscule(jusquAu());

export const dateDeLaPorteDeMobilisation = () => jusquAu(MOBILISATION.fin, MOIS_ABREGES);

export function piedDeLaMobilisation(): string {
  const { nom, fin } = MOBILISATION.sonarel;
  return jusquAu(fin) === jusquAu()
    ? `Les livres et ${nom} : ${jusquAu()}.`
    : `Les livres : ${jusquAu()}. ${nom} : ${jusquAu(fin)}.`;
}

// ---------------------------------------------------------------------------
// On the home page
// ---------------------------------------------------------------------------

export function formeDeLEncartDeMobilisation({
  maintenant = new Date(),
  reduit = false,
} = {}): 'affiche' | 'bandeau' | null {
  if (!laMobilisationDure(maintenant)) return null;
  return reduit ? 'bandeau' : 'affiche';
}

export function combienDeLivresOfferts(maintenant = new Date()): number {
  return laMobilisationDure(maintenant) ? MOBILISATION.livres.length : 0;
}

const desLivres = (combien: number) => `${nombreEnLettres(combien)} ${combien === 1 ? 'livre' : 'livres'}`;

const lOffre = (combien: number) => `Des maisons d’édition indépendantes offrent ${desLivres(combien)} à lire en ligne`;

export const phraseDeLEncartDeMobilisation = (combien: number) => `${lOffre(combien)}.`;

export function sousTitreDeLaPorteDeMobilisation(combien: number): string {
  return `${premiereEnMajuscule(desLivres(combien))} ${combien === 1 ? 'offert' : 'offerts'}, à lire en ligne`;
}

const parleDeLOffre = (offre: string) => `${TITRE}. ${offre}, ${jusquAu()}. Ouvre la page`;

export const parleDeLEncartDeMobilisation = (combien: number) => parleDeLOffre(lOffre(combien));

export const parleDeLaPorteDeMobilisation = (combien: number) =>
  parleDeLOffre(sousTitreDeLaPorteDeMobilisation(combien));

// ---------------------------------------------------------------------------
// On its own page
// ---------------------------------------------------------------------------

export function maisonsDeLaMobilisation(
  maintenant = new Date(),
): { maison: string; titre: string; livres: LivreOffert[] }[] {
  const offerts = laMobilisationDure(maintenant) ? MOBILISATION.livres : [];
  return [...new Set(offerts.map(({ maison }) => maison))].map((maison) => {
    const livres = offerts.filter((livre) => livre.maison === maison);
    return { maison, livres, titre: joindre([maison, quantite(livres.length, 'livre')]) };
  });
}

export interface GestesDeLaCarte {
  garder: boolean;
  /** Where the reader has it already. */
  mention: string | null;
}

export function gestesDeLaCarteDeMobilisation({ dansMesLivres = false, dansMesEnvies = false } = {}): GestesDeLaCarte {
  if (dansMesLivres) return { garder: false, mention: dansTesLivres };
  return dansMesEnvies ? { garder: false, mention: dansTesEnvies } : { garder: true, mention: null };
}

export function parleDeLaCarteDeMobilisation(
  { titre, auteur, maison }: LivreOffert,
  { mention }: GestesDeLaCarte,
): string {
  return enPhrases([`${titre}, ${deOuD(auteur)}`, maison, mention]);
}

export const parleDeLireEnLigne = ({ titre }: LivreOffert) => `${lireEnLigne}, ${titre}. Ouvre le site de l’éditeur`;

export function seanceSurUnAutreLivre(seance: { livreId: string } | null, livreId: string): boolean {
  return seance !== null && seance.livreId !== livreId;
}

// ---------------------------------------------------------------------------
// On a book or a wish that the reader has
// ---------------------------------------------------------------------------

const offertPar = ({ maison }: LivreOffert) => `Offert par ${maison} ${jusquAu()}`;

export function livreDeLaMobilisation(isbn: string | null | undefined): LivreOffert | null {
  return MOBILISATION.livres.find(({ isbns }) => isbns.includes(normaliserIsbn(isbn))) ?? null;
}

/** Null for a book that isn't offered. Once the campaign is over, the book still tells where it came from. */
export function lireEnLigneDuLivre(
  isbn: string | null | undefined,
  maintenant = new Date(),
): { adresse: string | null; offert: string } | null {
  const livre = livreDeLaMobilisation(isbn);
  return livre && { adresse: laMobilisationDure(maintenant) ? livre.adresse : null, offert: `${offertPar(livre)}.` };
}

export interface OffreDuLieu {
  dure: boolean;
  adresse: string;
  offert: string;
}

/** The offered book that the place of a wish leads to, if it does. */
export function offreDuLieu(lieu: unknown, maintenant = new Date()): OffreDuLieu | null {
  const lu = lireLeLieu(lieu);
  const livre = lu?.type === 'site' && MOBILISATION.livres.find(({ adresse }) => adresse === lu.adresse);
  if (!livre) return null;
  return { dure: laMobilisationDure(maintenant), adresse: livre.adresse, offert: offertPar(livre) };
}
