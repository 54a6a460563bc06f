import type { AccessibilityActionEvent } from 'react-native';

const ACTIONS = [{ name: 'increment' }, { name: 'decrement' }];

const TOUCHES = new Map<string, 1 | -1>([
  ['ArrowRight', 1],
  ['ArrowUp', 1],
  ['ArrowLeft', -1],
  ['ArrowDown', -1],
]);

interface Touche {
  nativeEvent: { key: string };
  preventDefault: () => void;
}

/** A slider goes step by step for a screen reader and, in a browser, which has no such actions, for a keyboard. */
export function pasAPas(avancer: (de: 1 | -1) => void) {
  return {
    accessibilityActions: ACTIONS,
    onAccessibilityAction: ({ nativeEvent }: AccessibilityActionEvent) =>
      avancer(nativeEvent.actionName === 'increment' ? 1 : -1),
    tabIndex: 0,
    onKeyDown: (touche: Touche) => {
      const de = TOUCHES.get(touche.nativeEvent.key);
      if (!de) return;
      touche.preventDefault();
      avancer(de);
    },
  } as const;
}
