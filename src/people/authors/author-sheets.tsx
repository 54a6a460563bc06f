import { FeuilleBasse, LigneChoix } from '../../design/controls/sheets';
import { FEUILLE } from '../../design/tokens/controls';
import { FeuilleDePartage } from '../../sharing/FeuilleDePartage';
import { useLecture } from '../../store/app/useLecture';
import { combienDEnviesDeLAuteur, type LivreDeLAuteur, supprimerAuteur } from '../../store/people/persons';
import type { PersonneEnBase } from '../../store/rules/records';
import { CarteDeLAuteur } from '../CarteDeFiche';
import { chaqueLivreUneFois, laCarteDeLAuteur } from '../rules/author-lists';
import {
  detailDUnLivreDeLAuteur,
  phraseDeLaSuppressionDeLAuteur,
  raisonDeGarderLAuteur,
} from '../rules/author-wording';
import { MenuDeLaFiche, type ProprietesDesFeuilles } from './MenuDeLaFiche';
import { ListeDesLiens } from './record-frame';

const MOTS = {
  supprimer: 'Supprimer cet auteur',
  question: 'Supprimer cet auteur ?',
  livresLies: 'Les livres liés',
  partager: 'Partager cet auteur',
} as const;

interface Proprietes extends ProprietesDesFeuilles {
  personne: PersonneEnBase;
  livres: readonly LivreDeLAuteur[];
  onOuvrirLivre: (id: string) => void;
}

export function FeuillesDeLAuteur(props: Proprietes) {
  const { personne, livres, feuille, onFeuille } = props;
  const { id, nomAffichage, genrePersonne, biographie, photo } = personne;
  const lies = chaqueLivreUneFois(livres);
  const envies = useLecture(() => (lies.length === 0 ? combienDEnviesDeLAuteur(id) : 0), [id, lies.length]);
  const fermer = () => onFeuille(null);
  return (
    <>
      <MenuDeLaFiche
        {...props}
        mots={MOTS}
        raisonDeGarder={raisonDeGarderLAuteur(lies.length, envies)}
        avecDesLiens={lies.length > 0}
        consequence={phraseDeLaSuppressionDeLAuteur(nomAffichage, genrePersonne, biographie, photo)}
        supprimer={() => supprimerAuteur(id)}
      />
      <FeuilleDesLivresLies {...props} livres={lies} />
      <FeuilleDePartage
        entree={personne}
        visible={feuille === 'partager'}
        titre={MOTS.partager}
        dessiner={(format, echelle) => (
          <CarteDeLAuteur carte={laCarteDeLAuteur(personne, livres)} photo={photo} format={format} echelle={echelle} />
        )}
        onFermer={fermer}
      />
    </>
  );
}

function FeuilleDesLivresLies({ personne, livres, feuille, onFeuille, onOuvrirLivre }: Proprietes) {
  return (
    <FeuilleBasse visible={feuille === 'liens'} titre={MOTS.livresLies} onFermer={() => onFeuille(null)}>
      <ListeDesLiens
        elements={livres}
        hauteur={FEUILLE.hauteurLigneChoix}
        rangee={(livre) => (
          <LigneChoix
            libelle={livre.titre}
            aide={detailDUnLivreDeLAuteur(livre, personne.genrePersonne)}
            aDroite="suivant"
            onPress={() => {
              onFeuille(null);
              onOuvrirLivre(livre.id);
            }}
          />
        )}
      />
    </FeuilleBasse>
  );
}
