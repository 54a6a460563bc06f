import { reponseDuBanc } from '../bench';

export function estLa(): boolean {
  return reponseDuBanc('date-picker') !== undefined;
}

export function choisirUnJour(demande: { onChoisi: (jour: Date) => void }): boolean {
  const jour = reponseDuBanc('date-picker');
  if (jour) demande.onChoisi(jour);
  return jour !== undefined;
}

export function choisirUneHeure(demande: { onChoisie: (heure: Date) => void }): boolean {
  return choisirUnJour({ onChoisi: demande.onChoisie });
}
