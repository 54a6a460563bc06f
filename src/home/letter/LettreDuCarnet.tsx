import { type Ref, useEffect, useRef, useState } from 'react';
import { type AccessibilityActionInfo, Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Icone } from '../../design/icons/Icone';
import { LETTRE } from '../../design/layout/letter-and-campaign';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { FIXES } from '../../design/tokens/colours';
import { TYPO } from '../../design/tokens/type';
import { poserLeFocus } from '../../phone/device/accessibility';
import { borner } from '../../store/rules/numbers';
import { type LettreTiree, MOTS_DE_LA_LETTRE } from '../rules/letter';
import { CorpsDeLEnveloppe, Rabat, Sceau, SurLeRabat } from './envelope';
import { FeuilleDeLaLettre } from './FeuilleDeLaLettre';
import { PHASES_DE_LA_LETTRE, type TemoinsDeLaLettre, useOuvertureDeLaLettre } from './letter-opening';

const { enveloppe, zone, feuille, sceau, cartouche, actions: boutons } = LETTRE;

/** Back to front. */
const PLANS = { cache: 0, fond: 1, dedans: 2, corps: 3, rabat: 4, devant: 5, sceau: 6, actions: 7, cible: 10 };

interface Proprietes extends TemoinsDeLaLettre {
  lettre: LettreTiree;
  embleme: string;
  signature?: string;
  maintenant?: Date;
  reduit?: boolean;
  /** The height that the screen leaves, from the top of the closed envelope down. */
  place?: number;
  /** Receives the button that the closed envelope is. */
  enveloppe?: Ref<View>;
  /** What a screen reader offers on it; all but "activate" go to `onAction`. */
  actions?: readonly AccessibilityActionInfo[];
  onAction?: (nom: string) => void;
}

/** The envelope, and the sheet that comes out of it. */
export function LettreDuCarnet({
  lettre,
  embleme,
  signature = '',
  maintenant = new Date(),
  reduit = false,
  place,
  enveloppe: cible,
  actions,
  onAction,
  ...temoins
}: Proprietes) {
  const [largeur, setLargeur] = useState(0);
  const { phase, progres, opacite, ouvrir, fermer } = useOuvertureDeLaLettre(reduit, temoins);
  const fermee = phase === PHASES_DE_LA_LETTRE.fermee;
  const sortie = phase >= PHASES_DE_LA_LETTRE.posee;
  const seLit = phase === PHASES_DE_LA_LETTRE.posee;

  const page = useRef<View>(null);
  // The envelope's button has gone, and the focus with it.
  useEffect(() => {
    if (seLit) poserLeFocus(page);
  }, [seLit]);

  const enPlus = useHauteurEnPlus();
  const enDescendant = (de: number, a: number) => entre(progres.descente, de, a);
  const piece = (zIndex: number) => [
    styles.piece,
    { zIndex, top: enDescendant(enveloppe.haut, enveloppe.haut + enveloppe.descente + enPlus) },
  ];
  const scelle = { opacity: entre(progres.sceau, 1, 0) };
  const rabatLeve = [{ perspective: LETTRE.rabat.perspective }, { rotateX: entre(progres.rabat, '0deg', '180deg') }];

  return (
    <Animated.View
      onLayout={({ nativeEvent }) => setLargeur(nativeEvent.layout.width)}
      style={{
        height: enDescendant(zone.fermee, zone.ouverte + enPlus),
        marginTop: enDescendant(0, -enPlus),
        opacity: opacite,
      }}
    >
      {largeur > 0 && (
        <>
          <Animated.View style={[piece(PLANS.fond), styles.fond]} />
          <Animated.View style={[piece(fermee ? PLANS.rabat : PLANS.fond), styles.rabat, { transform: rabatLeve }]}>
            <Rabat largeur={largeur} />
          </Animated.View>
          <Animated.View
            aria-hidden={!sortie}
            style={[
              styles.poche,
              { zIndex: sortie ? PLANS.devant : PLANS.dedans, pointerEvents: seLit ? 'auto' : 'none' },
              {
                height: enDescendant(
                  feuille.marge + feuille.dedans + feuille.hauteur - feuille.coupe,
                  2 * feuille.marge + feuille.hauteur + enPlus,
                ),
              },
            ]}
          >
            {!fermee && (
              <Animated.View
                style={[
                  styles.feuille,
                  {
                    height: feuille.hauteur + enPlus,
                    top: enDescendant(feuille.marge + feuille.dedans, feuille.marge),
                  },
                  { transform: [{ rotate: entre(progres.pose, '0deg', feuille.inclinaison) }] },
                ]}
              >
                <FeuilleDeLaLettre trace={lettre.trace} maintenant={maintenant} reference={page} />
              </Animated.View>
            )}
          </Animated.View>
          <Animated.View aria-hidden style={piece(PLANS.corps)}>
            <CorpsDeLEnveloppe largeur={largeur} signature={signature} />
          </Animated.View>
          <Animated.View aria-hidden={!fermee} style={[piece(fermee ? PLANS.devant : PLANS.cache), scelle]}>
            <SurLeRabat ligne={lettre.ligne} />
          </Animated.View>
          <Animated.View aria-hidden style={[piece(PLANS.sceau), scelle]}>
            <Animated.View style={[styles.sceau, { transform: [{ scale: entre(progres.sceau, 1, sceau.reduit) }] }]}>
              <Sceau embleme={embleme} />
            </Animated.View>
          </Animated.View>
          {sortie && (
            <Animated.View
              style={[
                styles.actions,
                {
                  top: feuille.hauteur + enPlus,
                  maxHeight: place && place - feuille.hauteur,
                  opacity: progres.actions,
                },
              ]}
            >
              <View style={styles.avantLesActions} />
              <SousLaLettre onFermer={fermer} />
            </Animated.View>
          )}
          {fermee && (
            <Pressable
              ref={cible}
              role="button"
              aria-label={MOTS_DE_LA_LETTRE.enveloppe}
              accessibilityActions={actions}
              onAccessibilityAction={({ nativeEvent: { actionName } }) =>
                actionName === 'activate' ? ouvrir() : onAction?.(actionName)
              }
              onPress={ouvrir}
              style={styles.cible}
            />
          )}
        </>
      )}
    </Animated.View>
  );
}

function entre<T extends number | string>(progres: Animated.Value, de: T, a: T) {
  return progres.interpolate({ inputRange: [0, 1], outputRange: [de, a] as number[] | string[] });
}

/** In large print the sheet is taller. It comes further up, where the screen has room. */
function useHauteurEnPlus(): number {
  const { fontScale } = useWindowDimensions();
  return feuille.texte * (borner(fontScale, 1, feuille.grossissementAuPlus) - 1);
}

function SousLaLettre({ onFermer }: { onFermer: () => void }) {
  const { fermer, apres, reste } = MOTS_DE_LA_LETTRE;
  return (
    <View style={styles.cartouche}>
      <Pressable role="button" aria-label={fermer} onPress={onFermer} style={styles.fermer}>
        <Icone
          role="fermer"
          couleur={FIXES.surLeVoile}
          taille={boutons.croix}
          cadre={boutons.croix}
          trait={boutons.trait}
        />
        <Text style={styles.motFermer}>{fermer}</Text>
      </Pressable>
      <Text style={styles.apres}>{`${apres}\n${reste}`}</Text>
    </View>
  );
}

const EN_TRAVERS = { position: 'absolute', left: 0, right: 0 } as const;

const styles = StyleSheet.create({
  piece: { ...EN_TRAVERS, height: enveloppe.hauteur, pointerEvents: 'none' },
  fond: { borderRadius: enveloppe.rayon, backgroundColor: FIXES.kraftFond },
  rabat: { transformOrigin: 'top' },
  poche: { ...EN_TRAVERS, top: -feuille.marge, overflow: 'hidden' },
  feuille: { position: 'absolute', left: feuille.decalage, width: feuille.largeur },
  sceau: { alignSelf: 'center', marginTop: sceau.haut },
  actions: {
    ...EN_TRAVERS,
    zIndex: PLANS.actions,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  // On a short screen they come up over the envelope.
  avantLesActions: { height: boutons.haut - feuille.hauteur, flexShrink: 1 },
  cartouche: {
    alignItems: 'center',
    gap: boutons.ecartDeLaPhrase,
    paddingHorizontal: cartouche.cotes,
    paddingBottom: cartouche.bas,
    borderRadius: cartouche.rayon,
    backgroundColor: FIXES.encreDeLaLettre,
  },
  fermer: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: boutons.ecart,
    minHeight: boutons.zone,
    paddingHorizontal: boutons.cote,
  },
  motFermer: { ...TYPO.fermerLaLettre, color: FIXES.surLeVoile },
  apres: { ...TYPO.apresLaLettre, color: FIXES.phraseSurLeVoile, textAlign: 'center' },
  cible: { ...EN_TRAVERS, zIndex: PLANS.cible, top: enveloppe.haut, height: enveloppe.hauteur },
});
