import { banc, declareAbsent, garderPourLeBanc, reponseDuBanc } from '../bench';

export function estLa(): boolean {
  return !declareAbsent('notifications');
}

export async function accordDonne(): Promise<boolean> {
  return reponseDuBanc('notifications')?.accord ?? true;
}

export function demanderLAccord(): Promise<boolean> {
  return accordDonne();
}

export async function toutAnnuler(): Promise<void> {
  const gardes = banc()?.gardes;
  if (gardes) gardes.notifications = [];
}

export async function poserLeCanal(): Promise<void> {}

export async function programmer(rappel: { texte: string; canal: string; quand: Date }): Promise<void> {
  garderPourLeBanc('notifications', rappel);
}

let reponseLue = false;

export function ouverteParUneReponse(): boolean {
  const ouverte = !reponseLue && (reponseDuBanc('notifications')?.ouverte ?? false);
  reponseLue = true;
  return ouverte;
}
