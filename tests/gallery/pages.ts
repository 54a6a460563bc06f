import type { ComponentType } from 'react';
import { PageDesBoutons } from './buttons';
import { PageDeLAppareil, PageDesDialogues } from './camera';
import { PageDesChamps, PageDesChoix } from './fields';
import { PageDuTelephone } from './phone';
import { PageARanger } from './reordering';
import { PageDesFeuilles } from './sheets';

/** The pages of the gallery, by the name that the address's hash gives. */
export const PAGES: Readonly<Record<string, ComponentType>> = {
  boutons: PageDesBoutons,
  feuilles: PageDesFeuilles,
  champs: PageDesChamps,
  choix: PageDesChoix,
  dialogues: PageDesDialogues,
  appareil: PageDeLAppareil,
  rangement: PageARanger,
  telephone: PageDuTelephone,
};
