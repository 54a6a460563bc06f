/** What text needs over a colour to be read by everyone. */
export const CONTRASTE_DU_TEXTE = 4.5;

/** Red, green and blue, from 0 to 255. */
export interface Couleur {
  r: number;
  v: number;
  b: number;
}

export function hexaDe(couleur: Couleur | null | undefined): string | null {
  if (!couleur) return null;
  const canaux = [couleur.r, couleur.v, couleur.b];
  if (!canaux.every((canal) => Number.isInteger(canal) && canal >= 0 && canal <= 255)) return null;
  return `#${canaux.map((canal) => canal.toString(16).padStart(2, '0')).join('')}`.toUpperCase();
}

export function rvbDe(hexa: string | null | undefined): Couleur | null {
  if (!/^#[0-9a-f]{6}$/i.test(hexa ?? '')) return null;
  const [r, v, b] = [1, 3, 5].map((i) => Number.parseInt(hexa!.slice(i, i + 2), 16));
  return { r: r!, v: v!, b: b! };
}

function lineaire(canal: number): number {
  const part = canal / 255;
  return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
}

/** As WCAG 2 has it, from 0 to 1. The "#" may be missing. */
export function luminanceRelative(couleur: string | null | undefined): number | null {
  const rvb = rvbDe(`#${(couleur ?? '').replace('#', '')}`);
  return rvb && 0.2126 * lineaire(rvb.r) + 0.7152 * lineaire(rvb.v) + 0.0722 * lineaire(rvb.b);
}

/** From 1 to 21. */
export function contrasteEntre(une: string | null | undefined, autre: string | null | undefined): number | null {
  const a = luminanceRelative(une);
  const b = luminanceRelative(autre);
  return a === null || b === null ? null : (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05);
}
