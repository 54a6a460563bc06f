import { type StyleProp, type TextStyle, View } from 'react-native';
import { BoutonContour, BoutonPlein } from '../design/controls/buttons';
import { ErreurDeChamp } from '../design/controls/fields';
import { LienSouligne } from '../design/controls/LienSouligne';
import { Text } from '../design/pieces/Text';
import type { Refus } from '../store/rules/records';
import { MOTS_DU_LIVRE_TROUVE, PHRASE_DE_LA_MEME_EDITION, PHRASE_DU_LIVRE_PARTI } from './rules/entry-wording';
import { type EditionDejaLa, echecDeLAjout, phraseDuLivreDejaLa } from './rules/scan';

interface ProprietesDeLEchec {
  refus: Refus | null;
  /** Without it the reader can't try again from here. */
  onReessayer?: () => void;
}

/** Why a book was not added. */
export function EchecDeLAjout({ refus, onReessayer }: ProprietesDeLEchec) {
  const echec = echecDeLAjout(refus);
  if (!echec) return null;
  return (
    <View>
      <ErreurDeChamp texte={echec.phrase} />
      {echec.reessayer && onReessayer && <LienSouligne libelle="Réessayer" onPress={onReessayer} />}
    </View>
  );
}

interface ProprietesDuDejaLa {
  memeEdition: boolean;
  /** What the library has of it. */
  chezMoi: { parti: boolean; editions: readonly EditionDejaLa[] };
  refus: Refus | null;
  /** None as long as nothing tells which edition it would be. */
  onAjouterLEdition?: (() => void) | undefined;
  onOuvrir: () => void;
  style: StyleProp<TextStyle>;
}

/** What can be done with a book that was found and is already there. */
export function DejaChezToi({ memeEdition, chezMoi, refus, onAjouterLEdition, onOuvrir, style }: ProprietesDuDejaLa) {
  const ajouter = memeEdition ? undefined : onAjouterLEdition;
  const Ouvrir = ajouter ? BoutonContour : BoutonPlein;
  const phraseDuDejaLa = memeEdition ? PHRASE_DE_LA_MEME_EDITION : phraseDuLivreDejaLa(chezMoi.editions);
  return (
    <>
      <Text style={style}>{chezMoi.parti ? PHRASE_DU_LIVRE_PARTI : phraseDuDejaLa}</Text>
      <EchecDeLAjout refus={refus} />
      {ajouter && <BoutonPlein libelle={MOTS_DU_LIVRE_TROUVE.ajouterLEdition} onPress={ajouter} />}
      <Ouvrir libelle={MOTS_DU_LIVRE_TROUVE.ouvrir} onPress={onOuvrir} />
    </>
  );
}
