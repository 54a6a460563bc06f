import { FeuilleBasse, FeuilleConfirmation, LigneChoix } from '../../design/controls/sheets';
import { entreeModifier, MenuFiche } from '../../design/pages/record-menu';
import { ecrire } from '../../design/pages/writing';
import { FEUILLE } from '../../design/tokens/controls';
import { CarteDeLAuteur } from '../../statistics/sharing/cards/CarteDeFiche';
import { FeuilleDePartage } from '../../statistics/sharing/FeuilleDePartage';
import { useLecture } from '../../store/app/useLecture';
import { combienDEnviesDeLAuteur, type LivreDeLAuteur, supprimerAuteur } from '../../store/people/persons';
import type { PersonneEnBase } from '../../store/rules/records';
import { chaqueLivreUneFois, laCarteDeLAuteur } from '../rules/author-lists';
import {
  detailDUnLivreDeLAuteur,
  MOTS_DES_FICHES,
  phraseDeLaSuppressionDeLAuteur,
  raisonDeGarderLAuteur,
} from '../rules/author-wording';
import { ListeDesLiens } from './record-frame';

const MOTS = {
  supprimer: 'Supprimer cet auteur',
  question: 'Supprimer cet auteur ?',
  livresLies: 'Les livres liés',
  partager: 'Partager cet auteur',
} as const;

export type FeuilleDeLAuteur = 'menu' | 'livres' | 'supprimer' | 'partager';

interface Proprietes {
  personne: PersonneEnBase;
  livres: readonly LivreDeLAuteur[];
  feuille: FeuilleDeLAuteur | null;
  onFeuille: (feuille: FeuilleDeLAuteur | null) => void;
  onModifier: () => void;
  onOuvrirLivre: (id: string) => void;
  onSupprime: (photos: readonly string[]) => void;
}

export function FeuillesDeLAuteur(props: Proprietes) {
  const { personne, livres, feuille, onFeuille, onModifier, onSupprime } = props;
  const { id, nomAffichage, genrePersonne, biographie, photo } = personne;
  const lies = chaqueLivreUneFois(livres);
  const envies = useLecture(() => (lies.length === 0 ? combienDEnviesDeLAuteur(id) : 0), [id, lies.length]);
  const fermer = () => onFeuille(null);
  const supprimer = () => {
    const suppression = ecrire(() => supprimerAuteur(id), ['rattache', 'introuvable']);
    fermer();
    if (suppression.ok) onSupprime(suppression.photos);
  };
  return (
    <>
      <MenuFiche
        visible={feuille === 'menu'}
        onFermer={fermer}
        entrees={[
          entreeModifier(() => {
            fermer();
            onModifier();
          }),
          {
            cle: 'supprimer',
            picto: 'supprimer',
            libelle: MOTS.supprimer,
            destructif: true,
            raison: raisonDeGarderLAuteur(lies.length, envies) || undefined,
            onRaison: lies.length > 0 ? () => onFeuille('livres') : undefined,
            onPress: () => onFeuille('supprimer'),
          },
        ]}
      />
      <FeuilleDesLivresLies {...props} livres={lies} />
      <FeuilleConfirmation
        visible={feuille === 'supprimer'}
        question={MOTS.question}
        consequence={phraseDeLaSuppressionDeLAuteur(nomAffichage, genrePersonne, biographie, photo)}
        libelleAnnuler={MOTS_DES_FICHES.garder}
        onConfirmer={supprimer}
        onAnnuler={fermer}
      />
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
    <FeuilleBasse visible={feuille === 'livres'} titre={MOTS.livresLies} onFermer={() => onFeuille(null)}>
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
