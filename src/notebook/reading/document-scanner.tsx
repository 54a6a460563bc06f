import { useState } from 'react';
import { ActionAvecRappel } from '../../design/pieces/ActionAvecRappel';
import { FonctionAVenir } from '../../design/pieces/markers';
import { estLa as leScannerEstLa, scanner } from '../../phone/pictures/document-scanner';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';

export { leScannerEstLa };

export const LIBELLE_DU_CADRAGE = 'Cadrer la couverture toute seule';
export const RAPPEL_DU_CADRAGE = 'Le téléphone trouve ses bords et la redresse.';

/** Why a facility stays in sight and can't be used. */
export const PAS_SUR_CE_TELEPHONE = 'Pas sur ce téléphone';

/** The pictures of the pages in the order taken, which the caller deletes; null when the reader gave up. */
export async function scannerDesPages(): Promise<string[] | null> {
  if (!leScannerEstLa()) return null;
  const pages = await scanner();
  return pages.length > 0 ? pages : null;
}

/** The picture of a cover, cut out and straightened; null when the reader gave up. */
export async function cadrerUneCouverture(): Promise<string | null> {
  const [couverture = null, ...autres] = (await scannerDesPages()) ?? [];
  for (const page of autres) jeterLaPhotoDuCache(page);
  return couverture;
}

/** In the form of a book: its cover photo, framed by the phone. */
export function LigneDuCadrage({ onCadree }: { onCadree: (adresse: string) => void }) {
  const [enCours, setEnCours] = useState(false);
  if (!leScannerEstLa()) {
    return <FonctionAVenir libelle={LIBELLE_DU_CADRAGE} picto="appareilPhoto" raison={PAS_SUR_CE_TELEPHONE} />;
  }
  const cadrer = async () => {
    setEnCours(true);
    const couverture = await cadrerUneCouverture();
    setEnCours(false);
    if (couverture) onCadree(couverture);
  };
  return (
    <ActionAvecRappel libelle={LIBELLE_DU_CADRAGE} rappel={RAPPEL_DU_CADRAGE} enCours={enCours} onPress={cadrer} />
  );
}
