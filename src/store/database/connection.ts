import { ouvrirLaBase } from '../../phone/data/sqlite';
import { quiRepareLesTextes } from './damaged-texts';
import { FICHIER_DE_LA_BASE } from './file-name';

/** A file below this version loses its data tables at launch; its settings and empty shelves stay. */
export const VERSION_DES_DONNEES = 2;

/**
 * The one connection, open until the process ends. Files of this folder read it here, since they
 * bring the library to its shape; everybody else takes it from `base.ts`, which hands it out ready.
 */
export const base = quiRepareLesTextes(ouvrirLaBase(FICHIER_DE_LA_BASE));

// These settings belong to the connection: the file forgets them.
base.premiere('PRAGMA foreign_keys = ON');
// What the reader erases is overwritten.
base.premiere('PRAGMA secure_delete = ON');
