import { registerRootComponent } from 'expo';
import { preparer } from './phone/start';
import './shell/fonts';

const MOTS = {
  dejaOuverte: 'Pagelin est déjà ouvert dans un autre onglet. Ferme-le pour continuer ici.',
  impossible:
    'Pagelin n’a pas pu s’ouvrir dans ce navigateur. Recharge la page, ou permets à ce site de garder des données.',
} as const;

const page = document.createElement('p');
page.setAttribute('role', 'status');
page.style.cssText =
  'position: fixed; inset: 0; margin: 0; padding: 32px; display: flex; align-items: center; justify-content: center;' +
  'text-align: center; font: 18px/1.5 Georgia, serif; color: #241915; background: #F7F1E6';

// A flick turns one page, as on a phone: a browser would fly over several.
document.head.appendChild(document.createElement('style')).textContent = 'div { scroll-snap-stop: always }';

/** Before the app is there: its colours and typefaces come with the library. */
function dire(phrase: string): void {
  page.textContent = phrase;
  document.body.append(page);
}

preparer(() => dire(MOTS.dejaOuverte))
  .then(() => {
    page.remove();
    // Loaded only now: the library opens while its modules load.
    registerRootComponent((require('./shell/App') as typeof import('./shell/App')).App);
  })
  .catch((erreur) => {
    console.error(erreur);
    dire(MOTS.impossible);
  });
