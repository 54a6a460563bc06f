import initSqlJs from 'sql.js';
import { DISQUE } from './data/memory-disk';

export async function preparer(): Promise<void> {
  DISQUE.moteur ??= await initSqlJs();
}
