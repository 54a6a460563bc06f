let widget: (() => void) | null = null;

/** The widget's own module hands over what rebuilds it; anything else empties the slot. */
export function confierLeWidget(reconstruire: unknown): void {
  widget = typeof reconstruire === 'function' ? (reconstruire as () => void) : null;
}

/** Called once the change is committed. What the widget meets is no concern of who made the change. */
export function avertirLeWidget(): void {
  try {
    widget?.();
  } catch {
    // The widget shows what it showed before.
  }
}
