type Methode = (...valeurs: unknown[]) => unknown;

/**
 * The one thread on which Expo's modules answer whatever is asynchronous. Work that a module does right there keeps
 * everybody else waiting.
 */
export class FilDesModules {
  private travail: Promise<unknown> = Promise.resolve();

  occuper<T>(travail: () => Promise<T>): Promise<T> {
    const fait = this.travail.then(travail);
    this.travail = fait.catch(() => {});
    return fait;
  }

  /** Makes the promises of this module, and those of its classes, wait for their turn. */
  brancher(module: object): void {
    for (const [nom, { value }] of Object.entries(Object.getOwnPropertyDescriptors(module))) {
      if (typeof value !== 'function' || nom === 'constructor' || nom.endsWith('Sync')) continue;
      if (value.prototype) this.brancher(value.prototype);
      else Object.defineProperty(module, nom, { value: this.aSonTour(value) });
    }
  }

  private aSonTour(methode: Methode): Methode {
    const repondre = async (reponse: Promise<unknown>) => {
      await Promise.allSettled([reponse]);
      await this.travail;
      return reponse;
    };
    return function (this: unknown, ...valeurs) {
      const reponse = methode.apply(this, valeurs);
      return reponse instanceof Promise ? repondre(reponse) : reponse;
    };
  }
}
