import { memo, type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, PanResponder, PixelRatio, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { Bascule } from '../../design/controls/Bascule';
import { BoutonPlein } from '../../design/controls/buttons';
import { glisser, TIRE_AU_DOIGT } from '../../design/controls/motion';
import { FeuilleBasse } from '../../design/controls/sheets';
import { useGeste } from '../../design/controls/useGeste';
import type { RoleDIcone } from '../../design/icons/glyphs';
import { Icone } from '../../design/icons/Icone';
import { ACCUEIL } from '../../design/layout/home';
import { APERCU_DU_TEXTE, CARTES_DU_CARNET } from '../../design/layout/share-cards';
import { CARTES_DE_LA_CARTOGRAPHIE, CARTOGRAPHIE } from '../../design/layout/statistics';
import { Alerte, MessageDansLaFeuille } from '../../design/pieces/messages';
import { Text } from '../../design/pieces/Text';
import { COULEURS } from '../../design/tokens/colours';
import { BOUTONS, FEUILLE, MESSAGES, MOUVEMENT } from '../../design/tokens/controls';
import { ROLES } from '../../design/tokens/roles';
import { ESPACES, MESURES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { partagerLeTexte } from '../../phone/sharing/share';
import { tenter } from '../../store/app/attempt';
import { garderLeFormatDuPartage, laSignature, lireLeFormatDuPartage } from '../../store/app/settings';
import { useLecture } from '../../store/app/useLecture';
import { borner } from '../../store/rules/numbers';
import {
  FORMATS_DU_PARTAGE,
  FORMATS_DU_PARTAGE_DES_ENVIES,
  type FormatDImage,
  type FormatDuPartage,
  libelleDeLaCarteDuCarrousel,
  libelleDePartager,
  MESSAGE_LISTE_COPIEE,
  messageDesFormatsEnregistres,
  panneDuPartage,
  phraseDeLaPanne,
} from '../rules/share-words';
import {
  ACapturer,
  donnerAuTelephone,
  HorsChamp,
  type IssueDeLaCarte,
  nouvelleVue,
  rangerDansLesPhotos,
  type Vue,
} from './capture';
import { copierUnTexte } from './copying';

/** One image to share. */
export interface CarteDuPartage {
  cle: string;
  /** What a screen reader calls it among others. */
  lu?: string;
  /** The same card at every scale: 1080 times `echelle` wide. */
  dessiner: (format: FormatDImage, echelle: number) => ReactNode;
}

/** A switch that changes what the cards show. Its owner keeps the value. */
export interface ReglageDuPartage {
  cle: string;
  libelle: string;
  precision?: string;
  valeur: boolean;
  eteint?: boolean;
  onChange: (valeur: boolean) => void;
}

export interface TexteDuPartage {
  /** As it is copied or sent. */
  brut: string;
  blocs: readonly { cle: string; ligne: string; lieu: string }[];
}

type Dessiner = CarteDuPartage['dessiner'];

interface Contenu {
  titre: string;
  /** One card alone needs nothing else. */
  dessiner?: Dessiner;
  cartes?: readonly CarteDuPartage[];
  /** May depend on the format. */
  reglages?: readonly ReglageDuPartage[] | ((format: FormatDuPartage) => readonly ReglageDuPartage[]);
  /** Offered as a format too. */
  texte?: TexteDuPartage | null;
  /** Everything has been shared; the sheet closes unless told otherwise. */
  onPartage?: () => void;
  onEnregistre?: (format: FormatDImage) => void;
}

interface Proprietes extends Contenu {
  /** What is shared. The sheet shows only as long as there is something. */
  entree: unknown;
  visible: boolean;
  onFermer: () => void;
}

/** The one way out for every image that the app draws. */
export function FeuilleDePartage({ entree, visible, onFermer, ...contenu }: Proprietes) {
  const ouverte = visible && Boolean(entree);
  // Its owner may forget what was shared as it closes the sheet.
  const dernier = useRef(contenu);
  if (ouverte) dernier.current = contenu;
  const { titre, dessiner, cartes = dessiner ? [{ cle: 'carte', dessiner }] : [], ...reste } = dernier.current;
  return (
    <FeuilleBasse papier titreDeSection visible={ouverte} titre={titre} onFermer={onFermer}>
      <Panneau onPartage={onFermer} {...reste} cartes={cartes} />
    </FeuilleBasse>
  );
}

/** What callers print on their cards: whose library it is. */
export function useLeNomDesCartes(): { nomDeLaBibliotheque: string } {
  return { nomDeLaBibliotheque: useLecture(laSignature) };
}

type Action = 'enregistrer' | 'partager';

function Panneau({
  cartes,
  reglages = [],
  texte = null,
  onPartage,
  onEnregistre,
}: Omit<Contenu, 'titre' | 'dessiner'> & Required<Pick<Contenu, 'cartes' | 'onPartage'>>) {
  const [format, setFormat] = useState<FormatDuPartage>(lireLeFormatDuPartage);
  const [montree, setMontree] = useState(0);
  /** The next card to share, once the first has left. */
  const [suivante, setSuivante] = useState<number | null>(null);
  const [enCours, setEnCours] = useState<Action | null>(null);
  const [panne, setPanne] = useState('');
  const [fait, setFait] = useState<FormatDuPartage | null>(null);
  const [opacite] = useState(() => new Animated.Value(1));
  const vues = useVues();
  /** Counts the changes of format: an image begun before the last one belongs to a run that is over. */
  const serie = useRef(0);

  useEffect(() => {
    if (!fait) return;
    const fini = setTimeout(() => setFait(null), MESSAGES.duree);
    return () => clearTimeout(fini);
  }, [fait]);

  const formats = texte ? FORMATS_DU_PARTAGE_DES_ENVIES : FORMATS_DU_PARTAGE;
  const interrupteurs = typeof reglages === 'function' ? reglages(format) : reglages;
  const combien = cartes.length;

  const reparaitre = () => {
    opacite.setValue(0);
    glisser(opacite, 1, MOUVEMENT.fondu).start();
  };
  const choisir = (choisi: FormatDuPartage) => {
    if (choisi === format) return;
    setFormat(choisi);
    if (choisi !== 'texte') tenter(() => garderLeFormatDuPartage(choisi));
    serie.current += 1;
    if (suivante !== null) setMontree(0);
    setSuivante(null);
    reparaitre();
  };
  const avancer = (de: 1 | -1) => {
    if (combien > 1) setMontree((rang) => borner(rang + de, 0, combien - 1));
    else choisir(formats[formats.findIndex(({ cle }) => cle === format) + de]?.cle ?? format);
  };

  const image = async (action: Action, dans: FormatDImage): Promise<void> => {
    const rang = suivante ?? 0;
    const commencee = serie.current;
    const resultat: IssueDeLaCarte =
      action === 'enregistrer'
        ? await rangerDansLesPhotos(
            cartes.map(({ cle }) => vues(cle, dans)),
            dans,
          )
        : await donnerAuTelephone(vues(cartes[rang]!.cle, dans), dans);
    if ('panne' in resultat) {
      setPanne(panneDuPartage(resultat.panne, combien, true));
    } else if (action === 'enregistrer') {
      setFait(dans);
      onEnregistre?.(dans);
    } else if (combien === 1 || serie.current === commencee) {
      apresLaCarte(rang);
    }
  };
  const apresLaCarte = (rang: number) => {
    if (rang + 1 < combien) {
      setSuivante(rang + 1);
      setMontree(rang + 1);
    } else {
      setSuivante(null);
      onPartage();
    }
  };
  const enTexte = async (action: Action, { brut }: TexteDuPartage): Promise<void> => {
    if (action === 'partager') {
      await partagerLeTexte(brut);
      onPartage();
      return;
    }
    const copie = await copierUnTexte(brut);
    if ('phrase' in copie) setPanne(copie.phrase);
    else setFait('texte');
  };
  const agir = async (action: Action) => {
    if (enCours) return;
    setEnCours(action);
    setPanne('');
    try {
      if (format !== 'texte') await image(action, format);
      else if (texte) await enTexte(action, texte);
    } catch (erreur) {
      setPanne(phraseDeLaPanne(action, erreur, combien, true));
    } finally {
      setEnCours(null);
    }
  };

  return (
    <View>
      {fait && (
        <MessageDansLaFeuille
          texte={fait === 'texte' ? MESSAGE_LISTE_COPIEE : messageDesFormatsEnregistres(fait, combien)}
          style={styles.message}
        />
      )}
      <Apercu
        cartes={cartes}
        montree={montree}
        format={format}
        texte={texte}
        reglages={interrupteurs.length}
        opacite={opacite}
        onAvancer={avancer}
      />
      {combien > 1 && <Pagination combien={combien} montree={montree} />}
      <Onglets formats={formats} choisi={format} onChoisir={choisir} />
      {interrupteurs.map((reglage, rang) => (
        <Interrupteur
          key={reglage.cle}
          {...reglage}
          premier={rang === 0}
          onChange={(valeur) => {
            reglage.onChange(valeur);
            reparaitre();
          }}
        />
      ))}
      {panne !== '' && <Alerte annoncer texte={panne} style={styles.panne} />}
      <View style={styles.gestes}>
        <BoutonEnregistrer
          format={format}
          fait={fait === format}
          eteint={enCours !== null}
          onPress={() => agir('enregistrer')}
        />
        <BoutonPlein
          libelle={libelleDePartager(format, combien, suivante)}
          enCours={enCours === 'partager' || (enCours && format !== 'texte') ? 'Préparation…' : null}
          onPress={() => agir('partager')}
          style={styles.plein}
        />
      </View>
      <HorsChamp>
        {cartes.flatMap(({ cle, dessiner }) =>
          FORMATS_D_IMAGE.map((dans) => (
            <ACapturer key={`${cle}:${dans}`} vue={vues(cle, dans)}>
              <CarteHorsChamp dessiner={dessiner} format={dans} />
            </ACapturer>
          )),
        )}
      </HorsChamp>
    </View>
  );
}

const FORMATS_D_IMAGE: readonly FormatDImage[] = ['story', 'carre'];

/** Drawn again when its owner changes it, not at each step of the sheet. */
const CarteHorsChamp = memo(({ dessiner, format }: { dessiner: Dessiner; format: FormatDImage }) =>
  dessiner(format, 1 / PixelRatio.get()),
);

/** What is drawn to be captured, by card and format. */
function useVues(): (cle: string, format: FormatDImage) => Vue {
  const vues = useRef(new Map<string, Vue>());
  return (cle, format) => {
    const nom = `${cle}:${format}`;
    const vue = vues.current.get(nom) ?? nouvelleVue();
    vues.current.set(nom, vue);
    return vue;
  };
}

// ---------------------------------------------------------------------------
// The preview
// ---------------------------------------------------------------------------

interface ProprietesDeLApercu {
  cartes: readonly CarteDuPartage[];
  montree: number;
  format: FormatDuPartage;
  texte: TexteDuPartage | null;
  /** How many rows the sheet needs besides. */
  reglages: number;
  opacite: Animated.Value;
  /** To the next card, or the next format of one card alone. */
  onAvancer: (de: 1 | -1) => void;
}

function Apercu({ cartes, montree, format, texte, reglages, opacite, onAvancer }: ProprietesDeLApercu) {
  const gestes = useGlissement(onAvancer);
  const dans = format === 'carre' ? 'carre' : 'story';
  const echelle = useEchelle(dans, reglages, cartes.length > 1);
  if (format === 'texte' && texte) {
    return (
      <Animated.View {...gestes} aria-hidden style={[styles.apercu, TIRE_AU_DOIGT, { opacity: opacite }]}>
        <ApercuDuTexte texte={texte} />
      </Animated.View>
    );
  }
  const carte = cartes[montree];
  const plusieurs = cartes.length > 1;
  return (
    <Animated.View
      {...gestes}
      {...(plusieurs ? enCarrousel(cartes, montree, onAvancer) : { 'aria-hidden': true })}
      style={[styles.apercu, TIRE_AU_DOIGT, plusieurs && styles.carrousel, { opacity: opacite }]}
    >
      {plusieurs && <Voisine carte={cartes[montree - 1]} format={dans} echelle={echelle} />}
      <View style={styles.carte}>{carte?.dessiner(dans, echelle)}</View>
      {plusieurs && <Voisine carte={cartes[montree + 1]} format={dans} echelle={echelle} />}
    </Animated.View>
  );
}

/** As large as the rest of the sheet leaves room for. */
function useEchelle(format: FormatDImage, reglages: number, plusieurs: boolean): number {
  const { width, height } = useWindowDimensions();
  const pris = Math.max(0, reglages - 1) * partage.reglages.ligne + (plusieurs ? partage.carrousel.pagination : 0);
  const hauteur = borner(height - partage.reserve - pris, partage.hauteurMin, partage.hauteurMax);
  const largeur = width - 2 * FEUILLE.padHorizontal;
  const { largeur: entiere, formats } = CARTES_DE_LA_CARTOGRAPHIE;
  return format === 'carre'
    ? Math.min(largeur, partage.partDuCarre * hauteur) / entiere
    : Math.min(hauteur / formats.story.hauteur, largeur / entiere);
}

/** One element for a screen reader, which goes from card to card. */
function enCarrousel(cartes: readonly CarteDuPartage[], montree: number, onAvancer: (de: 1 | -1) => void) {
  return {
    accessible: true,
    role: 'slider',
    'aria-label': libelleDeLaCarteDuCarrousel(montree, cartes.length, cartes[montree]?.lu),
    'aria-valuemin': 1,
    'aria-valuemax': cartes.length,
    'aria-valuenow': montree + 1,
    accessibilityActions: [{ name: 'increment' }, { name: 'decrement' }],
    onAccessibilityAction: ({ nativeEvent }: { nativeEvent: { actionName: string } }) =>
      onAvancer(nativeEvent.actionName === 'increment' ? 1 : -1),
    // A browser has no such actions.
    tabIndex: 0,
    onKeyDown: ({ nativeEvent }: { nativeEvent: { key: string } }) => {
      if (nativeEvent.key === 'ArrowRight') onAvancer(1);
      if (nativeEvent.key === 'ArrowLeft') onAvancer(-1);
    },
  } as const;
}

function Voisine({ carte, format, echelle }: { carte?: CarteDuPartage; format: FormatDImage; echelle: number }) {
  const reduite = echelle * partage.carrousel.partDesVoisines;
  return (
    <View style={[styles.voisine, { width: CARTES_DE_LA_CARTOGRAPHIE.largeur * reduite }]}>
      {carte?.dessiner(format, reduite)}
    </View>
  );
}

/** Keeps every touch that begins on the preview. */
function useGlissement(onAvancer: (de: 1 | -1) => void) {
  const avancer = useGeste(onAvancer);
  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onMoveShouldSetPanResponder: () => true,
      onPanResponderTerminationRequest: () => false,
      onPanResponderRelease: (_, { dx, dy }) => {
        if (Math.abs(dx) < partage.glissement || Math.abs(dx) <= Math.abs(dy)) return;
        avancer(dx < 0 ? 1 : -1);
      },
    }),
  );
  return panHandlers;
}

function ApercuDuTexte({ texte }: { texte: TexteDuPartage }) {
  return (
    <View style={styles.texte}>
      <Text style={styles.ligneDuTexte}>Mes envies :</Text>
      {texte.blocs.map(({ cle, ligne, lieu }) => (
        <Text key={cle} style={styles.ligneDuTexte}>
          {ligne}
          {lieu !== '' && <Text style={styles.lieu}>{`\n${lieu}`}</Text>}
        </Text>
      ))}
    </View>
  );
}

function Pagination({ combien, montree }: { combien: number; montree: number }) {
  return (
    <View aria-hidden style={styles.pagination}>
      {Array.from({ length: combien }, (_, rang) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a mark is nothing but its place.
        <View key={rang} style={rang === montree ? styles.marqueActive : styles.marque} />
      ))}
    </View>
  );
}

// ---------------------------------------------------------------------------
// Under the preview
// ---------------------------------------------------------------------------

interface ProprietesDesOnglets {
  formats: readonly { cle: FormatDuPartage; libelle: string }[];
  choisi: FormatDuPartage;
  onChoisir: (format: FormatDuPartage) => void;
}

function Onglets({ formats, choisi, onChoisir }: ProprietesDesOnglets) {
  return (
    <View role="tablist" style={styles.onglets}>
      {formats.map(({ cle, libelle }) => (
        <Pressable
          key={cle}
          role="tab"
          aria-selected={cle === choisi}
          onPress={() => onChoisir(cle)}
          style={styles.onglet}
        >
          <Text style={[styles.libelleDOnglet, cle === choisi && styles.ongletChoisi]}>{libelle}</Text>
          <View style={[styles.traitDOnglet, cle === choisi && styles.traitChoisi]} />
        </Pressable>
      ))}
    </View>
  );
}

function Interrupteur({
  libelle,
  precision,
  valeur,
  eteint = false,
  premier,
  onChange,
}: Omit<ReglageDuPartage, 'cle'> & { premier: boolean }) {
  return (
    <View
      aria-disabled={eteint}
      style={[styles.interrupteur, premier && styles.premierInterrupteur, eteint && styles.eteint]}
    >
      <View style={styles.textes}>
        <Text style={styles.libelle}>{libelle}</Text>
        {precision ? <Text style={styles.precision}>{precision}</Text> : null}
      </View>
      <Bascule parle={libelle} valeur={valeur} eteint={eteint} onChange={onChange} />
    </View>
  );
}

const GESTES: Record<'image' | 'texte', { role: RoleDIcone; aFaire: string; fait: string }> = {
  image: { role: 'enregistrerLImage', aFaire: 'Enregistrer dans tes photos', fait: 'Enregistrée dans tes photos' },
  texte: { role: 'copier', aFaire: 'Copier la liste', fait: 'Liste copiée' },
};

interface ProprietesDuBouton {
  format: FormatDuPartage;
  fait: boolean;
  eteint: boolean;
  onPress: () => void;
}

function BoutonEnregistrer({ format, fait, eteint, onPress }: ProprietesDuBouton) {
  const geste = GESTES[format === 'texte' ? 'texte' : 'image'];
  return (
    <Pressable
      role="button"
      aria-label={fait ? geste.fait : geste.aFaire}
      disabled={eteint}
      onPress={onPress}
      style={({ pressed }) => [styles.enregistrer, pressed && styles.appuye]}
    >
      <Icone role={fait ? 'coche' : geste.role} taille={partage.gestes.icone} />
    </Pressable>
  );
}

const { partage } = CARTES_DU_CARNET;
const { partage: rangee } = CARTOGRAPHIE;
const { pagination } = ACCUEIL.widget;

const styles = StyleSheet.create({
  plein: { flex: 1 },
  message: { marginBottom: partage.sousLeMessage },

  apercu: { alignItems: 'center' },
  carrousel: {
    flexDirection: 'row',
    justifyContent: 'center',
    gap: partage.carrousel.ecart,
    marginHorizontal: -FEUILLE.padHorizontal,
    overflow: 'hidden',
  },
  carte: { borderWidth: MESURES.filet, borderColor: COULEURS.bordure },
  voisine: { flexShrink: 0, opacity: partage.carrousel.voisines },
  texte: {
    gap: APERCU_DU_TEXTE.ecart,
    width: APERCU_DU_TEXTE.largeur,
    paddingTop: APERCU_DU_TEXTE.padHaut,
    paddingHorizontal: APERCU_DU_TEXTE.padCotes,
    paddingBottom: APERCU_DU_TEXTE.padBas,
    borderWidth: MESURES.filet,
    borderColor: COULEURS.bordure,
    borderRadius: APERCU_DU_TEXTE.rayon,
    backgroundColor: COULEURS.fondCarte,
  },
  ligneDuTexte: { ...TYPO.texteDesEnvies, color: COULEURS.textePrincipal },
  lieu: { color: COULEURS.texteCourant },

  pagination: {
    flexDirection: 'row',
    justifyContent: 'center',
    gap: pagination.ecart,
    marginTop: partage.carrousel.sousLeCarrousel,
  },
  marque: {
    width: pagination.point,
    height: pagination.point,
    borderRadius: pagination.point / 2,
    backgroundColor: pagination.autres,
  },
  marqueActive: {
    width: pagination.barre.largeur,
    height: pagination.barre.hauteur,
    borderRadius: pagination.barre.rayon,
    backgroundColor: pagination.active,
  },

  onglets: {
    flexDirection: 'row',
    justifyContent: 'center',
    gap: partage.formats.ecart,
    marginTop: partage.formats.haut,
  },
  onglet: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: partage.formats.ecartDuTrait,
    minWidth: partage.formats.zone,
    minHeight: partage.formats.zone,
  },
  libelleDOnglet: { ...TYPO.libelleBouton, color: COULEURS.texteSecondaire },
  ongletChoisi: { color: COULEURS.textePrincipal },
  traitDOnglet: { width: partage.formats.trait.largeur, height: partage.formats.trait.hauteur },
  traitChoisi: { backgroundColor: ROLES.choisi },

  interrupteur: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: rangee.ecartLigne,
    minHeight: rangee.ligne,
    paddingVertical: ESPACES.tresPetit,
    borderBottomWidth: MESURES.filet,
    borderBottomColor: COULEURS.bordure,
  },
  premierInterrupteur: {
    marginTop: rangee.hautDesReglages,
    borderTopWidth: MESURES.filet,
    borderTopColor: COULEURS.bordure,
  },
  eteint: { opacity: rangee.reglageEteint },
  textes: { flex: 1, gap: rangee.ecartTextes },
  libelle: { ...TYPO.libelleInterrupteur, color: COULEURS.textePrincipal },
  precision: { ...TYPO.precisionLigne, color: COULEURS.texteSecondaire },

  panne: { marginTop: partage.gestes.haut },
  gestes: { flexDirection: 'row', gap: partage.gestes.ecart, marginTop: partage.gestes.haut },
  enregistrer: {
    alignItems: 'center',
    justifyContent: 'center',
    width: partage.gestes.enregistrer,
    height: partage.gestes.enregistrer,
    borderWidth: BOUTONS.secondaire.filet,
    borderColor: COULEURS.bordure,
    borderRadius: BOUTONS.secondaire.rayon,
  },
  appuye: { backgroundColor: COULEURS.fondAppui },
});
