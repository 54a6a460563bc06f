/** The value, or the bound that it went past. When the bounds cross, the lower one holds. */
export function borner(valeur: number, auMoins: number, auPlus: number): number {
  return Math.max(auMoins, Math.min(auPlus, valeur));
}

export function auDixieme(nombre: number): number {
  return Math.round(nombre * 10) / 10;
}
