import { type StyleProp, StyleSheet, type TextProps, type TextStyle } from 'react-native';
import { Text } from '../../design/pieces/Text';
import { ROLES } from '../../design/tokens/roles';
import { morceauxSoulignes } from '../rules/themes-and-search';

interface Proprietes extends TextProps {
  texte: string;
  mots?: readonly string[];
  styleSouligne?: StyleProp<TextStyle>;
}

/** Shows where the words of a search stand in a text. */
export function TexteSouligne({ texte, mots, styleSouligne = styles.souligne, ...reglages }: Proprietes) {
  return (
    <Text {...reglages}>
      {morceauxSoulignes(texte, mots).map((morceau, rang) =>
        morceau.souligne ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: a piece is nothing but its place.
          <Text key={rang} style={styleSouligne}>
            {morceau.texte}
          </Text>
        ) : (
          morceau.texte
        ),
      )}
    </Text>
  );
}

const styles = StyleSheet.create({
  souligne: { textDecorationLine: 'underline', textDecorationColor: ROLES.choisi },
});
