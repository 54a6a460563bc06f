import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useLignesAuPlus } from '../controls/large-print';
import { glisser, useMouvementReduit } from '../controls/motion';
import { useTitreDePage } from '../controls/useTitreDePage';
import { Icone } from '../icons/Icone';
import { Pressable } from '../pieces/Pressable';
import { TexteAnime } from '../pieces/Text';
import { usePartQuiTient } from '../pieces/TitreQuiTient';
import { enTeteResserre, nomDeLaPageDOrigine, parleDeLEnTeteEnDeuxLignes, parleDuRetour } from '../rules/page-labels';
import { COULEURS } from '../tokens/colours';
import { ESPACES } from '../tokens/spacing';
import { TYPO } from '../tokens/type';

/** Open near the top of the page, tight once the reader has scrolled down. Times in milliseconds. */
export const EN_TETE_DE_PAGE = {
  repos: { hauteur: 76, rond: 44, titre: 24, interligne: 29 },
  resserre: { hauteur: 56, rond: 36, titre: 18, interligne: 22 },
  /** A header with a label has no title. */
  reposSansTitre: 64,
  ecartDuLibelle: 10,
  seuils: { serrer: 24, rouvrir: 4 },
  cote: 20,
  ecart: 14,
  entre: 2,
  provenance: 10,
  chevron: 18,
  action: 44,
  actionDebord: -10,
  filet: 1,
  debord: 4,
  duree: 200,
  fonduDuNom: 160,
} as const;

/** `suivre` takes every vertical offset of the page, and redraws it only when the header has to change. */
export function useEnTeteQuiSeResserre(): { resserre: boolean; suivre: (y: number) => void } {
  const [resserre, setResserre] = useState(false);
  const dernier = useRef(false);
  const [suivre] = useState(() => (y: number) => {
    const decide = enTeteResserre(dernier.current, y, EN_TETE_DE_PAGE.seuils);
    if (decide === dernier.current) return;
    dernier.current = decide;
    setResserre(decide);
  });
  return { resserre, suivre };
}

interface Proprietes {
  /** The name of the page that the reader came from. */
  provenance: string;
  titre?: string;
  onRetour: () => void;
  action?: ReactNode;
  resserre?: boolean;
  /** What kind of page this is, in place of the title. */
  libelle?: string;
  /** Takes the label's place while the header is tight. */
  nomResserre?: string;
}

export function EnTeteDePage({
  provenance,
  titre = '',
  onRetour,
  action,
  resserre = false,
  libelle = '',
  nomResserre = '',
}: Proprietes) {
  const titreDePage = useTitreDePage(titre);
  const entre = useResserrement(resserre);
  const { fontScale } = useWindowDimensions();
  const uneLigne = useLignesAuPlus(1);
  const { repos, resserre: serre } = EN_TETE_DE_PAGE;
  const { part, onLayout } = usePartQuiTient(titre, repos.titre, uneLigne === 1);
  const hauteur = entre(libelle ? EN_TETE_DE_PAGE.reposSansTitre : repos.hauteur, serre.hauteur);
  const rond = entre(repos.rond, serre.rond);
  const cercle = (
    <Animated.View style={[styles.rond, { width: rond, height: rond }]}>
      <Icone role="retour" taille={EN_TETE_DE_PAGE.chevron} cadre={EN_TETE_DE_PAGE.chevron} />
    </Animated.View>
  );

  return (
    <Animated.View
      style={[
        styles.enTete,
        libelle ? styles.avecLibelle : undefined,
        { minHeight: hauteur, borderBottomColor: entre(COULEURS.fondPage, COULEURS.bordure) },
      ]}
    >
      {libelle ? (
        <Pressable
          role="button"
          aria-label={parleDeLEnTeteEnDeuxLignes(libelle, provenance, nomResserre)}
          hitSlop={EN_TETE_DE_PAGE.debord}
          onPress={onRetour}
          style={styles.retourEnDeuxLignes}
        >
          {cercle}
          <View style={styles.lignes}>
            <TexteAnime numberOfLines={uneLigne} style={styles.origine}>
              {nomDeLaPageDOrigine(provenance)}
            </TexteAnime>
            <NomEnFondu nom={(resserre && nomResserre) || libelle} />
          </View>
        </Pressable>
      ) : (
        <>
          <Pressable
            role="button"
            aria-label={parleDuRetour(provenance)}
            hitSlop={EN_TETE_DE_PAGE.debord}
            onPress={onRetour}
          >
            {cercle}
          </Pressable>
          <View onLayout={onLayout} style={styles.mots}>
            <TexteAnime
              aria-hidden
              numberOfLines={1}
              style={[
                styles.provenance,
                { opacity: entre(1, 0), height: entre(EN_TETE_DE_PAGE.provenance * fontScale, 0) },
              ]}
            >
              {provenance}
            </TexteAnime>
            {titre !== '' && (
              <TexteAnime
                {...titreDePage}
                numberOfLines={uneLigne}
                style={[
                  styles.titre,
                  {
                    fontSize: entre(repos.titre * part, Math.min(repos.titre * part, serre.titre)),
                    lineHeight: entre(repos.interligne * part, Math.min(repos.interligne * part, serre.interligne)),
                  },
                ]}
              >
                {titre}
              </TexteAnime>
            )}
          </View>
        </>
      )}
      {action ? <View style={styles.action}>{action}</View> : null}
    </Animated.View>
  );
}

/** What lies between the open header and the tight one, as it goes from one to the other. */
function useResserrement(resserre: boolean) {
  const reduit = useMouvementReduit();
  const [progres] = useState(() => new Animated.Value(resserre ? 1 : 0));
  useEffect(() => {
    const mouvement = Animated.timing(progres, {
      toValue: resserre ? 1 : 0,
      duration: reduit ? 0 : EN_TETE_DE_PAGE.duree,
      easing: Easing.inOut(Easing.ease),
      // Sizes are laid out again at each step: the display side can't do that alone.
      useNativeDriver: false,
    });
    mouvement.start();
    return () => mouvement.stop();
  }, [resserre, reduit, progres]);
  return <T extends number | string>(repos: T, serre: T) =>
    progres.interpolate({ inputRange: [0, 1], outputRange: [repos, serre] as number[] | string[] });
}

function NomEnFondu({ nom }: { nom: string }) {
  const reduit = useMouvementReduit();
  const [opacite] = useState(() => new Animated.Value(1));
  const dernier = useRef(nom);
  useLayoutEffect(() => {
    if (nom === dernier.current) return;
    dernier.current = nom;
    opacite.setValue(reduit ? 1 : 0);
    if (!reduit) glisser(opacite, 1, EN_TETE_DE_PAGE.fonduDuNom).start();
  }, [nom, reduit, opacite]);
  return (
    <TexteAnime numberOfLines={useLignesAuPlus(1)} style={[styles.libelle, { opacity: opacite }]}>
      {nom}
    </TexteAnime>
  );
}

const styles = StyleSheet.create({
  enTete: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: EN_TETE_DE_PAGE.ecart,
    paddingVertical: ESPACES.tresPetit,
    paddingHorizontal: EN_TETE_DE_PAGE.cote,
    backgroundColor: COULEURS.fondPage,
    borderBottomWidth: EN_TETE_DE_PAGE.filet,
  },
  avecLibelle: { gap: EN_TETE_DE_PAGE.ecartDuLibelle },
  rond: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: EN_TETE_DE_PAGE.repos.rond / 2,
    backgroundColor: COULEURS.fondNote,
  },
  retourEnDeuxLignes: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: EN_TETE_DE_PAGE.ecartDuLibelle,
  },
  lignes: { flex: 1 },
  origine: { ...TYPO.retourEnPetit, color: COULEURS.texteSecondaire },
  libelle: { ...TYPO.libelleSousLeRetour, color: COULEURS.textePrincipal },
  mots: { flex: 1, gap: EN_TETE_DE_PAGE.entre },
  provenance: { ...TYPO.provenanceDEnTete, color: COULEURS.texteSecondaire, textTransform: 'uppercase' },
  titre: { ...TYPO.titreDEnTete, color: COULEURS.textePrincipal },
  action: {
    minWidth: EN_TETE_DE_PAGE.action,
    minHeight: EN_TETE_DE_PAGE.action,
    alignItems: 'center',
    justifyContent: 'center',
    marginRight: EN_TETE_DE_PAGE.actionDebord,
  },
});
