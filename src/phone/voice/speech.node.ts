export {
  demanderLeDroit,
  estLa,
  langues,
  peutTelecharger,
  reconnaissanceDisponible,
  serviceParDefaut,
  surLeTelephone,
  telecharger,
  tousLesServices,
  transcrire,
} from './speech.web';
