export { envoyerLeFichier, telecharger } from './transfers.web';
