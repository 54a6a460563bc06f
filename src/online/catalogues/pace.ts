import type { Reponse } from '../../phone/online/http';
import { ilYAMoinsDe } from '../../store/rules/dates';

/** A little less than Open Library takes from one address: beyond it, it refuses everything for a while. */
const PAR_SECONDE = 3;
const EN_RESERVE = 20;

/** In milliseconds. Whoever would wait longer is told at once that nobody answers. */
const ATTENTE_AU_PLUS = 10_000;

const ESSAIS = 3;

let reserve = EN_RESERVE;
let compteA = 0;
/** A request was refused to the end: the next ones don't insist either, until one is taken. */
let ferme = false;

/** How many requests may leave now; below zero, how many are waiting. */
function compter(): void {
  const maintenant = Date.now();
  // The phone's clock may have been set back.
  const passees = maintenant < compteA ? Number.POSITIVE_INFINITY : (maintenant - compteA) / 1000;
  reserve = Math.min(EN_RESERVE, reserve + passees * PAR_SECONDE);
  compteA = maintenant;
}

/** False when the turn is too far away to wait for. */
async function attendreSonTour(): Promise<boolean> {
  compter();
  const attente = Math.max(0, ((1 - reserve) / PAR_SECONDE) * 1000);
  if (attente > ATTENTE_AU_PLUS) return false;
  reserve -= 1;
  if (attente > 0) await new Promise((suite) => setTimeout(suite, attente));
  return true;
}

/** How long a refusal asks to be left alone; null for any other answer. It often tells no time. */
function patienceDe(reponse: Reponse, essai: number): number | null {
  if (!('statut' in reponse)) return null;
  const { statut, patience } = reponse;
  if (statut === 503) return patience ?? null;
  // It answers 403 to those that it takes for a robot.
  return statut === 429 || statut === 403 ? (patience ?? 2000 * essai) : null;
}

const REFUS = [403, 429, 503];
const PAUSE_APRES_UN_REFUS = 2000; // ms
const MEMOIRE_D_UN_REFUS = 60_000; // ms

/** When the BnF last refused, and when the next request may leave for it. */
let refuseA = 0;
let prochaineA = 0;

/**
 * The BnF takes whatever a phone sends. Once it refuses, requests leave one by one until it takes one again, and whoever
 * would wait too long is told at once that nobody answers.
 */
export async function auPasDeLaBnf(envoyer: () => Promise<Reponse>): Promise<Reponse> {
  const maintenant = Date.now();
  if (ilYAMoinsDe(MEMOIRE_D_UN_REFUS, refuseA, maintenant)) {
    const attente = Math.max(0, prochaineA - maintenant);
    if (attente > ATTENTE_AU_PLUS) return { raison: 'delai' };
    prochaineA = maintenant + attente + PAUSE_APRES_UN_REFUS;
    if (attente > 0) await new Promise((suite) => setTimeout(suite, attente));
  } else {
    prochaineA = 0;
  }
  const reponse = await envoyer();
  if ('statut' in reponse && REFUS.includes(reponse.statut)) {
    refuseA = Date.now();
    prochaineA = Math.max(prochaineA, refuseA + PAUSE_APRES_UN_REFUS);
  } else if ('statut' in reponse) {
    refuseA = 0;
  }
  return reponse;
}

/** Sends requests no faster than Open Library likes, and sends one again that it refused for coming too soon. */
export async function auPasDOpenLibrary(envoyer: () => Promise<Reponse>): Promise<Reponse> {
  let reponse: Reponse = { raison: 'delai' };
  for (let essai = 1; essai <= ESSAIS && (await attendreSonTour()); essai += 1) {
    reponse = await envoyer();
    const patience = patienceDe(reponse, essai);
    if (patience === null) {
      ferme = false;
      return reponse;
    }
    compter();
    reserve = Math.min(reserve, 1 - (patience / 1000) * PAR_SECONDE);
    if (ferme) return reponse;
  }
  ferme = true;
  return reponse;
}
