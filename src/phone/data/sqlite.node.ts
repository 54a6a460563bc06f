export { ouvrirLaBase } from './sqlite.web';
