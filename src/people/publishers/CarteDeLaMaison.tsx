import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CARTE_DE_LA_MAISON } from '../../design/layout/library';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { POLICES } from '../../design/tokens/type';
import { initialesDeMaison } from '../../library/rules/persons';
import { PhotoAffichee } from '../../phone/pictures/picture';
import { net } from '../../store/rules/texts';
import { CarteDeFiche, type ProprietesDUneCarteDeFiche } from '../CarteDeFiche';

export function CarteDeLaMaison({ logo, ...carte }: ProprietesDUneCarteDeFiche & { logo: string | null }) {
  return (
    <CarteDeFiche
      {...carte}
      phraseEntiere
      visuel={(cote, corps) => (
        <CarreDeLaCarte logo={net(logo)} nom={carte.carte.nom} cote={cote} corps={corps} echelle={carte.echelle ?? 1} />
      )}
    />
  );
}

interface ProprietesDuCarre {
  logo: string;
  nom: string;
  cote: number;
  /** Of the initials. */
  corps: number;
  echelle: number;
}

function CarreDeLaCarte({ logo, nom, cote, corps, echelle }: ProprietesDuCarre) {
  const [perdu, setPerdu] = useState('');
  const { rayonCarre, traitCarre, margeLogo } = CARTE_DE_LA_MAISON;
  const dedans = cote - 2 * (margeLogo + traitCarre) * echelle;
  return (
    <View
      style={[
        styles.carre,
        { width: cote, height: cote, borderRadius: rayonCarre * echelle, borderWidth: traitCarre * echelle },
      ]}
    >
      {logo !== '' && logo !== perdu ? (
        <PhotoAffichee
          adresse={logo}
          resizeMode="contain"
          fadeDuration={0}
          onEchec={() => setPerdu(logo)}
          style={{ width: dedans, height: dedans }}
        />
      ) : (
        <Text style={[styles.initiales, { fontSize: corps, lineHeight: cote }]}>{initialesDeMaison(nom)}</Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  carre: {
    alignItems: 'center',
    justifyContent: 'center',
    borderColor: COULEURS.sable,
    backgroundColor: COULEURS.fondPage,
  },
  initiales: { fontFamily: POLICES.titre500, color: COULEURS.textePrincipal },
});
