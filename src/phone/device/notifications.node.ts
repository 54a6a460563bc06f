export {
  accordDonne,
  demanderLAccord,
  estLa,
  ouverteParUneReponse,
  poserLeCanal,
  programmer,
  toutAnnuler,
} from './notifications.web';
