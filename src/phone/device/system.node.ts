export { SYSTEME } from './system.web';
