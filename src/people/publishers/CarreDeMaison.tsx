import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DESSINE } from '../../design/controls/large-print';
import { FICHE_AUTEUR, FICHE_MAISON } from '../../design/layout/library';
import { PhotoEnGrand, ROLE_D_UNE_IMAGE_A_TOUCHER } from '../../design/pieces/cover';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { MOTS_DE_LA_PHOTO_EN_GRAND, sourceDeLaPhoto } from '../../design/rules/photo-words';
import { COULEURS } from '../../design/tokens/colours';
import { couleurDeReliure, TEXTE_SUBSTITUTION } from '../../design/tokens/roles';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { initialesDeMaison } from '../../library/rules/persons';
import { PhotoAffichee } from '../../phone/pictures/picture';
import { net } from '../../store/rules/texts';
import { deLaMaison, teinteDeLaMaison } from '../rules/publisher-wording';

interface Proprietes {
  logo: string | null;
  nom: string;
  cote?: number;
  rayon?: number;
  agrandissable?: boolean;
}

/** A publisher's logo, never cropped; its initials as long as there is none. */
export function CarreDeMaison({
  logo,
  nom,
  cote = FICHE_AUTEUR.rond,
  rayon = FICHE_MAISON.rayonCarre,
  agrandissable = false,
}: Proprietes) {
  const [perdu, setPerdu] = useState('');
  const [enGrand, setEnGrand] = useState(false);
  const adresse = net(logo);
  const taille = { width: cote, height: cote, borderRadius: rayon };
  const echelle = cote / FICHE_AUTEUR.rond;

  if (adresse === '' || adresse === perdu) {
    const corps = { fontSize: TYPO.initialesIdentite.fontSize * echelle, lineHeight: cote };
    return (
      <View aria-hidden style={[taille, { backgroundColor: couleurDeReliure(teinteDeLaMaison(nom)) }]}>
        <Text allowFontScaling={false} style={[styles.initiales, corps]}>
          {initialesDeMaison(nom)}
        </Text>
      </View>
    );
  }

  const cadre = {
    'aria-label': `Logo ${deLaMaison(nom)}`,
    style: [styles.cadre, taille, { padding: FICHE_MAISON.margeLogo * echelle }],
  };
  const image = (
    <PhotoAffichee adresse={adresse} resizeMode="contain" onEchec={() => setPerdu(adresse)} style={styles.logo} />
  );
  if (!agrandissable) {
    return (
      <View {...cadre} accessible role="img">
        {image}
      </View>
    );
  }
  return (
    <>
      <Pressable
        {...cadre}
        {...ROLE_D_UNE_IMAGE_A_TOUCHER}
        accessibilityHint={MOTS_DE_LA_PHOTO_EN_GRAND.agrandir}
        onPress={() => setEnGrand(true)}
      >
        {image}
      </Pressable>
      <PhotoEnGrand
        uri={enGrand ? adresse : ''}
        source={sourceDeLaPhoto(adresse, 'Logo')}
        onFermer={() => setEnGrand(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  initiales: { ...TYPO.initialesIdentite, ...DESSINE, color: TEXTE_SUBSTITUTION, textAlign: 'center' },
  cadre: { borderWidth: MESURES.filet, borderColor: COULEURS.bordure, backgroundColor: COULEURS.fondCarte },
  logo: { width: '100%', height: '100%' },
});
