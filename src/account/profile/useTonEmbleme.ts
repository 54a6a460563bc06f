import { useState } from 'react';
import { choisirUneImageAuCarre, prendreUnePhotoAuCarre } from '../../design/controls/pickers';
import { ecrire } from '../../design/pages/writing';
import { annoncer } from '../../phone/device/accessibility';
import { tenter } from '../../store/app/attempt';
import { annonceDUnEmbleme, MOTS_DE_TON_EMBLEME as MOTS } from '../rules/profile';
import { choisirLEmbleme, garderUnePhotoDeProfil, lireLeProfil } from './profile';

/** The reader's face while it is being chosen. Each choice is kept at once; both ways to a photo answer their alert. */
export function useTonEmbleme() {
  const [profil, setProfil] = useState(lireLeProfil);
  const [alerte, setAlerte] = useState('');

  const choisir = (id: string) => {
    setAlerte('');
    const { ok } = ecrire(() => choisirLEmbleme(id));
    if (ok) annoncer(annonceDUnEmbleme(id));
    setProfil(lireLeProfil());
    return ok;
  };
  const alerter = (phrase: string) => {
    setAlerte(phrase);
    return phrase;
  };
  const garder = (adresse: string) => {
    if (adresse === '') return '';
    const photo = tenter(() => garderUnePhotoDeProfil(adresse));
    setProfil(lireLeProfil());
    return alerter(photo.ok && photo.valeur ? '' : MOTS.photoPasGardee);
  };
  const prendreUnePhoto = async () => {
    const { adresse, refusee } = await prendreUnePhotoAuCarre();
    return alerter(refusee ? MOTS.cameraRefusee : garder(adresse));
  };
  const choisirUnePhoto = async () => garder(await choisirUneImageAuCarre());

  return { ...profil, alerte, choisir, prendreUnePhoto, choisirUnePhoto };
}
