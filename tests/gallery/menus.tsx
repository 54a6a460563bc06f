import { useRef, useState } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { BoutonContour } from '../../src/design/controls/buttons';
import { FeuilleConfirmation } from '../../src/design/controls/sheets';
import { type EntreeDuMenuAuContact, MenuAuContact } from '../../src/design/pages/MenuAuContact';
import { ActionsFiche, type EntreeDeMenu, entreeModifier, MenuFiche } from '../../src/design/pages/record-menu';
import { PhotoEnGrand } from '../../src/design/pieces/cover';
import type { Ancre } from '../../src/design/rules/placements';
import { COULEURS } from '../../src/design/tokens/colours';
import { STATUTS } from '../../src/design/tokens/roles';
import { ESPACES } from '../../src/design/tokens/spacing';
import { TYPO } from '../../src/design/tokens/type';
import { imageDEssai } from './images';
import { Planche } from './specimens';

type Fenetre = 'menu' | 'feuille' | 'photo' | 'contact';

interface Contact {
  ancre: Ancre;
  nom: string;
}

/** Every window of this page belongs to one owner: the next one is asked for in the press that closes the last. */
export function PageDesMenus() {
  const [ouverte, setOuverte] = useState<Fenetre | null>(null);
  const [contact, setContact] = useState<Contact | null>(null);
  const [support, setSupport] = useState('Papier');
  const [dit, setDit] = useState('Rien encore');
  const fermer = () => setOuverte(null);
  const faire = (mot: string) => () => {
    setOuverte(null);
    setContact(null);
    setDit(mot);
  };

  const entrees: EntreeDeMenu[] = [
    entreeModifier(faire('Modifier')),
    {
      cle: 'supprimer',
      picto: 'supprimer',
      libelle: 'Supprimer',
      destructif: true,
      onPress: () => setOuverte('feuille'),
    },
    { cle: 'photo', picto: 'partager', libelle: 'Voir la photo', detail: '2 Mo', onPress: () => setOuverte('photo') },
    {
      cle: 'retirer',
      picto: 'supprimer',
      libelle: 'Retirer l’auteur',
      destructif: true,
      raison: 'Trois livres le gardent.',
      onRaison: faire('Voir ses livres'),
      onPress: faire('Retiré'),
    },
    { cle: 'reunir', picto: 'lien', libelle: 'Réunir', raison: 'Il n’y a qu’une maison.', onPress: faire('Réuni') },
  ];
  const supports: EntreeDuMenuAuContact[] = ['Papier', 'Numérique', 'Audio'].map((libelle) => ({
    cle: libelle,
    libelle,
    choisi: libelle === support,
    eteint: libelle === 'Audio',
    onPress: () => {
      setSupport(libelle);
      faire(libelle)();
    },
  }));
  const gestes: EntreeDuMenuAuContact[] = [
    {
      cle: 'deplacer',
      picto: 'suivant',
      libelle: 'Déplacer',
      sousTexte: 'Vers une autre étagère',
      onPress: faire('Déplacer'),
    },
    { cle: 'lu', libelle: 'Lu', couleur: STATUTS.Lu!.fond, contour: STATUTS.Lu!.texte, onPress: faire('Lu') },
    { cle: 'retirer', picto: 'supprimer', libelle: 'Retirer', destructif: true, onPress: faire('Retirer') },
  ];
  const toucher = (quoi: Contact) => {
    setContact(quoi);
    setOuverte('contact');
  };

  return (
    <Planche titre="Menus">
      <ActionsFiche onPartager={faire('Partager')} onMenu={() => setOuverte('menu')} />
      <Text style={styles.dit}>{dit}</Text>
      <View style={styles.cote}>
        <Touchable nom="À gauche" onToucher={toucher} />
        <Touchable nom="À droite" onToucher={toucher} />
      </View>
      <Touchable nom="Au milieu" onToucher={toucher} style={styles.milieu} />
      <Touchable nom="En bas" onToucher={toucher} style={styles.bas} />

      <MenuFiche visible={ouverte === 'menu'} entrees={entrees} onFermer={fermer} />
      <MenuAuContact
        visible={ouverte === 'contact'}
        ancre={contact?.ancre}
        entrees={contact?.nom === 'À gauche' ? supports : gestes}
        pied={contact?.nom === 'À gauche' ? 'Le support se choisit édition par édition.' : ''}
        large={contact?.nom === 'Au milieu'}
        onFermer={fermer}
      />
      <FeuilleConfirmation
        visible={ouverte === 'feuille'}
        question="Supprimer « Les Vagues » ?"
        onConfirmer={faire('Supprimé')}
        onAnnuler={fermer}
      />
      <PhotoEnGrand
        uri={ouverte === 'photo' ? imageDEssai('#7A4B3A', 3, 2) : ''}
        source="Portrait : Wikimedia Commons"
        onFermer={fermer}
      />
    </Planche>
  );
}

interface ProprietesDuTouchable {
  nom: string;
  onToucher: (contact: Contact) => void;
  style?: StyleProp<ViewStyle>;
}

function Touchable({ nom, onToucher, style }: ProprietesDuTouchable) {
  const ici = useRef<View>(null);
  const mesurer = () =>
    ici.current?.measureInWindow((x, y, largeur, hauteur) => onToucher({ nom, ancre: { x, y, largeur, hauteur } }));
  return (
    <View ref={ici} style={style}>
      <BoutonContour moyen libelle={nom} onPress={mesurer} />
    </View>
  );
}

const styles = StyleSheet.create({
  dit: { ...TYPO.texteLecture, color: COULEURS.texteCourant },
  cote: { flexDirection: 'row', justifyContent: 'space-between', gap: ESPACES.petit },
  // Its middle is just right of the screen's: a wide menu would pass the left edge.
  milieu: { marginLeft: 130, width: 90 },
  bas: { marginTop: 340, alignSelf: 'flex-start' },
});
