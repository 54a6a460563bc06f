import { useCallback, useMemo, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import { FeuilleBasse } from '../../design/controls/sheets';
import { useGeste } from '../../design/controls/useGeste';
import { MON_CARNET } from '../../design/layout/notebook';
import { LongueListe, type MemoireDeListe } from '../../design/pages/LongueListe';
import { RechercheNue } from '../../design/pages/list-header';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { BAS_DE_LISTE } from '../../design/tokens/controls';
import { ROLES, SOULIGNEMENT_LIEN } from '../../design/tokens/roles';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { type LivrePourLeCarnet, livresPourLeCarnet } from '../../store/notebook/trace-reading';
import { livresDuChoix, plierLeLivre } from '../rules/editor';
import { enCoursDAbord, phraseDesEntrees } from '../rules/wording';
import { LigneDeLivre } from '../screens/book-pieces';
import { usePreparerLaRecherche } from '../screens/usePreparerLaRecherche';

const MOTS = {
  titre: 'À quel livre ?',
  sousTitre: 'Une entrée de carnet appartient toujours à un livre.',
  invite: 'Un titre ou un auteur',
  chercher: 'Chercher le livre, par son titre ou son auteur',
  carnetVide: 'Carnet vide',
  aucun: (recherche: string) => `Aucun livre pour « ${recherche.trim()} ».`,
  ajouterA: ({ titre }: LivrePourLeCarnet) => `Ajouter une entrée à ${titre}`,
} as const;

const { largeurDosLivre, ecartLigneLivre } = MON_CARNET.feuille;
const HAUTEUR_D_UNE_LIGNE = largeurDosLivre * MESURES.ratioCouverture + 2 * ESPACES.petit + MESURES.filet;

interface Choix {
  /** The sheet stays open: its owner closes it. */
  onChoisir: (livreId: string) => void;
  onFermer: () => void;
  /** What a screen reader says of a book's row. */
  libelleDe?: (livre: LivrePourLeCarnet) => string;
  /** Each row tells the size of the book's notebook. */
  avecLesEntrees?: boolean;
}

/** One book among the reader's own, those in progress first. */
export function FeuilleChoixDuLivre({
  visible,
  titre = MOTS.titre,
  sousTitre = MOTS.sousTitre,
  ...choix
}: Choix & { visible: boolean; titre?: string; sousTitre?: string }) {
  return (
    <FeuilleBasse visible={visible} titre={titre} sousTitre={sousTitre} onFermer={choix.onFermer}>
      <Livres {...choix} />
    </FeuilleBasse>
  );
}

/** Made anew at each opening. */
function Livres({ onChoisir, onFermer, libelleDe = MOTS.ajouterA, avecLesEntrees = true }: Choix) {
  const [parTitre] = useState(livresPourLeCarnet);
  const [livres] = useState(() => enCoursDAbord(parTitre));
  const [recherche, setRecherche] = useState('');
  const [memoire] = useState<MemoireDeListe>({ defilement: 0, hauteurs: [] });
  const { fontScale } = useWindowDimensions();
  const liste = useRef<ScrollView>(null);
  const gardes = useMemo(() => livresDuChoix(livres, recherche), [livres, recherche]);
  usePreparerLaRecherche(parTitre, plierLeLivre, true);
  const choisir = useGeste(onChoisir);
  const rangee = useCallback(
    (place: number) => {
      const livre = gardes[place]!;
      const entrees = livre.entrees === 0 ? MOTS.carnetVide : phraseDesEntrees(livre.entrees);
      return (
        <LigneDeLivre
          livre={livre}
          largeurDos={largeurDosLivre}
          ecart={ecartLigneLivre}
          libelle={libelleDe(livre)}
          aDroite={avecLesEntrees && <Text style={styles.aide}>{entrees}</Text>}
          style={[styles.ligne, place > 0 && styles.sousUneAutre]}
          styleTitre={styles.titre}
          styleAuteur={styles.auteurs}
          onPress={() => choisir(livre.id)}
        />
      );
    },
    [gardes, libelleDe, avecLesEntrees, choisir],
  );
  return (
    <>
      <RechercheNue
        valeur={recherche}
        invite={MOTS.invite}
        libelle={MOTS.chercher}
        clavierOuvert={false}
        onChanger={setRecherche}
        onEffacer={() => setRecherche('')}
        onAnnuler={onFermer}
      />
      {gardes.length === 0 && livres.length > 0 && (
        <Text style={[styles.aide, styles.aucun]}>{MOTS.aucun(recherche)}</Text>
      )}
      <LongueListe
        ref={liste}
        combien={gardes.length}
        rangee={rangee}
        hauteur={HAUTEUR_D_UNE_LIGNE}
        sujet={recherche}
        memoire={memoire}
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        // As high whatever the search keeps, so that the field stays where it is.
        style={[styles.liste, { height: livres.length * HAUTEUR_D_UNE_LIGNE * fontScale }]}
      />
    </>
  );
}

const styles = StyleSheet.create({
  liste: {
    ...BAS_DE_LISTE,
    flexGrow: 0,
    maxHeight: MON_CARNET.onglet.hauteurListeLivres,
    marginTop: ESPACES.petit,
  },
  ligne: { paddingVertical: ESPACES.petit },
  sousUneAutre: { borderTopWidth: MESURES.filet, borderTopColor: COULEURS.bordure },
  titre: { ...TYPO.titreLivre, color: COULEURS.textePrincipal },
  auteurs: { ...TYPO.texteAide, ...SOULIGNEMENT_LIEN, color: ROLES.lien },
  aide: { ...TYPO.texteAide, color: COULEURS.texteSecondaire },
  aucun: { marginTop: ESPACES.grand },
});
