import type { ComponentType } from 'react';
import { PageDuDixiemeLivre, PageDuPremierLancement } from './account';
import { LApplication } from './app';
import { PageDuBilanDeLEtagere, PageDuBilanDesCodes, PageDuBilanDesPhotos } from './batch';
import { PageDeLaLecture, PageDesPersonnes, PageDUnLivre, PageDUnRecit } from './book';
import { PageDesBoutons } from './buttons';
import { PageDeLAppareil, PageDesDialogues } from './camera';
import { PageDesCouvertures } from './covers';
import { PageDesVides, PageSansLivre } from './empty';
import { PageDesChamps, PageDesChoix } from './fields';
import { PageOuLeRanger } from './filing';
import { PageDeLApplicationVide } from './first-launch';
import { PageDeLAccueil, PageDeLaLettre, PageDeLaMobilisation, PageDesFichesDuJour } from './home';
import { PageDesLignesDEnvies, PageDesLignesDeLivres, PageDesPeriodes } from './library';
import { PageDesListes, PageQuiDefile } from './lists';
import { PageDesMenus } from './menus';
import { PageDesMessages } from './messages';
import { PageDesCartesDeTraces, PageDuCarnet } from './notebook';
import { PageDuTelephone } from './phone';
import { PageAncree, PageDUneFiche } from './record-page';
import { PageARanger } from './reordering';
import { PageDesFeuilles } from './sheets';
import { PageDeLaConnexion, PageDeLaPorte, PageDeLaPortePerdue } from './sign-in';
import { PageDeLaCartographie } from './statistics';
import { PageDesReperes, PageDesTextes } from './texts';
import { PageDesInedits } from './unseen';
import { PageDesWidgets } from './widget';

/** The pages of the gallery, by the name that the address's hash gives. */
export const PAGES: Readonly<Record<string, ComponentType>> = {
  boutons: PageDesBoutons,
  feuilles: PageDesFeuilles,
  champs: PageDesChamps,
  choix: PageDesChoix,
  dialogues: PageDesDialogues,
  appareil: PageDeLAppareil,
  rangement: PageARanger,
  fiche: PageDUneFiche,
  ancre: PageAncree,
  listes: PageDesListes,
  defilement: PageQuiDefile,
  menus: PageDesMenus,
  vides: PageDesVides,
  sansLivre: PageSansLivre,
  'application-vide': PageDeLApplicationVide,
  accueil: PageDeLAccueil,
  'fiches-du-jour': PageDesFichesDuJour,
  lettre: PageDeLaLettre,
  mobilisation: PageDeLaMobilisation,
  couvertures: PageDesCouvertures,
  messages: PageDesMessages,
  textes: PageDesTextes,
  reperes: PageDesReperes,
  livre: PageDUnLivre,
  recit: PageDUnRecit,
  lecture: PageDeLaLecture,
  personnes: PageDesPersonnes,
  'ou-le-ranger': PageOuLeRanger,
  'bilan-codes': PageDuBilanDesCodes,
  'bilan-photos': PageDuBilanDesPhotos,
  'bilan-etagere': PageDuBilanDeLEtagere,
  'lignes-de-livres': PageDesLignesDeLivres,
  'lignes-d-envies': PageDesLignesDEnvies,
  carnet: PageDuCarnet,
  'cartes-de-traces': PageDesCartesDeTraces,
  cartographie: PageDeLaCartographie,
  periodes: PageDesPeriodes,
  telephone: PageDuTelephone,
  inedits: PageDesInedits,
  widgets: PageDesWidgets,
  porte: PageDeLaPorte,
  'porte-perdue': PageDeLaPortePerdue,
  connexion: PageDeLaConnexion,
  'premier-lancement': PageDuPremierLancement,
  'dixieme-livre': PageDuDixiemeLivre,
  application: LApplication,
};
