import { Component, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { BoutonPlein } from '../controls/buttons';
import { useRetourAndroid } from '../controls/motion';
import { useAnnonce } from '../controls/useAnnonce';
import { Text } from '../pieces/Text';
import { COULEURS } from '../tokens/colours';
import { ESPACES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';
import { PAGE } from './page-frame';

const MOTS = {
  phrase: 'Cette page n’a pas pu s’afficher. Ce que tu as gardé est toujours là.',
  revenir: 'Revenir',
} as const;

interface Proprietes {
  /** What is shown. With another one the children are given a new chance. */
  sujet?: unknown;
  onPanne?: () => void;
  onRetour: () => void;
  children: ReactNode;
}

/** What fails while it is drawn gives way to one sentence and a way back; all that is around it stands. */
export class GardeFou extends Component<Proprietes, { enPanne: boolean; sujet: unknown }> {
  override state = { enPanne: false, sujet: this.props.sujet };

  static getDerivedStateFromError() {
    return { enPanne: true };
  }

  static getDerivedStateFromProps({ sujet }: Proprietes, avant: { sujet: unknown }) {
    return sujet === avant.sujet ? null : { enPanne: false, sujet };
  }

  override componentDidCatch() {
    this.props.onPanne?.();
  }

  private readonly revenir = () => {
    this.props.onRetour();
    this.setState({ enPanne: false });
  };

  override render() {
    return this.state.enPanne ? <PageEnPanne onRetour={this.revenir} /> : this.props.children;
  }
}

function PageEnPanne({ onRetour }: { onRetour: () => void }) {
  useRetourAndroid(onRetour);
  useAnnonce(MOTS.phrase);
  return (
    <View style={[PAGE.ecran, styles.page]}>
      <Text style={styles.phrase}>{MOTS.phrase}</Text>
      <BoutonPlein libelle={MOTS.revenir} onPress={onRetour} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { justifyContent: 'center', gap: ESPACES.tresGrand, padding: ESPACES.maximum },
  phrase: { ...TYPO.texteEtatVide, color: COULEURS.texteCourant, textAlign: 'center' },
});
