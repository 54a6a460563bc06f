export { vibrer } from './haptics.web';
