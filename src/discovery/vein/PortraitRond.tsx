import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DESSINE } from '../../design/controls/large-print';
import { FAMILLE_IA } from '../../design/layout/suggestions';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { portraitAAfficher } from '../../online/rules/encyclopedia';
import { PhotoAffichee } from '../../phone/pictures/picture';
import { adresseAAfficher } from '../../store/files/photos-and-sounds';
import { initialeDuNom } from '../rules/vein';

const { auteur, typo } = FAMILLE_IA;

const INTERLIGNE = 1.2;

interface Proprietes {
  adresse?: string;
  nom: string;
  taille: number;
  /** The dashed ring of an author who isn't in the library. */
  tirete?: boolean;
}

export function PortraitRond({ adresse = '', nom, taille, tirete = false }: Proprietes) {
  const [manquee, setManquee] = useState('');
  const uri = adresseAAfficher(portraitAAfficher(adresse, 'rond'));
  const disque = { width: taille, height: taille, borderRadius: taille / 2 };
  const corps = taille * auteur.initiale;
  return (
    <View aria-hidden style={tirete && [styles.cercle, { borderRadius: taille }]}>
      <View style={[styles.disque, disque]}>
        {uri !== '' && uri !== manquee ? (
          <PhotoAffichee adresse={uri} resizeMode="cover" onEchec={() => setManquee(uri)} style={disque} />
        ) : (
          <Text
            allowFontScaling={false}
            style={[styles.initiale, { fontSize: Math.round(corps), lineHeight: Math.round(corps * INTERLIGNE) }]}
          >
            {initialeDuNom(nom)}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  cercle: {
    padding: auteur.ecartDuTirete,
    borderWidth: auteur.tirete,
    borderStyle: 'dashed',
    borderColor: COULEURS.cercleDeLAuteurPropose,
  },
  disque: {
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    backgroundColor: COULEURS.fondSansImage,
  },
  initiale: { ...DESSINE, fontFamily: typo.titreDeLaCarte.fontFamily, color: COULEURS.texteCourant },
});
