import { COUVERTURE_PRINCIPALE, depuisLEditionPrincipale } from '../books/queries';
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

/** The shown editions whose cover still needs its colours drawn. */
export function couverturesATeinter(auPlus = Number.POSITIVE_INFINITY): { id: string; source: string }[] {
  return base
    .toutes<{ id: string; couverture: string | null; teinteCouverture: string | null }>(
      `SELECT ${depuisLEditionPrincipale('id')}, ${COUVERTURE_PRINCIPALE},
         ${depuisLEditionPrincipale('teinteCouverture')} FROM livres ORDER BY livres.id`,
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
