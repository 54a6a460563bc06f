export { type Demande, envoyer as demander, type Reponse } from './request';
