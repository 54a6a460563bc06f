import type { Horloge } from './clock';
import { aplatir, estUneFenetre, type Vue } from './tree';

/** In milliseconds: what a window of the phone's own takes to slide away. */
const DEPART = 500;
/** How long its reader looks at a share sheet. */
const DANS_LE_PARTAGE = 1000;

/**
 * The windows that an iPhone opens over the app: pickers, scanner, share sheet. While one of them stands there, UIKit
 * neither opens nor closes a window of the app, which then takes no touch any more.
 */
export class FenetresDuTelephone {
  private readonly ouvertes = new Set<string>();

  constructor(private readonly horloge: Horloge) {}

  /** Before the app shows other views than it did. */
  verifier(avant: readonly Vue[], apres: readonly Vue[], signaler: (faute: string) => void): void {
    const [devant] = this.ouvertes;
    if (!devant) return;
    const [celles, autres] = [avant, apres].map((vues) =>
      String(
        aplatir(vues)
          .filter(estUneFenetre)
          .map(({ tag }) => tag),
      ),
    );
    if (celles !== autres) signaler(`The app is frozen: one of its windows opened or closed under ${devant}.`);
  }

  /** Its answer comes first; then it begins to leave. */
  async choisir<T>(nom: string, repondre: () => Promise<T>): Promise<T> {
    this.ouvertes.add(nom);
    try {
      return await repondre();
    } finally {
      this.horloge.apres(DEPART, () => this.ouvertes.delete(nom));
    }
  }

  /** Answers once it has gone. */
  async partager(): Promise<void> {
    const nom = 'the share sheet';
    this.ouvertes.add(nom);
    await this.horloge.laisserPasser(DANS_LE_PARTAGE);
    this.ouvertes.delete(nom);
  }
}
