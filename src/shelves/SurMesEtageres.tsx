import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { BoutonContour } from '../design/controls/buttons';
import { useLignesAuPlus, useTexteAgrandi } from '../design/controls/large-print';
import { Icone } from '../design/icons/Icone';
import { ETAGERE } from '../design/layout/shelves';
import { TexteVide } from '../design/pages/page-frame';
import { Pressable } from '../design/pieces/Pressable';
import { SectionAFilet } from '../design/pieces/SectionAFilet';
import { Text } from '../design/pieces/Text';
import { MotsEntiers } from '../design/pieces/TitreQuiTient';
import { mesurerLeTexte } from '../design/rules/lettering';
import { MOTS_DE_QUAND_TU_VOUDRAS } from '../design/rules/small-words';
import { COULEURS } from '../design/tokens/colours';
import type { EtagereEnBase } from '../store/rules/records';
import { Miniature } from './drawing/books';
import { STYLES_DE_LA_LIGNE } from './row-styles';
import { placeSurLEtagere, SUR_AUCUNE_ETAGERE } from './rules/shelf-wording';

const { chevron, avantLePied } = ETAGERE.surLaFiche;

const MOTS = { titre: 'SUR MES ÉTAGÈRES', ranger: MOTS_DE_QUAND_TU_VOUDRAS.ranger } as const;

/** The lengths of words are reckoned, not measured. */
const JEU = 2;

interface Proprietes {
  /** The shelves that hold the book, and its place on each. */
  places: readonly { etagere: EtagereEnBase; place: number }[];
  /** The way to file the book is a round button at the end of the title, not one under the rows. */
  auBoutDuTitre: boolean;
  onOuvrir: (etagereId: string) => void;
  onRanger: () => void;
}

/** A section of the book's page. */
export function SurMesEtageres({ places, auBoutDuTitre, onOuvrir, onRanger }: Proprietes) {
  const deuxLignes = useLignesAuPlus(2);
  const enColonne = useTexteAgrandi();
  const corps = STYLES_DE_LA_LIGNE.titre.fontSize * useWindowDimensions().fontScale;
  return (
    <View>
      <SectionAFilet geste={auBoutDuTitre ? { role: 'rangerParLivre', parle: MOTS.ranger, onPress: onRanger } : null}>
        {MOTS.titre}
      </SectionAFilet>
      {places.map(({ etagere: { id, nom, livres }, place }) => (
        <Pressable
          key={id}
          role="button"
          aria-label={`${nom}, ${placeSurLEtagere(place, livres.length)}`}
          onPress={() => onOuvrir(id)}
          style={({ pressed }) => [
            STYLES_DE_LA_LIGNE.ligne,
            STYLES_DE_LA_LIGNE.filet,
            pressed && STYLES_DE_LA_LIGNE.appuyee,
          ]}
        >
          <Miniature livre={livres[0]} />
          <View style={[STYLES_DE_LA_LIGNE.textes, !enColonne && styles.enLigne]}>
            <MotsEntiers
              numberOfLines={deuxLignes}
              style={[
                STYLES_DE_LA_LIGNE.titre,
                !enColonne && [styles.nom, { flexBasis: JEU + mesurerLeTexte(nom, { corps }).plusLongMot }],
              ]}
            >
              {nom}
            </MotsEntiers>
            <Text style={STYLES_DE_LA_LIGNE.detail}>{placeSurLEtagere(place, livres.length)}</Text>
          </View>
          <Icone role="suivant" couleur={COULEURS.texteSecondaire} taille={chevron} cadre={chevron} />
        </Pressable>
      ))}
      {places.length === 0 && <TexteVide>{SUR_AUCUNE_ETAGERE}</TexteVide>}
      {!auBoutDuTitre && (
        <BoutonContour moyen picto="rangerParLivre" libelle={MOTS.ranger} onPress={onRanger} style={styles.bouton} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  // The place of the book goes under the name where it would leave no room for a whole word.
  enLigne: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: ETAGERE.ligne.ecart },
  nom: { flexGrow: 1, flexShrink: 1 },
  bouton: { alignSelf: 'flex-start', maxWidth: '100%', marginTop: avantLePied },
});
