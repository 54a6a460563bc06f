type Vibrations = typeof import('expo-haptics');

export type Genre = 'leger' | 'moyen' | 'choix' | 'reussite';

const VIBRATIONS: Record<Genre, (vibrations: Vibrations) => Promise<void>> = {
  leger: ({ impactAsync, ImpactFeedbackStyle }) => impactAsync(ImpactFeedbackStyle.Light),
  moyen: ({ impactAsync, ImpactFeedbackStyle }) => impactAsync(ImpactFeedbackStyle.Medium),
  choix: ({ selectionAsync }) => selectionAsync(),
  reussite: ({ notificationAsync, NotificationFeedbackType }) => notificationAsync(NotificationFeedbackType.Success),
};

/** A phone that can't vibrate stays still. */
export function vibrer(genre: Genre): void {
  try {
    VIBRATIONS[genre](require('expo-haptics')).catch(() => {});
  } catch {
    // The library isn't in this build.
  }
}
