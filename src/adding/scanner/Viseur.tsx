import { StyleSheet, View } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { CARTE_DU_SCAN, PILE_DU_SCAN, SCAN_VIDE, SCANNER } from '../../design/layout/add-and-scan';
import { useBasDeLEcran } from '../../design/pages/useBasDeLEcran';
import { Pressable } from '../../design/pieces/Pressable';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { ACTION_SAISIE } from '../rules/scan';

/** Where to hold the code; it fades behind the card that a code brings. */
export function Viseur({ petit = false, eteint = false }: { petit?: boolean; eteint?: boolean }) {
  const { largeurViseur: largeur, hauteurViseur: hauteur, traceCoins } = petit ? PILE_DU_SCAN : SCANNER;
  const opacite = eteint ? CARTE_DU_SCAN.opaciteDuViseur : 1;
  return (
    <View aria-hidden>
      <Svg width={largeur} height={hauteur}>
        <Path
          d={traceCoins}
          fill="none"
          stroke={SCAN_VIDE.encre}
          strokeOpacity={opacite}
          strokeWidth={SCANNER.epaisseurCoin}
          strokeLinecap="round"
        />
        <Rect
          x={SCAN_VIDE.margeTraitLecture}
          y={petit ? PILE_DU_SCAN.hautTraitLecture : SCAN_VIDE.hautTraitLecture}
          width={largeur - 2 * SCAN_VIDE.margeTraitLecture}
          height={SCAN_VIDE.epaisseurTraitLecture}
          fill={SCAN_VIDE.cuivre}
          fillOpacity={opacite}
        />
      </Svg>
    </View>
  );
}

/** The barcode drawn on the pages that ask for the camera; pale once it was refused. */
export function DessinDuCode({ efface = false }: { efface?: boolean }) {
  const { largeur, hauteur, trait, coins, barres, hautBarres, hauteurBarres, socle, lecture } = SCAN_VIDE.dessin;
  const encre = efface ? COULEURS.filigrane1 : COULEURS.sable;
  return (
    <View aria-hidden>
      <Svg width={largeur} height={hauteur}>
        <Path
          d={coins}
          fill="none"
          stroke={efface ? COULEURS.sable : COULEURS.textePrincipal}
          strokeWidth={trait}
          strokeLinecap="round"
        />
        {barres.map(([x, epaisseur]) => (
          <Rect key={x} x={x} y={hautBarres} width={epaisseur} height={hauteurBarres} fill={encre} />
        ))}
        <Rect x={socle.x} y={socle.y} width={socle.largeur} height={socle.hauteur} fill={encre} />
        <Rect x={lecture.x} y={lecture.y} width={lecture.largeur} height={lecture.hauteur} fill={ROLES.marque} />
      </Svg>
    </View>
  );
}

// ---------------------------------------------------------------------------
// At the bottom, while nothing has been read
// ---------------------------------------------------------------------------

const PROMESSES = {
  unLivre: {
    phrase: 'Un seul livre, et sa fiche s’ouvrira aussitôt.',
    precision: 'Tu choisiras sa place parmi tes livres avant de l’ajouter.',
  },
  plusieurs: {
    phrase: 'Tes livres viendront s’aligner ici, un à un.',
    precision: 'Tu les verras tous avant qu’ils rejoignent ta bibliothèque.',
  },
} as const;

/** A shelf that waits for its books, and what will happen to them. */
export function EtagereDuScan({ plusieurs = false }: { plusieurs?: boolean }) {
  const bas = useBasDeLEcran(SCAN_VIDE.basEtagere);
  const mode = plusieurs ? 'plusieurs' : 'unLivre';
  const { phrase, precision } = PROMESSES[mode];
  // In large print the rest would cover the place where the code is held.
  const agrandi = useTexteAgrandi();
  return (
    <View style={[styles.bloc, { paddingBottom: bas }]}>
      <View style={styles.etagere}>
        {!agrandi && <DessinDeLEtagere mode={mode} />}
        <Text style={styles.phrase}>{phrase}</Text>
        {!agrandi && <Text style={styles.precision}>{precision}</Text>}
      </View>
    </View>
  );
}

function DessinDeLEtagere({ mode }: { mode: keyof typeof PROMESSES }) {
  const { largeur, hauteur, trait, tirets, rayon, ligne, penche, ...livres } = SCAN_VIDE.etagere;
  return (
    <View aria-hidden>
      <Svg width={largeur} height={hauteur}>
        {livres[mode].map((livre) => (
          <Rect
            key={livre.x}
            x={livre.x}
            y={livre.y}
            width={livre.largeur}
            height={livre.hauteur}
            rx={rayon}
            fill="none"
            stroke={SCAN_VIDE.pointilles}
            strokeWidth={trait}
            strokeDasharray={tirets}
          />
        ))}
        {mode === 'unLivre' && (
          <Rect
            x={penche.x}
            y={penche.y}
            width={penche.largeur}
            height={penche.hauteur}
            rx={rayon}
            fill={SCAN_VIDE.livrePenche}
            stroke={SCAN_VIDE.pointilles}
            strokeWidth={trait}
            strokeDasharray={tirets}
            transform={`rotate(${penche.angle}, ${penche.pivotX}, ${penche.pivotY})`}
          />
        )}
        <Rect y={ligne.y} width={largeur} height={ligne.epaisseur} fill={SCAN_VIDE.cuivre} />
      </Svg>
    </View>
  );
}

/** The way to the entry form, when a code won't read. */
export function SortieSombre({ pourquoi, onPress }: { pourquoi: string; onPress: () => void }) {
  const bas = useBasDeLEcran(SCAN_VIDE.basEtagere);
  return (
    <View style={[styles.bloc, { paddingBottom: bas }]}>
      <View style={styles.etagere}>
        <Pressable role="button" aria-label={`${pourquoi}. ${ACTION_SAISIE}`} onPress={onPress} style={styles.sortie}>
          <Text style={styles.raison}>{pourquoi}</Text>
          <Text style={styles.action}>{ACTION_SAISIE}</Text>
        </Pressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bloc: { paddingHorizontal: SCAN_VIDE.margeEtagere, backgroundColor: SCAN_VIDE.fond },
  etagere: {
    alignItems: 'center',
    gap: SCAN_VIDE.ecartEtagere,
    paddingTop: SCAN_VIDE.padHautEtagere,
    paddingHorizontal: SCAN_VIDE.padCotesEtagere,
    paddingBottom: SCAN_VIDE.padBasEtagere,
    borderTopWidth: MESURES.filet,
    borderTopColor: SCAN_VIDE.filet,
  },
  phrase: { ...TYPO.phraseDuScan, color: SCAN_VIDE.encre, textAlign: 'center' },
  precision: {
    ...TYPO.precisionDuScan,
    maxWidth: SCAN_VIDE.largeurPrecision,
    color: SCAN_VIDE.gris,
    textAlign: 'center',
  },
  sortie: {
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
    gap: SCAN_VIDE.ecartSortie,
    minHeight: SCAN_VIDE.hauteurSortie,
    padding: SCAN_VIDE.padSortie,
    borderWidth: MESURES.filet,
    borderStyle: 'dashed',
    borderColor: SCAN_VIDE.gris,
    borderRadius: SCAN_VIDE.rayonSortie,
  },
  raison: { ...TYPO.raisonSortieSombre, color: SCAN_VIDE.gris },
  action: { ...TYPO.actionSortieSombre, color: SCAN_VIDE.encre },
});
