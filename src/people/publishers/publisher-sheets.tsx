import { StyleSheet, View } from 'react-native';
import { useLignesAuPlus } from '../../design/controls/large-print';
import { FeuilleBasse, useDerniere } from '../../design/controls/sheets';
import { Icone } from '../../design/icons/Icone';
import { FEUILLE_DE_REUNION, FICHE_MAISON } from '../../design/layout/library';
import { Couverture } from '../../design/pieces/cover';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { MotsEntiers } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { FEUILLE } from '../../design/tokens/controls';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { FeuilleDePartage } from '../../sharing/FeuilleDePartage';
import { useLecture } from '../../store/app/useLecture';
import {
  combienDEnviesDeLaMaison,
  type EditionDeLaMaison,
  editionsDeLaMaison,
  type LivreDeLaMaison,
  resumeDeLaMaison,
  supprimerMaison,
} from '../../store/people/publishers';
import type { MaisonEnBase } from '../../store/rules/records';
import { MenuDeLaFiche, type ProprietesDesFeuilles } from '../authors/MenuDeLaFiche';
import { ListeDesLiens } from '../authors/record-frame';
import {
  detailDUneCarteDeMaison,
  detailDUneEditionLiee,
  laCarteDeLaMaison,
  phraseDeLaSuppressionDeLaMaison,
  phraseDesEditionsLiees,
  raisonDeGarderLaMaison,
  titreDesEditionsLiees,
} from '../rules/publisher-wording';
import { CarreDeMaison } from './CarreDeMaison';
import { CarteDeLaMaison } from './CarteDeLaMaison';
import { FeuilleDeReunion, type FicheAReunir } from './FeuilleDeReunion';

const MOTS = {
  supprimer: 'Supprimer cette maison',
  question: 'Supprimer cette maison ?',
  voir: 'Voir ces éditions',
  partager: 'Partager cette maison',
  reunion: {
    titre: 'Cette maison existe déjà',
    phrase:
      'Si c’est la même, ses éditions et ses collections rejoindront la fiche qui est déjà là. Ce qui manque à celle-ci sera repris de l’autre.',
    libelleMeme: 'C’est la même maison',
  },
} as const;

interface Proprietes extends ProprietesDesFeuilles {
  maison: MaisonEnBase;
  livres: readonly LivreDeLaMaison[];
  onOuvrirLivre: (id: string) => void;
}

export function FeuillesDeLaMaison(props: Proprietes) {
  const { maison, livres, feuille, onFeuille, onOuvrirLivre } = props;
  const { id } = maison;
  const combien = livres.reduce((total, { editionsIci }) => total + editionsIci, 0);
  const envies = useLecture(() => (combien === 0 ? combienDEnviesDeLaMaison(id) : 0), [id, combien]);
  // There may be thousands: they are read only for their sheet.
  const editions = useDerniere(useLecture(() => (feuille === 'liens' ? editionsDeLaMaison(id) : null), [id, feuille]));
  const fermer = () => onFeuille(null);
  return (
    <>
      <MenuDeLaFiche
        {...props}
        mots={MOTS}
        raisonDeGarder={raisonDeGarderLaMaison(combien, envies)}
        avecDesLiens={combien > 0}
        consequence={phraseDeLaSuppressionDeLaMaison(maison)}
        supprimer={() => supprimerMaison(id)}
      />
      <FeuilleDesEditionsLiees
        visible={feuille === 'liens'}
        nom={maison.nom}
        editions={editions ?? []}
        onFermer={fermer}
        onOuvrirLivre={(livreId) => {
          fermer();
          onOuvrirLivre(livreId);
        }}
      />
      <FeuilleDePartage
        entree={maison}
        visible={feuille === 'partager'}
        titre={MOTS.partager}
        dessiner={(format, echelle) => (
          <CarteDeLaMaison
            carte={laCarteDeLaMaison(maison, livres)}
            logo={maison.logo}
            format={format}
            echelle={echelle}
          />
        )}
        onFermer={fermer}
      />
    </>
  );
}

// ---------------------------------------------------------------------------
// The editions that keep a publisher
// ---------------------------------------------------------------------------

interface ProprietesDesEditions {
  visible: boolean;
  nom: string;
  editions: readonly EditionDeLaMaison[];
  onFermer: () => void;
  onOuvrirLivre: (livreId: string) => void;
}

function FeuilleDesEditionsLiees({ nom, editions, onOuvrirLivre, ...feuille }: ProprietesDesEditions) {
  return (
    <FeuilleBasse
      {...feuille}
      titre={titreDesEditionsLiees(editions.length)}
      sousTitre={phraseDesEditionsLiees(editions.length, nom)}
    >
      <ListeDesLiens
        elements={editions}
        hauteur={FICHE_MAISON.hauteurEditionLiee}
        rangee={(edition) => <EditionLiee edition={edition} onPress={() => onOuvrirLivre(edition.livreId)} />}
      />
    </FeuilleBasse>
  );
}

function EditionLiee({ edition, onPress }: { edition: EditionDeLaMaison; onPress: () => void }) {
  const detail = detailDUneEditionLiee(edition);
  const { chevron } = FICHE_MAISON;
  return (
    <Pressable
      role="button"
      aria-label={`${edition.titre}, ${detail}. Ouvre le livre`}
      onPress={onPress}
      style={styles.edition}
    >
      <Couverture livre={edition} largeur={FICHE_MAISON.vignetteLargeur} avecTitre={false} />
      <View style={styles.textes}>
        <MotsEntiers numberOfLines={useLignesAuPlus(1)} style={styles.titre}>
          {edition.titre}
        </MotsEntiers>
        <Text style={styles.detail}>{detail}</Text>
      </View>
      <Icone role="replie" couleur={COULEURS.texteSecondaire} taille={chevron} cadre={chevron} />
    </Pressable>
  );
}

// ---------------------------------------------------------------------------
// Two spellings of one publisher
// ---------------------------------------------------------------------------

function ficheAReunir(id: string): FicheAReunir | null {
  const resume = resumeDeLaMaison(id);
  const { visuel, rayonVisuel } = FEUILLE_DE_REUNION;
  return (
    resume && {
      nom: resume.nom,
      detail: detailDUneCarteDeMaison(resume),
      visuel: <CarreDeMaison logo={resume.logo} nom={resume.nom} cote={visuel} rayon={rayonVisuel} />,
    }
  );
}

interface ProprietesDeLaReunion {
  maisonId: string;
  /** The publisher that bears the typed name; the sheet shows as long as there is one. */
  autreId: string | null;
  onMeme: () => void;
  onAutre: () => void;
  onFermer: () => void;
}

export function ReunionDesMaisons({ maisonId, autreId, ...gestes }: ProprietesDeLaReunion) {
  const lues = useLecture(() => {
    const deja = autreId === null ? null : ficheAReunir(autreId);
    const cetteFiche = deja && ficheAReunir(maisonId);
    return deja && cetteFiche && { deja, cetteFiche };
  }, [maisonId, autreId]);
  const fiches = useDerniere(lues);
  return fiches && <FeuilleDeReunion {...MOTS.reunion} {...fiches} {...gestes} visible={lues !== null} />;
}

const styles = StyleSheet.create({
  edition: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: ESPACES.moyen,
    minHeight: FICHE_MAISON.hauteurEditionLiee,
    paddingVertical: ESPACES.tresPetit,
    borderTopWidth: MESURES.filet,
    borderTopColor: FEUILLE.filetLignes,
  },
  textes: { flex: 1, gap: ESPACES.minuscule },
  titre: { ...TYPO.titreLivre, color: COULEURS.textePrincipal },
  detail: { ...TYPO.detailLivre, color: COULEURS.texteSecondaire },
});
