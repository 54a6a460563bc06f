import { COUVERTURE, ORDRE_DE_L_EDITION_PRINCIPALE } from '../books/queries';
import { base } from '../database/base';
import { changerLaLigne } from '../database/row-writing';
import { listeDepuisJson, objetDuJson } from '../rules/json';
import type { TeinteDeCouverture } from '../rules/records';

/** A stored tint, if it was drawn from the cover that the edition shows now. */
export function teinteDeLaCouverture(
  valeur: string | null | undefined,
  couverture: string | null | undefined,
): TeinteDeCouverture | null {
  const teinte = objetDuJson(valeur) as Partial<TeinteDeCouverture> | null;
  const tientEncore = teinte !== null && teinte.source === couverture && listeDepuisJson(teinte.ordre).length > 0;
  return tientEncore ? (teinte as TeinteDeCouverture) : null;
}

/** Spares those that are done from being read: at most launches, nearly all of them. */
const SANS_TEINTE = `SELECT livreId FROM editions WHERE ${COUVERTURE} IS NOT NULL AND
  CASE WHEN json_valid(teinteCouverture) THEN (teinteCouverture ->> '$.source' = ${COUVERTURE}
    AND teinteCouverture ->> '$.couleur' <> '' AND json_array_length(teinteCouverture, '$.ordre') > 0) IS NOT TRUE
  ELSE TRUE END`;

/** The shown editions whose cover still needs its colours drawn. */
export function couverturesATeinter(auPlus = Number.POSITIVE_INFINITY): { id: string; source: string }[] {
  return base
    .toutes<{ id: string; couverture: string | null; teinteCouverture: string | null }>(
      `SELECT editions.id, ${COUVERTURE} AS couverture, teinteCouverture FROM livres JOIN editions ON editions.id =
         (SELECT editions.id FROM editions WHERE editions.livreId = livres.id ${ORDRE_DE_L_EDITION_PRINCIPALE})
       WHERE livres.id IN (${SANS_TEINTE}) ORDER BY livres.id`,
    )
    .flatMap(({ id, couverture, teinteCouverture }) =>
      couverture && !teinteDeLaCouverture(teinteCouverture, couverture)?.couleur ? [{ id, source: couverture }] : [],
    )
    .slice(0, auPlus);
}

/** `ordre`: the closest bindings, the closest first. False when there is none. */
export function noterLaTeinteDeLaCouverture(
  editionId: string,
  source: string,
  ordre: readonly string[],
  couleur: string | null = null,
): { ok: boolean } {
  const reliures = listeDepuisJson<unknown>(ordre).filter((reliure) => typeof reliure === 'string' && reliure !== '');
  if (reliures.length === 0) return { ok: false };
  const teinte = {
    source,
    ordre: reliures,
    ...(/^#[0-9a-f]{6}$/i.test(couleur ?? '') && { couleur: couleur!.toUpperCase() }),
  };
  changerLaLigne('editions', editionId, { teinteCouverture: JSON.stringify(teinte) });
  return { ok: true };
}
