import { leRelaisEstRegle, type SansReponse } from '../../online/rules/relay-answers';
import { surDeuxChiffres } from '../../store/rules/dates';
import { compteDuJson, objetDuJson, texteDuJson } from '../../store/rules/json';
import { borner } from '../../store/rules/numbers';
import {
  CHEMINS_DU_PREMIER_LANCEMENT,
  type CheminDuPremierLancement,
  type EtapeDuPremierLancement,
} from './first-launch';
import { MOTS_DE_LA_CONNEXION } from './login-words';

export const CHIFFRES_DU_CODE = 6;

/** Seconds for which the relay takes a code. */
export const VALIDITE_DU_CODE = 600;

/** Seconds before another code may be asked for. */
export const RENVOI_DU_CODE_APRES = 60;

/** The account that this phone is signed in to. */
export interface SessionEnLigne {
  /** A secret: it never shows, and stays in the secure storage. */
  jeton: string;
  adresse: string;
  /** The instant of the sign-in; empty when it isn't known. */
  depuis: string;
}

export function adresseNettoyee(texte: string | null | undefined): string {
  return (texte ?? '').trim().toLowerCase();
}

export function adresseBienFormee(texte: string | null | undefined): boolean {
  return /^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(adresseNettoyee(texte));
}

/** Without a relay there is no account, and everything about it stays out of sight. */
export function laConnexionEstReglee(adresse: string | null | undefined): boolean {
  return leRelaisEstRegle(adresse);
}

/** The digits of what was typed or pasted. */
export function chiffresDuCode(texte: string | null | undefined): string {
  return (texte ?? '').replace(/\D/g, '').slice(0, CHIFFRES_DU_CODE);
}

/** "123 456". */
export function codeGroupe(texte: string | null | undefined): string {
  return chiffresDuCode(texte).replace(/^(\d{3})(?=\d)/, '$1 ');
}

function secondesEntieres(secondes: number): number {
  return Math.max(0, Math.ceil(secondes) || 0);
}

/** "0:42". */
export function compteARebours(secondes: number): string {
  const entieres = secondesEntieres(secondes);
  return `${Math.floor(entieres / 60)}:${surDeuxChiffres(entieres % 60)}`;
}

export function phraseDuRenvoi(secondes: number): string {
  const { renvoyer } = MOTS_DE_LA_CONNEXION;
  return secondesEntieres(secondes) > 0 ? `${renvoyer} dans ${compteARebours(secondes)}` : renvoyer;
}

/** What a step of the sign-in explains. `reste`: the seconds to wait, where the relay tells them. */
export interface RefusDUneEtape {
  raison: string;
  reste?: number;
}

type RefusSansCode = { ok: false; raison: 'limite'; reste?: number } | { ok: false; raison: 'relais' };

function refusSansCode(statut: number, reste: unknown): RefusSansCode {
  if (statut !== 429) return { ok: false, raison: 'relais' };
  const secondes = compteDuJson(reste);
  return { ok: false, raison: 'limite', ...(secondes > 0 && { reste: secondes }) };
}

export type ReponseALaDemandeDeCode =
  | { ok: true }
  | { ok: false; raison: 'pas-invitee' | 'adresse' | 'pas-parti' }
  | RefusSansCode
  | {
      ok: false;
      raison: 'trop-tot';
      /** Seconds left. */
      reste: number;
    };

/** How the relay answered when asked to send a code. */
export function reponseALaDemandeDeCode(statut: number, corps: unknown): ReponseALaDemandeDeCode {
  const { success, code, reste } = objetDuJson(corps) ?? {};
  if (statut === 200 && success === true) return { ok: true };
  switch (code) {
    case 'NOT_INVITED':
      return { ok: false, raison: 'pas-invitee' };
    case 'RENVOI_TROP_TOT': {
      const secondes = Math.ceil(Number(reste)) || RENVOI_DU_CODE_APRES;
      return { ok: false, raison: 'trop-tot', reste: borner(secondes, 1, RENVOI_DU_CODE_APRES) };
    }
    case 'INVALID_EMAIL':
      return { ok: false, raison: 'adresse' };
    case 'CODE_PAS_PARTI':
      return { ok: false, raison: 'pas-parti' };
    default:
      return refusSansCode(statut, reste);
  }
}

/**
 * Seconds since the last code left for the reader's address; null when none did. Asked again too soon, the one that
 * left before still holds.
 */
export function secondesDepuisLEnvoi(
  reponse: ReponseALaDemandeDeCode | { ok: false; raison: 'reglage' | SansReponse },
): number | null {
  if (reponse.ok) return 0;
  return reponse.raison === 'trop-tot' ? RENVOI_DU_CODE_APRES - reponse.reste : null;
}

export type ReponseAuCode =
  | { ok: true; jeton: string }
  | { ok: false; raison: 'faux' | 'expire' | 'trop-d-essais' | 'pas-invitee' }
  | RefusSansCode;

/** How the relay answered when given the code. */
export function reponseAuCode(statut: number, corps: unknown): ReponseAuCode {
  const { token, code, reste } = objetDuJson(corps) ?? {};
  const jeton = texteDuJson(token);
  if (statut === 200 && jeton !== '') return { ok: true, jeton };
  switch (code) {
    case 'INVALID_OTP':
      return { ok: false, raison: 'faux' };
    case 'OTP_EXPIRED':
      return { ok: false, raison: 'expire' };
    case 'TOO_MANY_ATTEMPTS':
      return { ok: false, raison: 'trop-d-essais' };
    case 'NOT_INVITED':
      return { ok: false, raison: 'pas-invitee' };
    default:
      return refusSansCode(statut, reste);
  }
}

/** The session that the phone kept, or null when it can't serve any more. */
export function sessionRelue(texte: string | null | undefined): SessionEnLigne | null {
  const { jeton, adresse, depuis } = objetDuJson(texte) ?? {};
  if (typeof jeton !== 'string' || typeof adresse !== 'string') return null;
  if (jeton.trim() === '' || !adresseBienFormee(adresse)) return null;
  return {
    jeton: jeton.trim(),
    adresse: adresseNettoyee(adresse),
    depuis: typeof depuis === 'string' ? depuis : '',
  };
}

export type EtatDuTrait = 'fait' | 'enCours' | 'aVenir';

function etapesDuChemin(chemin: CheminDuPremierLancement): readonly EtapeDuPremierLancement[] {
  return CHEMINS_DU_PREMIER_LANCEMENT[chemin] ?? [];
}

/** One dash for each step of the way. */
export function traitsDuChemin(chemin: CheminDuPremierLancement, etape: EtapeDuPremierLancement): EtatDuTrait[] {
  const etapes = etapesDuChemin(chemin);
  const ici = etapes.indexOf(etape);
  return etapes.map((_, rang) => {
    if (rang === ici) return 'enCours';
    return rang < ici ? 'fait' : 'aVenir';
  });
}

export function libelleDesTraits(chemin: CheminDuPremierLancement, etape: EtapeDuPremierLancement): string {
  const etapes = etapesDuChemin(chemin);
  const ici = etapes.indexOf(etape);
  return ici < 0 ? '' : `Étape ${ici + 1} sur ${etapes.length}`;
}
