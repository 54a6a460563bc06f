import { echecDEcriture } from '../database/row-writing';
import type { Refus } from '../rules/records';

/** A writer's own answer when it has one that tells success; otherwise what it gave, as `valeur`. */
export type Tentative<T> = ([T] extends [{ ok: boolean }] ? T : { ok: true; valeur: T }) | Refus;

/** Runs a write and never throws: a full disk is the refusal "ecriture", like any other. */
export function tenter<T>(ecriture: () => T): Tentative<T> {
  try {
    const valeur = ecriture();
    const ditSonIssue = typeof valeur === 'object' && valeur !== null && 'ok' in valeur;
    return (ditSonIssue ? valeur : { ok: true, valeur }) as Tentative<T>;
  } catch (erreur) {
    return echecDEcriture(erreur);
  }
}
