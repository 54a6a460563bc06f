import type { PageDuRouteur } from '../../rules/screen-choice';
import { pageDeLaFiche } from '../cards';
import { PAGES_D_AJOUT } from '../flows';
import type { Contexte, PageDessinee } from '../page';
import { pageDeLApplicationVide, pageDuPremierLancement } from './first-launch';
import { pageDeLAccueil } from './home';
import { pageDeMesLivres } from './library';
import { pageDuCarnet } from './notebook';
import { pageDeLAtelier } from './settings';
import { pageDeLEtagere, pageDesEtageres, pageDuRangement } from './shelves';
import { pageDesEnvies } from './wishes';

export const PAGES: Readonly<Record<PageDuRouteur, (contexte: Contexte) => PageDessinee>> = {
  premierLancement: pageDuPremierLancement,
  applicationVide: pageDeLApplicationVide,
  accueil: pageDeLAccueil,
  bibliotheque: pageDeMesLivres,
  envies: pageDesEnvies,
  etageres: pageDesEtageres,
  etagere: pageDeLEtagere,
  rangementDesEtageres: pageDuRangement,
  carnet: pageDuCarnet,
  atelier: pageDeLAtelier,
  fiche: pageDeLaFiche,
  ...PAGES_D_AJOUT,
};
