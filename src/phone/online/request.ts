export interface Demande {
  methode?: 'GET' | 'HEAD' | 'POST' | 'PUT' | 'DELETE';
  entetes?: Record<string, string>;
  corps?: string;
  /** In milliseconds, the body included unless it has a limit of its own. */
  delai: number;
  /** Counted from the moment the answer begins: a body that isn't whole by then is no answer. */
  delaiDuCorps?: number;
}

export type Reponse =
  /** `adresse`: where the redirects led. `texte`: nothing when the body couldn't be read. */
  { statut: number; adresse: string; texte: string | null } | { raison: 'delai' | 'reseau' };

/** Never throws: a failure is an answer. */
export async function envoyer(adresse: string, demande: Demande): Promise<Reponse> {
  const arret = new AbortController();
  let minuterie = setTimeout(() => arret.abort(), demande.delai);
  try {
    const reponse = await fetch(adresse, {
      method: demande.methode ?? 'GET',
      headers: demande.entetes,
      body: demande.corps,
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
    return { statut: reponse.status, adresse: reponse.url || adresse, texte };
  } catch {
    return { raison: arret.signal.aborted ? 'delai' : 'reseau' };
  } finally {
    clearTimeout(minuterie);
  }
}
