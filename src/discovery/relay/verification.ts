import { chercherEditionsDeLOeuvre, chercherParTitre } from '../../adding/catalogues/lookups';
import { editionAProposer } from '../../adding/rules/works';
import { unParCle } from '../../store/rules/lists';
import {
  cleDeLaDecouverte,
  type DecouverteVerifiee,
  livreDuCatalogue,
  oeuvreQuiCorrespond,
  questionsDeLaDecouverte,
} from '../rules/catalogue-match';
import type { DecouverteRendue } from '../rules/reason-check';
import { nomsIntrouvablesRelus } from '../rules/stored';
import { RECHERCHES_EN_MEME_TEMPS, type Verification } from '../rules/verified-books';
import { quelquesUnsALaFois } from './few-at-a-time';

interface Catalogues {
  chercher: typeof chercherParTitre;
  editionsDe: typeof chercherEditionsDeLOeuvre;
}

type Issue = DecouverteVerifiee | 'introuvable' | 'sans-reponse';

async function verifier(decouverte: DecouverteRendue, { chercher, editionsDe }: Catalogues): Promise<Issue> {
  let muet = false;
  for (const question of questionsDeLaDecouverte(decouverte)) {
    const { oeuvres, muets } = await chercher(question);
    // The other catalogue may well have found something: books of that name by somebody else.
    muet ||= muets.length > 0;
    const oeuvre = oeuvreQuiCorrespond(decouverte, oeuvres);
    if (!oeuvre) continue;
    const aPreciser = !oeuvre.isbn && oeuvre.cles.length > 0;
    const edition = aPreciser ? editionAProposer((await editionsDe(oeuvre.cles)).editions) : null;
    return livreDuCatalogue(decouverte, oeuvre, edition);
  }
  return muet ? 'sans-reponse' : 'introuvable';
}

/** Looks for the books that the AI names in the public catalogues, a few at a time. Never fails. */
export async function verifierLesDecouvertes(
  decouvertes: readonly DecouverteRendue[],
  {
    chercher = chercherParTitre,
    editionsDe = chercherEditionsDeLOeuvre,
    enMemeTemps = RECHERCHES_EN_MEME_TEMPS,
  }: Partial<Catalogues> & { enMemeTemps?: number } = {},
): Promise<Verification> {
  const aVerifier = unParCle(decouvertes, cleDeLaDecouverte);
  const issues = await quelquesUnsALaFois(aVerifier, enMemeTemps, (decouverte) =>
    verifier(decouverte, { chercher, editionsDe }).catch(() => 'sans-reponse' as const),
  );

  const introuvablesEntiers = aVerifier.filter((_, place) => issues[place] === 'introuvable');
  const confirmes = issues.filter((issue) => typeof issue === 'object');
  return {
    livres: unParCle(confirmes, ({ cle }) => cle),
    introuvables: introuvablesEntiers.length,
    sansReponse: issues.filter((issue) => issue === 'sans-reponse').length,
    nomsIntrouvables: nomsIntrouvablesRelus(introuvablesEntiers),
    introuvablesEntiers,
  };
}
