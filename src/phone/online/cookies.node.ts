export { effacerLesCookies } from './cookies.web';
