import type { ComponentType } from 'react';
import { PageDesBoutons } from './buttons';
import { PageDuTelephone } from './phone';

/** The pages of the gallery, by the name that the address's hash gives. */
export const PAGES: Readonly<Record<string, ComponentType>> = {
  boutons: PageDesBoutons,
  telephone: PageDuTelephone,
};
