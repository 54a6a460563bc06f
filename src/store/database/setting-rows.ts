import { objetDuJson } from '../rules/json';
import { base } from './connection';

/** A row without a value reads like a setting that was never set. */
export function lireReglage<D extends string | null>(cle: string, defaut: D): string | D {
  return base.premiere<{ valeur: string | null }>('SELECT valeur FROM reglages WHERE cle = ?', cle)?.valeur ?? defaut;
}

export function ecrireReglage(cle: string, valeur: string | null): void {
  base.lancer(
    'INSERT INTO reglages (cle, valeur) VALUES (?, ?) ON CONFLICT (cle) DO UPDATE SET valeur = excluded.valeur',
    cle,
    valeur,
  );
}

export function effacerLeReglage(cle: string): void {
  base.lancer('DELETE FROM reglages WHERE cle = ?', cle);
}

/** A setting that is on or off. Only the word for the other side changes what it is without one. */
export function lireUnInterrupteur(cle: string, sansReponse: boolean): boolean {
  const valeur = lireReglage(cle, null);
  return sansReponse ? valeur !== 'non' : valeur === 'oui';
}

export function ecrireUnInterrupteur(cle: string, allume: boolean): void {
  ecrireReglage(cle, allume ? 'oui' : 'non');
}

/** A setting that is a record or a list; null when it is neither. */
export function lireUnObjet(cle: string): Record<string, unknown> | null {
  return objetDuJson(lireReglage(cle, null));
}

export function ecrireUnObjet(cle: string, objet: object | null): void {
  ecrireReglage(cle, JSON.stringify(objet));
}
