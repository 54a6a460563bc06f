import { net } from '../../store/rules/texts';
import { memeNomExactement, qidsValides, SIGNES_D_UN_NOM } from '../rules/encyclopedia';
import { homonymesDeLaRecherche, lignesDe } from './answers';
import { avecSaBiographie, type PersonneWikidata, personneDeLaLigne, requeteDesPersonnesParmi } from './persons';
import { adresseDeLaRecherche, demanderVite, interrogerVite } from './transport';

/** A name that the AI proposes, with the year of birth that it believes; 0 when it tells none. */
interface AuteurPropose {
  nom: string;
  naissance?: number | null;
}

export type ReponseDeLAuteurPropose =
  { etat: 'trouve'; personne: PersonneWikidata } | { etat: 'inconnu' | 'hors-reseau' };

const HOMONYMES_AU_PLUS = 7;

const DIT_UN_ECRIVAIN =
  /écrivain|romanci|poète|poétesse|auteur|autrice|dramaturge|essayiste|nouvelliste|writer|novelist|poet/i;

export function requeteDesAuteursProposes(qids: readonly string[]): string {
  return requeteDesPersonnesParmi(qidsValides(qids).slice(0, HOMONYMES_AU_PLUS));
}

function anneeDeNaissance({ dateNaissance }: PersonneWikidata): number {
  return Number(/-?\d{3,4}/.exec(dateNaissance)?.[0] ?? 0);
}

/** Namesakes are told apart by their year of birth, or else by who of them writes. */
export function choisirLAuteurPropose(
  personnes: readonly PersonneWikidata[],
  { nom, naissance }: AuteurPropose,
): PersonneWikidata | null {
  const nommees = personnes.filter(({ nomAffichage, articleFr }) => articleFr && memeNomExactement(nomAffichage, nom));
  // Somebody with two portraits comes in two rows, and is not their own namesake.
  const laSeule = ([premiere, ...autres]: PersonneWikidata[]) =>
    autres.every(({ identifiant }) => identifiant === premiere?.identifiant) ? premiere : undefined;
  const deSonAge = (personne: PersonneWikidata) =>
    Number.isInteger(naissance) && naissance! > 0 && Math.abs(anneeDeNaissance(personne) - naissance!) <= 1;
  return (
    nommees.find(deSonAge) ??
    laSeule(nommees) ??
    laSeule(nommees.filter(({ description }) => DIT_UN_ECRIVAIN.test(description))) ??
    null
  );
}

/** Whether such an author exists, and has a French article. */
export async function chercherUnAuteurPropose(propose: AuteurPropose): Promise<ReponseDeLAuteurPropose> {
  const nom = net(propose.nom);
  if (nom.length < SIGNES_D_UN_NOM) return { etat: 'inconnu' };
  const recherche = await demanderVite(adresseDeLaRecherche(nom, HOMONYMES_AU_PLUS));
  if (!recherche) return { etat: 'hors-reseau' };
  const homonymes = homonymesDeLaRecherche(recherche, nom);
  if (homonymes.length === 0) return { etat: 'inconnu' };
  const reponse = await interrogerVite(requeteDesAuteursProposes(homonymes));
  if (!reponse) return { etat: 'hors-reseau' };
  const personne = choisirLAuteurPropose(lignesDe(reponse).map(personneDeLaLigne), propose);
  return personne ? { etat: 'trouve', personne: await avecSaBiographie(personne) } : { etat: 'inconnu' };
}
