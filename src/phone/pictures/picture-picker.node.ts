import { reponseDuBanc } from '../bench';

export const leChoixEstBloque = () => false;

export function oublierCelleDAvant(): void {}

export async function choisir(): Promise<string> {
  return reponseDuBanc('picture-picker') ?? '';
}

export async function choisieAvantLaFin(): Promise<string> {
  return '';
}

export async function prendreAuCarre(): Promise<{ adresse: string; refusee: boolean }> {
  const refusee = reponseDuBanc('camera') === 'refuse';
  return { adresse: refusee ? '' : await choisir(), refusee };
}
