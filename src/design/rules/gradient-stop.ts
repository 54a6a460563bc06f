/** A stop of a vector gradient takes its colour and its opacity apart: it would paint an "rgba" colour opaque. */
export function arret(couleur: string): { stopColor: string; stopOpacity: number } {
  const [, r, v, b, opacite] = /^rgba\(\s*(\d+)\s*,\s*(\d+)\s*,\s*(\d+)\s*,\s*([\d.]+)\s*\)$/.exec(couleur) ?? [];
  if (opacite === undefined) return { stopColor: couleur, stopOpacity: 1 };
  return { stopColor: `rgb(${r}, ${v}, ${b})`, stopOpacity: Number(opacite) };
}
