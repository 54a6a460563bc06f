export type ChoixDuWidget = 'livre' | 'citation' | 'naissance' | 'auFil';

/** What the widget shows while no session is open. */
export const CHOIX_DU_WIDGET: readonly ChoixDuWidget[] = ['livre', 'citation', 'naissance', 'auFil'];

export const CHOIX_DU_WIDGET_PAR_DEFAUT: ChoixDuWidget = 'livre';

export function choixDuWidgetRelu(valeur: unknown): ChoixDuWidget {
  return CHOIX_DU_WIDGET.find((choix) => choix === valeur) ?? CHOIX_DU_WIDGET_PAR_DEFAUT;
}
