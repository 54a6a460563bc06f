/*
 * Sets a read page as words at computed positions and lets the reader select a run of them. Mesure
 * lays the words out unseen and hands back their widths, the page view reports its own width, and
 * composerLaPage turns both into places, markers and a height. Until both are known, no printed
 * word shows. useGesteDeLaPage looks touches up in the same places and reports through
 * onSelection; the selection belongs to the caller and comes back as a prop that drives highlights
 * and handles. One index runs through mots, places and both ends of the selection.
 */
import { memo, type ReactNode, useMemo, useRef, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View, type ViewProps } from 'react-native';
import { TIRE_AU_DOIGT } from '../../design/controls/motion';
import { RECOPIER } from '../../design/layout/notebook';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { MESURES } from '../../design/tokens/spacing';
import { composerLaPage, type PlaceDuMot } from '../rules/page-layout';
import type { LigneDePageLue, MotLu, SelectionDuPassage } from '../rules/page-text';
import { useGesteDeLaPage } from './useGesteDeLaPage';

const { typo, poignee, numero, rembourrage, retrait, retraitDeLaSuite } = RECOPIER;

/** They differ by the width of a space. */
const ETALONS = ['n n', 'nn'] as const;

interface Proprietes {
  lignes: readonly LigneDePageLue[];
  mots: readonly MotLu[];
  selection: SelectionDuPassage | null;
  /** Scrolls with the page. */
  avant?: ReactNode;
  onSelection: (selection: SelectionDuPassage | null) => void;
}

/** The photographed page, set again in clean type. Each word is drawn where the rules put it, so that a touch finds it. */
export function PageLue({ lignes, mots, selection, avant, onSelection }: Proprietes) {
  // Zero stands for "not laid out yet" and holds back the composition.
  const [largeur, setLargeur] = useState(0);
  // Null keeps Mesure mounted. Once set, it isn't measured again, so a page with other words needs
  // a fresh mount.
  const [mesures, setMesures] = useState<ReadonlyMap<string, number> | null>(null);
  // Text grows with the reader's font setting, so rows must too: a line height of 24 at a scale of
  // 1.5 gives rows of 36.
  const rangee = typo.page.lineHeight * useWindowDimensions().fontScale;
  const page = useMemo(() => {
    if (!mesures || largeur === 0) return null;
    // If "n n" is 25 wide and "nn" 20, a space is 5. Rounded widths must not make it negative.
    const espace = Math.max(0, mesures.get(ETALONS[0])! - mesures.get(ETALONS[1])!);
    // Goes back from one width per different text to one per word, in the order of mots; repeated
    // words share theirs.
    const largeurs = mots.map(({ texte }) => mesures.get(texte)!);
    return composerLaPage(lignes, { largeurs, espace, largeur, rangee, rembourrage, retrait, retraitDeLaSuite });
  }, [lignes, mots, mesures, largeur, rangee]);
  const places = page?.places ?? [];
  const gestes = useGesteDeLaPage({ mots, places, selection, onSelection });
  // Both ends are included: a selection from 3 to 5 takes words 3, 4 and 5.
  const estChoisi = (rang: number) => selection !== null && rang >= selection.debut && rang <= selection.fin;

  return (
    <View ref={gestes.cadre} collapsable={false} style={styles.cadre}>
      <ScrollView {...gestes.defilement} tabIndex={0} contentContainerStyle={styles.autour}>
        {avant}
        <View
          {...gestes.page}
          onLayout={({ nativeEvent }) => setLargeur(nativeEvent.layout.width)}
          style={[styles.page, { height: page?.hauteur }]}
        >
          <View style={styles.imprime}>
            {!mesures && <Mesure mots={mots} onMesures={setMesures} />}
            {page?.reperes.map(({ y, numero: texte }) => (
              <View key={y} style={[styles.repere, { top: y, height: rangee }]}>
                {texte === null ? <View style={styles.coupure} /> : <Text style={styles.numero}>{texte}</Text>}
              </View>
            ))}
            {places.map((place, rang) => {
              const { ligne, rang: dansLaLigne, texte } = mots[rang]!;
              const suivant = places[rang + 1];
              // Fills the gap between two selected words of one row: a word at x 10, 30 wide,
              // followed by one at 46, gets a highlight of 36. At the end of a row or of the
              // selection it stops at the word's own width.
              const jusquAuSuivant = estChoisi(rang + 1) && suivant?.y === place.y;
              return (
                <Mot
                  key={`${ligne}-${dansLaLigne}`}
                  texte={texte}
                  place={place}
                  surligne={estChoisi(rang) ? (jusquAuSuivant ? suivant.x - place.x : place.largeur) : 0}
                  pale={selection !== null && !estChoisi(rang)}
                />
              );
            })}
          </View>
          {page && selection && (
            <>
              <Poignee bout="debut" mot={places[selection.debut]!} ancre={selection.fin} gestes={gestes.poignee} />
              <Poignee bout="fin" mot={places[selection.fin]!} ancre={selection.debut} gestes={gestes.poignee} />
            </>
          )}
        </View>
      </ScrollView>
    </View>
  );
}

/** Draws each different word once, unseen, and tells their widths when it knows them all. */
function Mesure({ mots, onMesures }: { mots: readonly MotLu[]; onMesures: (mesures: Map<string, number>) => void }) {
  // Fixed at mount. Duplicates must go, since the texts serve as keys and their number tells when
  // measuring is done.
  const [textes] = useState(() => [...new Set([...ETALONS, ...mots.map(({ texte }) => texte)])]);
  const largeurs = useRef(new Map<string, number>()).current;
  return (
    <View aria-hidden style={styles.mesure}>
      {textes.map((texte) => (
        <Text
          key={texte}
          onLayout={({ nativeEvent }) => {
            largeurs.set(texte, nativeEvent.layout.width);
            // Keyed by text, a second layout of the same word replaces its width without raising
            // the count. For "la mer la" the count to reach is 4: the two samples, "la" and "mer".
            if (largeurs.size === textes.length) onMesures(largeurs);
          }}
          style={typo.page}
        >
          {texte}
        </Text>
      ))}
    </View>
  );
}

interface ProprietesDuMot {
  texte: string;
  place: PlaceDuMot;
  /** Width of its highlight, which runs on to the next selected word. */
  surligne: number;
  pale: boolean;
}

/**
 * A change of selection leaves the composed page and its place objects as they were, so memo
 * redraws just the words whose highlight or paleness changes.
 */
const Mot = memo(function Mot({ texte, place, surligne, pale }: ProprietesDuMot) {
  const coin = { left: place.x, top: place.y };
  return (
    <>
      {surligne > 0 && <View style={[styles.surligne, coin, { width: surligne, height: place.hauteur }]} />}
      {/* Twice its room: a width that was rounded down must not break the word. */}
      <Text style={[styles.mot, coin, { width: 2 * place.largeur }, pale && styles.pale]}>{texte}</Text>
    </>
  );
});

interface ProprietesDeLaPoignee {
  bout: keyof SelectionDuPassage;
  mot: PlaceDuMot;
  ancre: number;
  /**
   * `tenu` is the point of the page that the finger is taken to hold, and `ancre` the index of the
   * word at the other end.
   */
  gestes: (tenu: { x: number; y: number }, ancre: number) => ViewProps;
}

/**
 * The knob sits above the first word or below the last, but the held point is at mid-height of the
 * word, so a drag starts from the word's own row. With a word at y 100, 30 high, and a knob of 12,
 * the start handle runs from 88 to 130 and the end handle from 100 to 142.
 */
function Poignee({ bout, mot, ancre, gestes }: ProprietesDeLaPoignee) {
  const debut = bout === 'debut';
  const x = debut ? mot.x : mot.x + mot.largeur;
  return (
    <View
      aria-hidden
      {...gestes({ x, y: mot.y + mot.hauteur / 2 }, ancre)}
      style={[
        styles.poignee,
        TIRE_AU_DOIGT,
        {
          left: x - poignee.zone / 2,
          top: debut ? mot.y - poignee.rond : mot.y,
          height: mot.hauteur + poignee.rond,
          flexDirection: debut ? 'column' : 'column-reverse',
        },
      ]}
    >
      <View style={styles.rond} />
      <View style={styles.tige} />
    </View>
  );
}

/**
 * `imprime` lets touches through to the page view, so that their coordinates are counted from the
 * page and not from a word; the handles stand outside it to receive theirs. In `mesure`,
 * flex-start keeps each text at its own width instead of stretching it.
 */
const styles = StyleSheet.create({
  cadre: { flex: 1 },
  autour: { paddingHorizontal: RECOPIER.marge, paddingTop: MESURES.filet, paddingBottom: RECOPIER.sousLaPage },
  page: {
    borderRadius: RECOPIER.rayon,
    backgroundColor: COULEURS.fondCarte,
    boxShadow: [{ offsetX: 0, offsetY: 0, spreadDistance: MESURES.filet, color: COULEURS.filetPhotoCollee }],
  },
  imprime: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none', userSelect: 'none' },
  mesure: { position: 'absolute', left: 0, right: 0, alignItems: 'flex-start', opacity: 0 },
  repere: { position: 'absolute', left: 0, right: 0, alignItems: 'center', justifyContent: 'center' },
  coupure: { alignSelf: 'stretch', height: MESURES.filet, backgroundColor: COULEURS.filetPhotoCollee },
  numero: {
    ...typo.numero,
    minWidth: numero.taille,
    paddingVertical: (numero.taille - typo.numero.lineHeight) / 2 - numero.trait,
    paddingHorizontal: numero.cotes,
    borderRadius: numero.taille,
    borderWidth: numero.trait,
    borderColor: ROLES.marque,
    color: COULEURS.textePrincipal,
    textAlign: 'center',
  },
  mot: { ...typo.page, position: 'absolute', color: COULEURS.textePrincipal },
  pale: { color: COULEURS.texteSecondaire },
  surligne: { position: 'absolute', backgroundColor: RECOPIER.selection },
  poignee: { position: 'absolute', width: poignee.zone, alignItems: 'center' },
  rond: { width: poignee.rond, height: poignee.rond, borderRadius: poignee.rond / 2, backgroundColor: ROLES.marque },
  tige: { flex: 1, width: poignee.tige, backgroundColor: ROLES.marque },
});
