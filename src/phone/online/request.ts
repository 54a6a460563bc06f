import { ENTETE_DU_PROGRAMME } from './program-name';

export interface Demande {
  methode?: 'GET' | 'HEAD' | 'POST' | 'PUT' | 'DELETE';
  entetes?: Record<string, string>;
  corps?: string;
  /** For a site whose second answer hangs on what the first one left here. All others find a stranger each time. */
  avecCookies?: true;
  /** In milliseconds, the body included unless it has a limit of its own. */
  delai: number;
  /** Counted from the moment the answer begins: a body that isn't whole by then is no answer. */
  delaiDuCorps?: number;
}

export type Reponse =
  /**
   * `adresse`: where the redirects led. `texte`: nothing when the body couldn't be read. `patience`: the milliseconds
   * that a refusal asks to wait before the next request.
   */
  { statut: number; adresse: string; texte: string | null; patience?: number } | { raison: 'delai' | 'reseau' };

/** Of a `Retry-After`, which holds seconds or a date. */
function patienceDe(entete: string | null): number | undefined {
  if (!entete) return undefined;
  const attente = /^\d+$/.test(entete) ? Number(entete) * 1000 : Date.parse(entete) - Date.now();
  return attente >= 0 ? attente : undefined;
}

/** Never throws: a failure is an answer. */
export async function envoyer(adresse: string, demande: Demande): Promise<Reponse> {
  const arret = new AbortController();
  let minuterie = setTimeout(() => arret.abort(), demande.delai);
  try {
    const reponse = await fetch(adresse, {
      method: demande.methode ?? 'GET',
      headers: { ...demande.entetes, ...ENTETE_DU_PROGRAMME },
      body: demande.corps,
      credentials: demande.avecCookies ? 'same-origin' : 'omit',
      signal: arret.signal,
    });
    if (demande.delaiDuCorps !== undefined) {
      clearTimeout(minuterie);
      minuterie = setTimeout(() => arret.abort(), demande.delaiDuCorps);
    }
    const lu = await reponse.text().catch(() => null);
    // Given up half-way, a phone hands over what it had as if it were all.
    const texte = arret.signal.aborted ? null : lu;
    if (texte === null && demande.delaiDuCorps !== undefined && arret.signal.aborted) return { raison: 'delai' };
    const patience = patienceDe(reponse.headers.get('Retry-After'));
    return {
      statut: reponse.status,
      adresse: reponse.url || adresse,
      texte,
      ...(patience !== undefined && { patience }),
    };
  } catch {
    return { raison: arret.signal.aborted ? 'delai' : 'reseau' };
  } finally {
    clearTimeout(minuterie);
  }
}
