/** The version that its native half tells. */
export const REACT_NATIVE = { major: 0, minor: 86, patch: 3 };

type Ecouteur = (...valeurs: unknown[]) => void;

/** What Expo's native modules and shared objects all descend from. */
export class Emetteur {
  private ecouteurs?: Map<string, Set<Ecouteur>>;

  addListener(nom: string, ecouteur: Ecouteur) {
    this.ecouteurs ??= new Map();
    this.ecouteurs.set(nom, (this.ecouteurs.get(nom) ?? new Set()).add(ecouteur));
    return { remove: () => this.removeListener(nom, ecouteur) };
  }

  removeListener(nom: string, ecouteur: Ecouteur): void {
    this.ecouteurs?.get(nom)?.delete(ecouteur);
  }

  removeAllListeners(nom: string): void {
    this.ecouteurs?.delete(nom);
  }

  emit(nom: string, ...valeurs: unknown[]): void {
    for (const ecouteur of [...(this.ecouteurs?.get(nom) ?? [])]) ecouteur(...valeurs);
  }

  release(): void {}
}

const JAMAIS_UNE_METHODE = /^(then|__esModule|\$\$typeof|default|toJSON|startObserving|stopObserving)$/;

/** A native module whose other methods do nothing. */
export function moduleNatif<T extends object>(membres: T): T & Emetteur {
  return new Proxy(Object.assign(new Emetteur(), membres), {
    get(cible, nom) {
      if (nom in cible || typeof nom !== 'string' || JAMAIS_UNE_METHODE.test(nom)) return Reflect.get(cible, nom);
      if (nom === 'getConstants') return () => membres;
      return nom.endsWith('Async') ? async () => {} : () => {};
    },
  });
}
