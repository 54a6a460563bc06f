interface Minuterie {
  faire: () => void;
  a: number;
  pas?: number;
}

/** More timers than this at one and the same instant call each other without end. */
const MINUTERIES_AU_MEME_INSTANT = 5_000;

/** The phone's time. It passes only when a journey lets it, so that a busy machine changes nothing. */
export class Horloge {
  private readonly minuteries = new Map<number, Minuterie>();
  private readonly travaux = new Set<Promise<unknown>>();
  private numero = 0;
  /** By how much the clock was set. Timers know nothing of it. */
  decalage = 0;

  constructor(
    public maintenant: number,
    private readonly onErreur: (erreur: unknown) => void,
  ) {}

  get heure(): number {
    return this.maintenant + this.decalage;
  }

  apres(duree: number, faire: () => void): number {
    this.minuteries.set(++this.numero, { faire, a: this.maintenant + Math.max(0, duree || 0) });
    return this.numero;
  }

  chaque(duree: number, faire: () => void): number {
    const pas = Math.max(1, duree || 0);
    this.minuteries.set(++this.numero, { faire, a: this.maintenant + pas, pas });
    return this.numero;
  }

  laisserPasser(duree: number): Promise<void> {
    return new Promise((suite) => this.apres(duree, suite));
  }

  annuler = (numero: number | undefined): void => {
    if (numero !== undefined) this.minuteries.delete(numero);
  };

  toutAnnuler(): void {
    this.minuteries.clear();
  }

  /** Time stands still during real work of this machine, such as a server's answer. */
  pendant<T>(travail: Promise<T>): Promise<T> {
    const suivi: Promise<unknown> = travail.catch(() => {}).then(() => this.travaux.delete(suivi));
    this.travaux.add(suivi);
    return travail;
  }

  async avancer(duree: number): Promise<void> {
    const fin = this.maintenant + duree;
    let surPlace = 0;
    for (;;) {
      await this.laisserFinir();
      const prochaine = this.prochaineAvant(fin);
      if (!prochaine) break;
      const [numero, minuterie] = prochaine;
      surPlace = minuterie.a > this.maintenant ? 0 : surPlace + 1;
      if (surPlace > MINUTERIES_AU_MEME_INSTANT) throw new Error('The timers of the app never rest.');
      this.maintenant = Math.max(this.maintenant, minuterie.a);
      if (minuterie.pas) minuterie.a = this.maintenant + minuterie.pas;
      else this.minuteries.delete(numero);
      try {
        minuterie.faire();
      } catch (erreur) {
        this.onErreur(erreur);
      }
    }
    this.maintenant = fin;
  }

  private prochaineAvant(fin: number): [number, Minuterie] | undefined {
    let prochaine: [number, Minuterie] | undefined;
    for (const une of this.minuteries) {
      if (une[1].a <= fin && (!prochaine || une[1].a < prochaine[1].a)) prochaine = une;
    }
    return prochaine;
  }

  private async laisserFinir(): Promise<void> {
    do {
      await Promise.all(this.travaux);
      await new Promise(setImmediate);
    } while (this.travaux.size > 0);
  }
}
