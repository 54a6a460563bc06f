import { useState } from 'react';

/** Counts the openings of a sheet. As the key of its content, it has each opening start afresh, even one that cuts a closing short. */
export function useOuvertures(visible: boolean): number {
  const [vu, setVu] = useState({ visible, ouvertures: 0 });
  if (vu.visible !== visible) setVu({ visible, ouvertures: vu.ouvertures + Number(visible) });
  return vu.ouvertures;
}
