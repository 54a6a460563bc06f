import { ApplicationVide } from '../../../account/first-launch/ApplicationVide';
import { PremierLancement } from '../../../account/first-launch/PremierLancement';
import { ecrire } from '../../../design/pages/writing';
import { acquerirLaBarre } from '../../../store/app/home';
import { ajouterDepuis } from '../../rules/add-flows';
import { allerA, rafraichir } from '../../rules/router-state';
import { importerUneListe } from '../additions';
import { faconsDAjouter } from '../openings';
import type { Contexte, PageDessinee } from '../page';
import { poser } from '../router';

export function pageDuPremierLancement({ routeur, ouvertureFinie }: Contexte): PageDessinee {
  const contenu = (
    <PremierLancement
      ouvertureFinie={ouvertureFinie}
      onFini={(arrivee = null) => poser(routeur, { arrivee, premierLancementAMontrer: false })}
    />
  );
  return { contenu, pleinEcran: true };
}

export function pageDeLApplicationVide({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  const contenu = (
    <ApplicationVide
      {...faconsDAjouter(routeur, 'vide', cameraRefusee)}
      arrivee={etat.arrivee}
      onArriveeVue={() => poser(routeur, { arrivee: null })}
      onImporterUneListe={() => {
        routeur.changer((actuel) => ajouterDepuis(actuel, 'vide'));
        return importerUneListe(routeur);
      }}
      onPasser={() => {
        if (!ecrire(acquerirLaBarre).ok) return;
        routeur.changer((actuel) => ({
          ...rafraichir(allerA(actuel, 'bibliotheque')),
          premiereLectureDemandee: true,
        }));
      }}
    />
  );
  return { contenu, pleinEcran: true };
}
