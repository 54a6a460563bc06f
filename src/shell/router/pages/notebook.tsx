import {
  LIBELLES_DES_BARRES,
  LIBELLES_DES_ONGLETS,
  TITRES_DES_ONGLETS_EN_PAGE,
} from '../../../design/rules/page-labels';
import { Carnet } from '../../../notebook/screens/Carnet';
import { Trace } from '../../../notebook/screens/Trace';
import { chargerUneTrace } from '../../../store/notebook/trace-reading';
import { allerA, filtrerMesLivres } from '../../rules/router-state';
import { faconsDAjouter, ouvrirLivre } from '../openings';
import type { Contexte, PageDessinee } from '../page';
import { retirerLaTrace } from '../removals';
import { montrerUnMessage, poser, type Routeur } from '../router';

export function pageDuCarnet({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  const dessus = traceSurLeCarnet(routeur);
  const contenu = (
    <Carnet
      etat={etat.etatDuCarnet}
      onEtat={(etatDuCarnet) => poser(routeur, { etatDuCarnet })}
      affichage={etat.affichageDuCarnet}
      onAffichage={(affichageDuCarnet) => poser(routeur, { affichageDuCarnet })}
      rafraichissement={etat.rafraichissement}
      {...faconsDAjouter(routeur, 'carnet', cameraRefusee)}
      traceAEcrire={etat.traceAEcrire}
      onTraceOuverte={() => poser(routeur, { traceAEcrire: null })}
      traceAModifier={etat.traceAModifierAuCarnet}
      onTraceModifiee={() => poser(routeur, { traceAModifierAuCarnet: null })}
      onOuvrirTrace={(traceDuCarnet) => poser(routeur, { traceDuCarnet })}
      onOuvrirLivre={(id) => ouvrirLivre(routeur, id, TITRES_DES_ONGLETS_EN_PAGE.carnet, { surLeCarnet: true })}
      onChercherDansMesLivres={(recherche) =>
        routeur.changer((actuel) =>
          allerA(filtrerMesLivres(actuel, { recherche, chercheOuverte: true }), 'bibliotheque'),
        )
      }
      onMessage={(texte) => montrerUnMessage(routeur, texte)}
    />
  );
  const couverte = dessus !== null;
  return { contenu, sansBarre: couverte, dessus, couverte };
}

function traceSurLeCarnet(routeur: Routeur) {
  const id = routeur.etat().traceDuCarnet;
  const entree = id === null ? null : chargerUneTrace(id);
  if (!entree) return null;
  const ouvrirSonLivre = (surLeCarnet: boolean) =>
    ouvrirLivre(routeur, entree.livreId, LIBELLES_DES_BARRES.trace, { surLeCarnet });
  return (
    <Trace
      entree={entree}
      retour={LIBELLES_DES_ONGLETS.carnet}
      avecMenu
      onRetour={() => poser(routeur, { traceDuCarnet: null })}
      onOuvrirLivre={() => ouvrirSonLivre(false)}
      onVoirLesTraces={() => ouvrirSonLivre(true)}
      onModifier={() => poser(routeur, { traceDuCarnet: null, traceAModifierAuCarnet: entree.id })}
      onRetirer={() => retirerLaTrace(routeur, entree.id)}
    />
  );
}
