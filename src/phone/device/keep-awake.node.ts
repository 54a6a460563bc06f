export function EcranEveille(): null {
  return null;
}
