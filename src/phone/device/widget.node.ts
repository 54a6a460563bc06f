export { donner, estLa, repondreAuTelephone } from './widget.web';
