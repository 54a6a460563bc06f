import { laTableExiste } from '../app/inspector';
import { base } from '../database/base';

/**
 * The relay lets the phone that it knows write over its copy without a question. Once this library is no longer the one
 * that was sent, and the copy was not to follow, the phone must come back as another one. This table is there until
 * it does: made in the very transaction that changes the library, it holds even if the app is closed half-way.
 */
const TABLE_DU_NOUVEAU_NOM = '_nouveau_nom';

export const leTelephoneChangeDeNom = () => laTableExiste(TABLE_DU_NOUVEAU_NOM);

export function changerLeNomDuTelephone(): void {
  base.executer(`CREATE TABLE IF NOT EXISTS ${TABLE_DU_NOUVEAU_NOM} (rien)`);
}

export function leNomDuTelephoneEstChange(): void {
  base.executer(`DROP TABLE IF EXISTS ${TABLE_DU_NOUVEAU_NOM}`);
}
