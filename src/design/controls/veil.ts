/**
 * For the button that covers a window and closes it. Android reads views from where they are laid out, whatever moves
 * them afterwards: laid out below the window, this one is read last, and still lies behind all that the window shows.
 */
export const AUTOUR = {
  position: 'absolute',
  top: '100%',
  left: 0,
  right: 0,
  height: '100%',
  transform: [{ translateY: '-100%' }],
} as const;
