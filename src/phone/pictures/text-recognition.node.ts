export { estLa, reconnaitre } from './text-recognition.web';
