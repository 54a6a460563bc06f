import { estLa as laBriqueDImageEstLa } from '../../phone/pictures/image';
import { objetDuJson, texteDuJson } from '../../store/rules/json';
import {
  type AccesAuRelais,
  type Decouverte,
  decouvertesDeLaReponse,
  editionLue,
  envieAEnvoyer,
  LIVRES_ENVOYES_AU_PLUS,
  laLectureEstReglee,
  leRelaisEstRegle,
  type ProchaineDuRelais,
  pourquoiDeLaReponse,
  type RaisonDuRelais,
  raisonDuRelais,
  SORTES_DE_DECOUVERTE,
  type TrancheLue,
  tranchesDeLaReponse,
} from '../rules/relay-answers';
import { PORTE_DES_COUVERTURES } from './addresses';
import { demanderAuRelais } from './call';
import { oublierLaSession } from './session';

export const DELAI_DE_LECTURE = 45_000;
export const DELAI_DE_LA_PILE = 60_000;
export const DELAI_DES_PROPOSITIONS = 60_000;

/** A reader without books can still be told of some. */
export const PORTES_QUI_ACCEPTENT_LE_VIDE: readonly string[] = ['decouvrir'];
export const PORTE_DE_L_AUTEUR_DU_JOUR = 'auteur-du-jour';

/** Photos are read online, once the phone has made them smaller. */
export function laLectureEstPossible(): boolean {
  return leRelaisEstRegle(PORTE_DES_COUVERTURES) && laBriqueDImageEstLa();
}

type Echec = { ok: false; raison: RaisonDuRelais };

type Reponse<T> = ({ ok: true } & T) | Echec;

const echec = (raison: RaisonDuRelais): Echec => ({ ok: false, raison });

/** The door that stands beside the one of the covers; empty when the address can't be one. */
export function adresseDeLaPorte(adresse: string | null | undefined, porte: string): string {
  const [, hote, chemin = '/', suite = ''] =
    /^(https:\/\/[^/?#\s]+)(\/[^?#\s]*)?([?#]\S*)?$/.exec((adresse ?? '').trim()) ?? [];
  if (hote === undefined || !/^[a-z-]+$/.test(porte)) return '';
  return `${hote}${chemin.slice(0, chemin.lastIndexOf('/'))}/${porte}${suite}`;
}

const adresseDeLaPile = (adresse: string | null | undefined) => adresseDeLaPorte(adresse, 'lire-pile');

/** The AI takes its time to begin its answer, and the answer as long again to arrive. */
async function frapper(
  adresse: string,
  jeton: string,
  corps: object,
  delai: number,
): Promise<{ ok: true; corps: Record<string, unknown> | null } | Echec> {
  const reponse = await demanderAuRelais(adresse, {
    methode: 'POST',
    entetes: { 'content-type': 'application/json', authorization: `Bearer ${jeton}` },
    corps: JSON.stringify(corps),
    delai,
    delaiDuCorps: delai,
  });
  if ('raison' in reponse) return echec(reponse.raison);
  const lu = objetDuJson(reponse.texte);
  if (reponse.statut >= 200 && reponse.statut < 300) {
    return reponse.texte === null ? echec('sans-reponse') : { ok: true, corps: lu };
  }
  const raison = raisonDuRelais(reponse.statut, lu?.erreur);
  if (raison === 'session') await oublierLaSession({ jeton, corps: lu });
  return echec(raison);
}

async function envoyerLaPhoto(adresse: string, image: string, jeton: string, delai: number) {
  if (!laLectureEstReglee({ adresse, jeton })) return echec('reglage');
  return image ? frapper(adresse, jeton, { image }, delai) : echec('rien-lu');
}

/** Reads the title and the author on the photo of a cover, given as the base 64 of a JPEG. */
export async function lireLaCouverture(
  image: string,
  { adresse, jeton }: AccesAuRelais,
): Promise<Reponse<Omit<TrancheLue, 'complet'>>> {
  const reponse = await envoyerLaPhoto(adresse, image, jeton, DELAI_DE_LECTURE);
  if (!reponse.ok) return reponse;
  const { titre, auteur } = reponse.corps ?? {};
  const lus = { titre: texteDuJson(titre), auteur: texteDuJson(auteur) };
  return lus.titre || lus.auteur ? { ok: true, ...lus, ...editionLue(reponse.corps) } : echec('rien-lu');
}

/** Reads every spine on the photo of a pile or of a shelf. */
export async function lireLaPile(
  image: string,
  { adresse, jeton }: AccesAuRelais,
): Promise<Reponse<{ tranches: TrancheLue[]; sansTexte: number }>> {
  const reponse = await envoyerLaPhoto(adresseDeLaPile(adresse), image, jeton, DELAI_DE_LA_PILE);
  if (!reponse.ok) return reponse;
  const lecture = tranchesDeLaReponse(reponse.corps);
  return lecture.tranches.length > 0 || lecture.sansTexte > 0 ? { ok: true, ...lecture } : echec('rien-lu');
}

/** Why a door can't do anything with these books: none, or too many. */
function refusDesLivres(porte: string, livres: readonly object[]): RaisonDuRelais | null {
  if (!Array.isArray(livres)) return 'vide';
  if (livres.length === 0 && !PORTES_QUI_ACCEPTENT_LE_VIDE.includes(porte)) return 'vide';
  return livres.length > LIVRES_ENVOYES_AU_PLUS ? 'reglage' : null;
}

/** `empechement` is why this request would be useless, or too heavy; null when it may leave. */
async function envoyerLeTexte(
  porte: string,
  acces: AccesAuRelais,
  demande: object,
  empechement: RaisonDuRelais | null,
): Promise<{ ok: true; corps: Record<string, unknown> } | Echec> {
  const adresse = adresseDeLaPorte(acces.adresse, porte);
  if (!laLectureEstReglee({ adresse, jeton: acces.jeton })) return echec('reglage');
  if (empechement) return echec(empechement);
  const reponse = await frapper(adresse, acces.jeton, demande, DELAI_DES_PROPOSITIONS);
  if (!reponse.ok) return reponse;
  return reponse.corps ? { ok: true, corps: reponse.corps } : echec('ia');
}

/** What the day proposes: books of the library to read next, and books to discover. */
export async function proposerDuJour(
  livres: readonly object[],
  acces: AccesAuRelais,
  lecteur?: object | null,
): Promise<Reponse<{ prochaines: ProchaineDuRelais[]; decouvertes: Decouverte[]; univers: unknown[] }>> {
  const porte = 'proposer-du-jour';
  const demande = { livres, ...(lecteur && { lecteur }) };
  const reponse = await envoyerLeTexte(porte, acces, demande, refusDesLivres(porte, livres));
  if (!reponse.ok) return reponse;
  const prochaines = pourquoiDeLaReponse(reponse.corps.prochaines);
  const decouvertes = decouvertesDeLaReponse(reponse.corps.decouvertes);
  if (prochaines.length === 0 && decouvertes.length === 0) return echec('rien');
  const { univers } = reponse.corps;
  return { ok: true, prochaines, decouvertes, univers: Array.isArray(univers) ? univers : [] };
}

/** Books that answer a wish said in the reader's words. There may be none. */
export async function decouvrir(
  livres: readonly object[],
  envie: string,
  acces: AccesAuRelais,
  lecteur?: object | null,
  sorte: string = SORTES_DE_DECOUVERTE.fiche,
): Promise<Reponse<{ decouvertes: Decouverte[] }>> {
  const propre = envieAEnvoyer(envie);
  if (propre === '') return echec('envie');
  const porte = 'decouvrir';
  const demande = {
    livres,
    envie: propre,
    sorte: Object.hasOwn(SORTES_DE_DECOUVERTE, sorte) ? sorte : SORTES_DE_DECOUVERTE.fiche,
    ...(lecteur && { lecteur }),
  };
  const reponse = await envoyerLeTexte(porte, acces, demande, refusDesLivres(porte, livres));
  return reponse.ok ? { ok: true, decouvertes: decouvertesDeLaReponse(reponse.corps.decouvertes) } : reponse;
}

/** Which of the candidates is the author of the day. `n` comes as the relay gave it: the caller checks it. */
export async function choisirLAuteurDuJour(
  demande: { candidats: readonly object[]; lecteur?: object },
  acces: AccesAuRelais,
): Promise<Reponse<{ n: unknown; pourquoi: string; livres: string[] }>> {
  const { candidats } = demande;
  const seul = !Array.isArray(candidats) || candidats.length < 2;
  const reponse = await envoyerLeTexte(PORTE_DE_L_AUTEUR_DU_JOUR, acces, demande, seul ? 'vide' : null);
  if (!reponse.ok) return reponse;
  const { n, pourquoi, livres } = reponse.corps;
  return {
    ok: true,
    n,
    pourquoi: texteDuJson(pourquoi),
    livres: Array.isArray(livres) ? livres.filter((livre) => typeof livre === 'string') : [],
  };
}
