import { Bibliotheque } from '../../../library/my-books/Bibliotheque';
import type { FiltreDeMesLivres } from '../../../library/rules/library-filter';
import { poserLaRechercheDesEnvies } from '../../../shelves/wishes/remembered-list';
import { allerA, filtrerMesLivres, ouvrirLesEnvies } from '../../rules/router-state';
import { faconsDAjouter, ouvrirAuteur, ouvrirLivre } from '../openings';
import type { Contexte, PageDessinee } from '../page';
import { poser } from '../router';

export function pageDeMesLivres({ routeur, etat, cameraRefusee }: Contexte): PageDessinee {
  const filtrer =
    <Champ extends keyof FiltreDeMesLivres>(champ: Champ) =>
    (valeur: FiltreDeMesLivres[Champ]) =>
      routeur.changer((actuel) => filtrerMesLivres(actuel, { [champ]: valeur }));
  const voirLesEnvies = () => routeur.changer((actuel) => ouvrirLesEnvies(actuel, { depuisLivres: true }));
  const contenu = (
    <Bibliotheque
      {...etat.mesLivres}
      onRecherche={filtrer('recherche')}
      onChercheOuverte={filtrer('chercheOuverte')}
      onStatut={filtrer('statut')}
      onGenre={filtrer('genre')}
      onDecennie={filtrer('decennie')}
      onChezMoi={filtrer('chezMoi')}
      onTri={filtrer('tri')}
      onSens={filtrer('sens')}
      onMode={filtrer('mode')}
      onFiltreDeLaCartographie={filtrer('filtreDeLaCartographie')}
      remonter={etat.remonter}
      {...faconsDAjouter(routeur, null, cameraRefusee)}
      onOuvrirLivre={(id) => ouvrirLivre(routeur, id)}
      onOuvrirAuteur={(id) => ouvrirAuteur(routeur, id)}
      onVoirEnvies={voirLesEnvies}
      onVoirLesEnviesTrouvees={(texte) => {
        poserLaRechercheDesEnvies(texte);
        poser(routeur, { rechercheDesEnviesPosee: true });
        voirLesEnvies();
      }}
      onRetourCartographie={() =>
        routeur.changer((actuel) => ({ ...allerA(actuel, 'accueil'), cartographieOuverte: true }))
      }
    />
  );
  return { contenu };
}
