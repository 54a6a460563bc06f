export {
  accordDonne,
  demanderLeDroit,
  estLa,
  ouverteParUneReponse,
  poserLeCanal,
  programmer,
  toutAnnuler,
} from './notifications.web';
