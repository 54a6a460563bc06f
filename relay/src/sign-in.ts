import { randomBytes, randomInt, timingSafeEqual } from 'node:crypto';
import { z } from 'zod';
import type { Contexte } from './context';
import { JOUR, limite, MINUTE } from './limits';
import { lireLeCorps, natureDe, Refus } from './requests';
import { empreinteDe, estInvitee, ouvrirLaSession, sessionDe } from './sessions';

/** The screens tell the reader "dix minutes", and count one down before another code. */
export const VALIDITE_DU_CODE = 10 * MINUTE;
const RENVOI_APRES = MINUTE;
const ESSAIS_PAR_CODE = 5;
/** So that a stranger who knows an address doesn't use up the codes of its reader. */
const CODES_PAR_APPELANT_ET_PAR_JOUR = 10;
const CODES_PAR_ADRESSE_ET_PAR_JOUR = 30;
const DEMANDES_PAR_APPELANT_ET_PAR_MINUTE = 20;
const ESSAIS_PAR_APPELANT_ET_PAR_MINUTE = 30;

/** Without the signs by which a mail header names a second recipient, a group or a comment. */
const MOT = String.raw`[^\s\p{C}@,;:<>()[\]\\"]`;
const ADRESSE = new RegExp(`^${MOT}+@${MOT}+\\.${MOT}{2,}$`, 'u');

export const estUneAdresse = (texte: string) => texte.length <= 254 && ADRESSE.test(texte);

const EMAIL = z.string().trim().toLowerCase().catch('');
const DEMANDE_DE_CODE = z.object({ email: EMAIL, type: z.literal('sign-in') });
const CODE_DONNE = z.object({ email: EMAIL, otp: z.string().catch('') });

interface CodeGarde {
  sel: string;
  empreinte: string;
  envoyeLe: number;
  essais: number;
}

const enSecondes = (attente: number) => Math.ceil(attente / 1000);
const tropTot = (attente: number) => new Refus(429, { code: 'RENVOI_TROP_TOT', reste: enSecondes(attente) });

function refuserSIlFautAttendre(attente: number): void {
  if (attente > 0) throw new Refus(429, { erreur: 'limite', reste: enSecondes(attente) });
}

export function laConnexion(contexte: Contexte) {
  const { base } = contexte;
  const demandesDeLAppelant = limite(DEMANDES_PAR_APPELANT_ET_PAR_MINUTE, MINUTE);
  const essaisDeLAppelant = limite(ESSAIS_PAR_APPELANT_ET_PAR_MINUTE, MINUTE);
  const codesDeLAppelant = limite(CODES_PAR_APPELANT_ET_PAR_JOUR, JOUR);
  const codesDeLAdresse = limite(CODES_PAR_ADRESSE_ET_PAR_JOUR, JOUR);
  const courriersEnRoute = new Set<string>();
  /** For each address, who asked for its last code, and how often they tried it. In hashes, and never on the disk. */
  const demandeurs = new Map<string, { empreinte: string; essais: number }>();

  const codeDe = (adresse: string) => base.premiere<CodeGarde>('SELECT * FROM codes WHERE adresse = ?', adresse);

  /** A code that left in the future was noted while the clock was wrong: it is as old as it is far. */
  const ageDe = ({ envoyeLe }: CodeGarde) => Math.abs(contexte.maintenant() - envoyeLe);

  /** These counts outlive a deleted account, whose address must not. Answers how to take the mail off them again. */
  function compterUnCourrier(adresse: string, appelant: string): () => void {
    const [anonyme, deLAppelant] = [empreinteDe(adresse), empreinteDe(`${adresse} ${appelant}`)];
    refuserSIlFautAttendre(codesDeLAppelant.prendre(deLAppelant, contexte.maintenant()));
    const attente = codesDeLAdresse.prendre(anonyme, contexte.maintenant());
    if (attente > 0) codesDeLAppelant.rendre(deLAppelant);
    refuserSIlFautAttendre(attente);
    return () => {
      codesDeLAppelant.rendre(deLAppelant);
      codesDeLAdresse.rendre(anonyme);
    };
  }

  function verifierLAdresse(adresse: string): void {
    if (!estUneAdresse(adresse)) throw new Refus(400, { code: 'INVALID_EMAIL' });
    if (!estInvitee(contexte, adresse)) throw new Refus(403, { code: 'NOT_INVITED' });
  }

  function garderLeCode(adresse: string, code: string, appelant: string): void {
    const sel = randomBytes(16).toString('hex');
    const maintenant = contexte.maintenant();
    base.transaction(() => {
      base.lancer('DELETE FROM codes WHERE adresse = ?', adresse);
      base.lancer(
        'INSERT INTO codes (adresse, sel, empreinte, envoyeLe) VALUES (?, ?, ?, ?)',
        adresse,
        sel,
        empreinteDe(sel + code),
        maintenant,
      );
    });
    demandeurs.set(empreinteDe(adresse), { empreinte: empreinteDe(sel + appelant), essais: 0 });
  }

  /** A stranger who guesses uses up the tries of all others, not those of whoever asked for the code. */
  function compterUnEssai({ sel, essais }: CodeGarde, adresse: string, appelant: string): void {
    const demandeur = demandeurs.get(empreinteDe(adresse));
    const leSien = demandeur?.empreinte === empreinteDe(sel + appelant) ? demandeur : null;
    if ((leSien?.essais ?? essais) >= ESSAIS_PAR_CODE) throw new Refus(403, { code: 'TOO_MANY_ATTEMPTS' });
    if (leSien) leSien.essais += 1;
    else base.lancer('UPDATE codes SET essais = essais + 1 WHERE adresse = ?', adresse);
  }

  async function demanderUnCode(demande: Request, appelant: string) {
    refuserSIlFautAttendre(demandesDeLAppelant.prendre(appelant, contexte.maintenant()));
    const { email: adresse } = await lireLeCorps(demande, DEMANDE_DE_CODE);
    verifierLAdresse(adresse);
    if (courriersEnRoute.has(adresse)) throw tropTot(RENVOI_APRES);
    const dernier = codeDe(adresse);
    if (dernier && ageDe(dernier) < RENVOI_APRES) throw tropTot(RENVOI_APRES - ageDe(dernier));
    const decompter = compterUnCourrier(adresse, appelant);

    const code = String(randomInt(1_000_000)).padStart(6, '0');
    courriersEnRoute.add(adresse);
    try {
      await contexte.envoyerLeCode(adresse, code);
    } catch (erreur) {
      decompter();
      contexte.signaler(`A code could not be mailed: ${natureDe(erreur)}`);
      throw new Refus(502, { code: 'CODE_PAS_PARTI' });
    } finally {
      courriersEnRoute.delete(adresse);
    }
    // Only now: a mail that fails leaves the former code as it was.
    garderLeCode(adresse, code, appelant);
    return { success: true };
  }

  async function donnerLeCode(demande: Request, appelant: string) {
    refuserSIlFautAttendre(essaisDeLAppelant.prendre(appelant, contexte.maintenant()));
    const { email: adresse, otp } = await lireLeCorps(demande, CODE_DONNE);
    verifierLAdresse(adresse);
    const garde = codeDe(adresse);
    if (!garde) throw new Refus(400, { code: 'INVALID_OTP' });
    if (ageDe(garde) > VALIDITE_DU_CODE) throw new Refus(400, { code: 'OTP_EXPIRED' });
    // Before the code is looked at: a disk that takes no write gives no free tries.
    compterUnEssai(garde, adresse, appelant);
    if (!timingSafeEqual(Buffer.from(empreinteDe(garde.sel + otp)), Buffer.from(garde.empreinte))) {
      throw new Refus(400, { code: 'INVALID_OTP' });
    }
    const token = randomBytes(32).toString('base64url');
    ouvrirLaSession(contexte, adresse, token);
    return { token };
  }

  function seDeconnecter(demande: Request) {
    base.lancer('DELETE FROM sessions WHERE empreinte = ?', sessionDe(contexte, demande).empreinte);
    return { success: true };
  }

  return { demanderUnCode, donnerLeCode, seDeconnecter };
}
