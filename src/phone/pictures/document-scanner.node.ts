export { estLa, scanner } from './document-scanner.web';
