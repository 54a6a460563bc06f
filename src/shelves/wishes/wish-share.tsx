import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDerniere } from '../../design/controls/sheets';
import { Icone } from '../../design/icons/Icone';
import { ETAGERE } from '../../design/layout/shelves';
import { CARTE_DE_MES_ENVIES } from '../../design/layout/statistics';
import { teinteDe } from '../../design/pieces/binding';
import { COULEURS, FIXES } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';
import { POLICES } from '../../design/tokens/type';
import { FeuilleDePartage } from '../../sharing/FeuilleDePartage';
import { borner } from '../../store/rules/numbers';
import { CadreDeLaCarte, type ProprietesDeCarte, TexteDeLaCarte } from '../sharing/card-pieces';
import {
  type EnviePartagee,
  type EnvieSurLaCarte,
  laCarteDeMesEnvies,
  type PlanDeLaCarteDeMesEnvies,
  reglageDuLieuDesEnvies,
  texteDeMesEnvies,
} from './wish-share-plan';

const { etiquette, trait, story, carre, interligne, approcheDuNom, traitIcone } = CARTE_DE_MES_ENVIES;

const MOTS = { titre: 'Partager mes envies', lieu: 'Où le trouver' } as const;

const LIGNES = { titre: 3, auteurs: 2, titreDuDos: 4 } as const;

interface ProprietesDeLaFeuille {
  /** Null while the sheet is closed. */
  envies: readonly EnviePartagee[] | null;
  onFermer: () => void;
}

export function FeuilleDePartageDesEnvies({ envies, onFermer }: ProprietesDeLaFeuille) {
  const choisies = useDerniere(envies) ?? [];
  // Places are given for one choice of wishes only: the next opening starts without them.
  const [avecLesLieux, setAvecLesLieux] = useState<typeof envies>(null);
  const reglage = reglageDuLieuDesEnvies(choisies);
  const avecLieu = avecLesLieux === choisies && !reglage.eteint;
  return (
    <FeuilleDePartage
      entree={choisies.length > 0}
      visible={envies !== null}
      titre={MOTS.titre}
      dessiner={(format, echelle) => (
        <CarteDeMesEnvies
          carte={laCarteDeMesEnvies(choisies, { format, avecLieu })}
          format={format}
          echelle={echelle}
        />
      )}
      texte={texteDeMesEnvies(choisies, { avecLieu })}
      reglages={[
        {
          ...reglage,
          cle: 'lieu',
          libelle: MOTS.lieu,
          valeur: avecLieu,
          onChange: (avec) => setAvecLesLieux(avec ? choisies : null),
        },
      ]}
      onFermer={onFermer}
    />
  );
}

// ---------------------------------------------------------------------------
// The drawn card
// ---------------------------------------------------------------------------

function CarteDeMesEnvies({ carte, format = 'story', echelle = 1 }: ProprietesDeCarte<PlanDeLaCarteDeMesEnvies>) {
  const Corps = format === 'story' ? LesRangees : LesColonnes;
  return (
    <CadreDeLaCarte format={format} echelle={echelle}>
      <View style={{ gap: trait[format].haut * echelle }}>
        <TexteDeLaCarte
          police={POLICES.texte700}
          couleur={COULEURS.texteSecondaire}
          corps={etiquette[format]}
          approche={etiquette.approche}
          echelle={echelle}
        >
          {carte.etiquette.toLocaleUpperCase('fr')}
        </TexteDeLaCarte>
        <View style={[styles.trait, { width: trait[format].largeur * echelle, height: trait.epaisseur * echelle }]} />
      </View>
      <Corps carte={carte} echelle={echelle} />
    </CadreDeLaCarte>
  );
}

interface ProprietesDuCorps {
  carte: PlanDeLaCarteDeMesEnvies;
  echelle: number;
}

/** Under the label and above the foot, at the least. */
const HAUTEUR_DU_CORPS = { story: 1100, carre: 720 } as const;

type Mesures = Record<
  'largeur' | 'interligne' | 'titre' | 'auteur' | 'lieu' | 'icone' | 'ecartLieu' | 'avantLeLieu',
  number
>;

/** How many lines the texts of a wish may take in this height: long ones are cut rather than run over the foot. */
function lignesPour({ lieu }: EnvieSurLaCarte, mesures: Mesures, ecart: number, hauteur: number) {
  const ligneDAuteurs = mesures.auteur * interligne.texte;
  const ligneDeTitre = mesures.titre * mesures.interligne;
  const reste =
    hauteur - ecart - ligneDAuteurs - (lieu ? ecart + mesures.avantLeLieu + mesures.lieu * interligne.texte : 0);
  const titre = borner(Math.floor(reste / ligneDeTitre), 1, LIGNES.titre);
  return { titre, auteurs: reste - titre * ligneDeTitre >= ligneDAuteurs ? LIGNES.auteurs : 1 };
}

function LesRangees({ carte, echelle }: ProprietesDuCorps) {
  const tailles = { ...story, ...(carte.serree && story.serree) };
  const largeur = ETAGERE.partage.story.largeurUtile - tailles.dos.largeur - tailles.ecartRangee;
  const mesures = { ...tailles, largeur, interligne: interligne.titre };
  const autres = carte.autres === '' ? 0 : story.avantAutres + story.autres * interligne.texte;
  const hauteur = (HAUTEUR_DU_CORPS.story - autres + mesures.ecartLivres) / carte.livres.length - mesures.ecartLivres;
  return (
    <View style={[styles.corps, styles.auMilieu, { gap: story.avantAutres * echelle }]}>
      <View style={{ gap: mesures.ecartLivres * echelle }}>
        {carte.livres.map((envie) => (
          <View key={envie.cle} style={[styles.ligne, { gap: mesures.ecartRangee * echelle }]}>
            <Dos envie={envie} dos={mesures.dos} echelle={echelle} />
            <View style={[styles.corps, { gap: story.ecartTextes * echelle }]}>
              <Textes
                envie={envie}
                mesures={mesures}
                lignes={lignesPour(envie, mesures, story.ecartTextes, hauteur)}
                echelle={echelle}
              />
            </View>
          </View>
        ))}
      </View>
      <Secondaire texte={carte.autres} corps={story.autres} echelle={echelle} />
    </View>
  );
}

function LesColonnes({ carte, echelle }: ProprietesDuCorps) {
  const { largeur } = carre.dos;
  const mesures = { ...carre, largeur, interligne: interligne.titreCarre, avantLeLieu: 0 };
  const autres = carte.autres === '' ? 0 : carre.ecartColonne + carre.autres * interligne.texte;
  const hauteur = HAUTEUR_DU_CORPS.carre - autres - carre.dos.hauteur - carre.ecartColonne;
  return (
    <View style={[styles.corps, { gap: carre.ecartColonne * echelle }]}>
      <View style={[styles.colonnes, { gap: carre.ecartColonnes * echelle }]}>
        {carte.livres.map((envie) => (
          <View key={envie.cle} style={{ width: largeur * echelle, gap: carre.ecartColonne * echelle }}>
            <Dos envie={envie} dos={carre.dos} echelle={echelle} />
            <Textes
              envie={envie}
              mesures={mesures}
              lignes={lignesPour(envie, mesures, carre.ecartColonne, hauteur)}
              echelle={echelle}
            />
          </View>
        ))}
      </View>
      <Secondaire texte={carte.autres} corps={carre.autres} echelle={echelle} />
    </View>
  );
}

interface ProprietesDesTextes {
  envie: EnvieSurLaCarte;
  mesures: Mesures;
  lignes: { titre: number; auteurs: number };
  echelle: number;
}

function Textes({ envie: { titre, auteurs, lieu }, mesures, lignes, echelle }: ProprietesDesTextes) {
  const { largeur, icone, ecartLieu } = mesures;
  return (
    <>
      <TexteDeLaCarte
        motsEntiers
        police={POLICES.titre500}
        couleur={COULEURS.textePrincipal}
        corps={mesures.titre}
        interligne={mesures.interligne}
        largeur={largeur}
        lignes={lignes.titre}
        echelle={echelle}
      >
        {titre}
      </TexteDeLaCarte>
      <Secondaire texte={auteurs} corps={mesures.auteur} largeur={largeur} lignes={lignes.auteurs} echelle={echelle} />
      {lieu && (
        <View style={[styles.ligne, { gap: ecartLieu * echelle, marginTop: mesures.avantLeLieu * echelle }]}>
          <Icone
            role={lieu.type === 'site' ? 'lien' : 'lieu'}
            couleur={COULEURS.texteSecondaire}
            taille={icone * echelle}
            cadre={icone * echelle}
            trait={traitIcone}
          />
          <Secondaire texte={lieu.ligne} corps={mesures.lieu} largeur={largeur - icone - ecartLieu} echelle={echelle} />
        </View>
      )}
    </>
  );
}

function Secondaire({
  texte,
  ...mesures
}: {
  texte: string;
  corps: number;
  echelle: number;
  largeur?: number;
  lignes?: number;
}) {
  return (
    <TexteDeLaCarte {...mesures} police={POLICES.texte400} couleur={COULEURS.texteSecondaire}>
      {texte}
    </TexteDeLaCarte>
  );
}

interface ProprietesDuDos {
  envie: EnvieSurLaCarte;
  dos: Record<keyof typeof story.dos, number>;
  echelle: number;
}

/** The cover of a wish, in the colour of its binding. */
function Dos({ envie, dos, echelle }: ProprietesDuDos) {
  const lettres = { largeur: dos.largeur - 2 * dos.padH, echelle };
  const couverture = {
    width: dos.largeur * echelle,
    height: dos.hauteur * echelle,
    paddingVertical: dos.padV * echelle,
    paddingHorizontal: dos.padH * echelle,
    borderRadius: dos.rayon * echelle,
    backgroundColor: teinteDe({ ...envie.pourLaTeinte, teinte: envie.teinte }),
  };
  return (
    <View style={[styles.dos, couverture]}>
      <TexteDeLaCarte
        {...lettres}
        motsEntiers
        police={POLICES.titre500}
        couleur={FIXES.papierSurUnLivre}
        corps={dos.titre}
        interligne={interligne.titreDuDos}
        lignes={LIGNES.titreDuDos}
      >
        {envie.titre}
      </TexteDeLaCarte>
      <TexteDeLaCarte
        {...lettres}
        police={POLICES.texte600}
        couleur={FIXES.filetSurUnLivre}
        corps={dos.nom}
        approche={dos.nom * approcheDuNom}
      >
        {envie.nom.toLocaleUpperCase('fr')}
      </TexteDeLaCarte>
    </View>
  );
}

const styles = StyleSheet.create({
  trait: { backgroundColor: ROLES.signal },
  corps: { flex: 1 },
  auMilieu: { justifyContent: 'center' },
  ligne: { flexDirection: 'row', alignItems: 'center' },
  colonnes: { flexDirection: 'row' },
  dos: { justifyContent: 'space-between', overflow: 'hidden' },
});
