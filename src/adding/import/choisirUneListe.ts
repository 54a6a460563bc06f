import type { LectureDuTableau } from '../rules/import-table';

export type ListeChoisie = { annule: true } | { erreur: string } | { lu: LectureDuTableau };

export async function choisirUneListe(): Promise<ListeChoisie> {
  return { annule: true };
}
