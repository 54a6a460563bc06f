export { estLa, imprimer } from './pdf.web';
