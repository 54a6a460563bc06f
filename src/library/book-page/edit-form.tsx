/*
 * Draws the form in which one book record is corrected, for an owned book as well as for a wish.
 * Two versions of the record travel down together: the stored one decides which editions are
 * listed and serves for comparison, the working copy fills the fields. The components here keep no
 * draft of their own: an edit goes up as a partial change through `modification`, and comes back
 * as new props along with the faults to show. Editions are matched across both versions by id, and
 * `id:field` is the common key for an edition's faults and for the places reported through
 * `partie`.
 */
import { Children, type ReactNode, type RefCallback, type RefObject, useEffect, useRef } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { BoutonBrique, BoutonContour } from '../../design/controls/buttons';
import { ChampDepuisQuand } from '../../design/controls/ChampDepuisQuand';
import { ChampEtiquettes, ChoixDeroulant } from '../../design/controls/choice-fields';
import { Champ, ChampNu, ErreurDeChamp } from '../../design/controls/fields';
import { useTexteAgrandi } from '../../design/controls/large-print';
import { choisirUneImage } from '../../design/controls/pickers';
import { useGeste } from '../../design/controls/useGeste';
import { FIN } from '../../design/layout/sessions';
import { Cadre, FICHE, SousTitreFiche, TexteVide, TYPO_FICHE } from '../../design/pages/page-frame';
import { Couverture } from '../../design/pieces/cover';
import { FonctionAVenir } from '../../design/pieces/markers';
import { SectionAFilet } from '../../design/pieces/SectionAFilet';
import { Text } from '../../design/pieces/Text';
import { LienSobre } from '../../design/pieces/text-pieces';
import { COULEURS } from '../../design/tokens/colours';
import { MODIFIER } from '../../design/tokens/controls';
import { ESPACES } from '../../design/tokens/spacing';
import { TYPO } from '../../design/tokens/type';
import { precisionDuStatut } from '../../home/rules/session-wording';
import {
  cadrerUneCouverture,
  LIBELLE_DU_CADRAGE,
  leScannerEstLa,
  PAS_SUR_CE_TELEPHONE,
} from '../../notebook/reading/document-scanner';
import { titreDesPersonnes } from '../../people/rules/author-wording';
import { ChampDuLieu } from '../../shelves/places/ChampDuLieu';
import { ChampDuMot } from '../../shelves/places/ChampDuMot';
import { PastilleEnvie } from '../../shelves/wishes/PastilleEnvie';
import { couvertureChoisie } from '../../store/files/photos-and-sounds';
import { chercherDesPersonnes } from '../../store/people/persons';
import { GENRES, SUPPORTS } from '../../store/rules/closed-lists';
import { MOTS_DE_LA_POSSESSION, raisonDeNePasRetirer } from '../../store/rules/forms';
import { LANGUES } from '../../store/rules/languages';
import type { EditionEnBase } from '../../store/rules/records';
import { estUnePossession, POSSESSIONS_ORDRE } from '../../store/rules/statuses';
import { joindre } from '../../store/rules/texts';
import { ChampDePersonnes } from '../pieces/ChampDePersonnes';
import { Etoiles, PastilleStatut } from '../pieces/status';
import { champDepuisQuand, questionDuDetail } from '../rules/loans';
import { type ChampDeLEdition, champsDeLEdition, enRangees, phraseDuSupport } from '../rules/page-sections';
import { editionsRangees, type FicheLue, identiteDe } from './book-record';
import type { CopieDeTravail, EditionEnSaisie, Modification, OeuvreEnSaisie } from './working-copy';

/**
 * `libelle` names a field and `aide` is its hint. The publication year needs both a long and a
 * short wording, because its field is narrow: the long one is the label, the short one the hint.
 */
const MOTS = {
  titre: 'Titre',
  titreOriginal: 'Titre original',
  transcription: 'Transcription',
  anneeDePublication: 'Année de publication',
  annee: 'Année',
  luEn: 'Lu en',
  aideDeLuEn: '« 2019 » ou « mars 2019 ».',
  monMot: 'MON MOT',
  ouLeTrouver: 'OÙ LE TROUVER',
  monImpression: 'MON IMPRESSION',
  ceQuIlALaisse: 'Ce que ce livre t’a laissé',
  leLivre: 'LE LIVRE',
  resume: 'Résumé',
  genre: 'Genre',
  sousGenre: 'Sous-genre',
  aideDuSousGenre: 'La nuance, en toutes lettres : « Thriller nordique »',
  langueDOrigine: 'Langue d’origine',
  serie: 'Série',
  aideDeLaSerie: 'Facultatif : « Les Rougon-Macquart »',
  mouvement: 'Mouvement',
  aideDuMouvement: 'Facultatif : « Réalisme russe », « Surréalisme »',
  themes: 'Thèmes',
  ajouterUnTheme: 'Ajouter un thème',
  corrigerLeNom: 'Le nom se corrige sur la fiche de l’auteur.',
  lEditionVisee: 'L’ÉDITION VISÉE',
  mesEditions: 'MES ÉDITIONS',
  sansEdition: 'Aucune édition enregistrée.',
  seraRetiree: 'sera retirée en enregistrant.',
  retablir: 'Rétablir',
  changerLaCouverture: 'Changer la couverture',
  ajouterUneCouverture: 'Ajouter une couverture',
  choisirDansMesPhotos: 'Choisir dans mes photos',
  retirerLaPhoto: 'Retirer la photo',
  traduction: 'Traduction',
  narration: 'Narration',
  possession: 'Possession',
  ouIlEstRange: 'Où il est rangé',
  aideDuRangement: 'Facultatif : « Salon · Étagère 2 »',
  retirerCetteEdition: 'Retirer cette édition',
} as const;

/**
 * The working copy holds a language by its label, so both language choices compare with these
 * strings and hand one of them back.
 */
const LIBELLES_DES_LANGUES = LANGUES.map(({ libelle }) => libelle);

/**
 * The Record type demands an entry for each field of an edition, so a field added to
 * `ChampDeLEdition` does not compile until it is named here. `enChiffres` picks the keyboard and
 * nothing more: the value remains text, and checking it is left to the faults.
 */
const CHAMPS_DE_L_EDITION: Readonly<Record<ChampDeLEdition, { libelle: string; aide?: string; enChiffres?: true }>> = {
  support: { libelle: 'Support' },
  editeur: { libelle: 'Maison d’édition' },
  anneeEdition: { libelle: MOTS.annee, enChiffres: true },
  langueEdition: { libelle: 'Langue de l’édition' },
  collection: { libelle: 'Collection' },
  format: { libelle: 'Format' },
  pages: { libelle: 'Pages', enChiffres: true },
  isbn: { libelle: 'ISBN' },
  dureeMinutes: { libelle: 'Durée', aide: 'En minutes', enChiffres: true },
};

/** What only a wish has. */
export type ChampDeLEnvie = 'mot' | 'lieu';

interface Proprietes {
  /**
   * The record as read. The list of editions, the authors' names and the reading status come from
   * here, so they do not follow what is being typed.
   */
  fiche: FicheLue;
  /**
   * `editions` is indexed by edition id and `retraits` lists the ids marked for removal. A stored
   * edition that is not in `retraits` must have its entry in `editions`: the form reads it without
   * checking.
   */
  copie: CopieDeTravail;
  /**
   * The way up for changes, and the source of `fautes`. A fault of the work is filed under the
   * field's name, such as `genre`; one of an edition under `id:field`.
   */
  modification: Modification;
  /**
   * Built by the caller and placed between the impression and the work; a wish does not show it.
   */
  carnet: ReactNode;
  /** Emptied as the form takes the reader there. */
  aRemplir: RefObject<ChampDeLEnvie | null>;
  /** Tells where an edition stands, or one of its fields. */
  partie: (cle: string) => RefCallback<View>;
  /**
   * Receives only the edition's id and returns nothing, unlike the photo library and the framing,
   * whose picture is awaited in `LaCouverture`.
   */
  onPhotographier: (editionId: string) => void;
}

/** The whole record, to be corrected. Nothing reaches the library before it is saved. */
export function FicheEnModification(props: Proprietes) {
  const { fiche, copie, modification, aRemplir, partie } = props;
  const { estUneEnvie } = fiche;
  // Ordered from the stored record, not from the copy, so a card does not change place while its
  // fields are edited. An edition marked for removal keeps its card too, which is where it can be
  // restored.
  const editions = editionsRangees(fiche);
  // What the sections on the work share. Spreading `copie` provides `oeuvre`; the sections then
  // send back only the fields they change.
  const deLOeuvre = { fiche, ...copie, fautes: modification.fautes, onChange: modification.changerLOeuvre };
  return (
    <>
      <LEnTete {...deLOeuvre} />
      {estUneEnvie ? <LEnvie {...deLOeuvre} aRemplir={aRemplir} /> : <LImpression {...deLOeuvre} />}
      {!estUneEnvie && props.carnet}
      <LOeuvre {...deLOeuvre} />
      <SectionAFilet>{titreDesPersonnes(copie.oeuvre.personnes.length)}</SectionAFilet>
      <ChampDePersonnes
        avecRole
        personnes={copie.oeuvre.personnes}
        onChange={(personnes) => modification.changerLOeuvre({ personnes })}
        chercher={chercherDesPersonnes}
        detailDe={identiteDe}
        aide={MOTS.corrigerLeNom}
      />

      <SectionAFilet compte={!estUneEnvie && editions.length > 1 ? editions.length : undefined}>
        {estUneEnvie ? MOTS.lEditionVisee : MOTS.mesEditions}
      </SectionAFilet>
      {!estUneEnvie && editions.length === 0 && <TexteVide>{MOTS.sansEdition}</TexteVide>}
      {editions.map((stockee) => (
        <View key={stockee.id} ref={partie(stockee.id)} style={styles.carte}>
          {copie.retraits.includes(stockee.id) ? (
            <EditionARetirer stockee={stockee} onRetablir={() => modification.retablir(stockee.id)} />
          ) : (
            <LEdition {...props} stockee={stockee} edition={copie.editions[stockee.id]!} />
          )}
        </View>
      ))}
    </>
  );
}

/** Any narrower, a choice would cut "Français". */
const LARGEUR_D_UN_CHAMP = 132;

/** Shares a line equally, as long as texts leave room for it. */
function Rangee({ children }: { children: ReactNode }) {
  // In large print the fields are stacked and both row styles are dropped. Otherwise each field
  // starts from a basis of 132 and grows: two of them share a line when it offers at least 264
  // plus the gap between them, and the second wraps below when it does not.
  const enColonne = useTexteAgrandi();
  return (
    <View style={!enColonne && styles.rangee}>
      {Children.map(children, (champ) => (
        <View style={!enColonne && styles.dansLaRangee}>{champ}</View>
      ))}
    </View>
  );
}

// ---------------------------------------------------------------------------
// The work
// ---------------------------------------------------------------------------

interface ProprietesDeLOeuvre {
  fiche: FicheLue;
  oeuvre: OeuvreEnSaisie;
  /**
   * The sections on the work read three of these: `anneePublication`, `luEn` and `genre`.
   */
  fautes: Modification['fautes'];
  /**
   * Takes just the fields that changed, `{ note }` for instance, not a whole work.
   */
  onChange: (champs: Partial<OeuvreEnSaisie>) => void;
}

/**
 * The names of the work's plain text fields, worked out from its type so that `champDe` cannot be
 * asked for a list such as `themes`. A field that is not text maps to `never`, which vanishes from
 * the union.
 */
type TexteDeLOeuvre = {
  /**
   * `-?` keeps `undefined` out of the resulting union. A text that may be undefined is left out as
   * well, since its type does not extend `string`; it has to be wired by hand.
   */
  [champ in keyof OeuvreEnSaisie]-?: OeuvreEnSaisie[champ] extends string ? champ : never;
}[keyof OeuvreEnSaisie];

/** What a text field needs to edit one text of the work. */
function champDe({ oeuvre, onChange }: ProprietesDeLOeuvre) {
  // Called in two steps: first with the props, then once for each field. `champ('serie')` gives
  // the current `oeuvre.serie` and a handler, ready to be spread into `Champ` or `ChampNu`.
  return (champ: TexteDeLOeuvre) => ({
    valeur: oeuvre[champ],
    // The computed key makes a change of one field: typing in the series sends `{ serie: texte }`
    // and leaves the other fields unmentioned.
    onChange: (texte: string) => onChange({ [champ]: texte }),
  });
}

/**
 * Mixes editable texts with two things that are only shown: the authors, who are changed further
 * down in the people field, and the status. The title is marked at fault as soon as it is blank or
 * only spaces, straight from the copy, without waiting for an entry in `fautes`.
 */
function LEnTete(props: ProprietesDeLOeuvre) {
  const { fiche, oeuvre, fautes } = props;
  const { livre, estUneEnvie, lectures } = fiche;
  const champ = champDe(props);
  const enColonne = useTexteAgrandi();
  // True for a book marked as read when none of its readings has an end, and the form then asks
  // when it was read. `every` is true on an empty list, so a read book without any reading is
  // asked too, while a single reading with an end is enough to hide the field. Since this looks at
  // the stored record, the field does not disappear while it is being filled.
  const sansDate = livre.etatLecture === 'Lu' && lectures.every(({ fin }) => !fin);
  return (
    <View style={styles.enTete}>
      <View role="heading" aria-level={1}>
        <ChampNu
          {...champ('titre')}
          libelle={MOTS.titre}
          enFaute={oeuvre.titre.trim() === ''}
          style={TYPO_FICHE.titre}
        />
      </View>
      <Rangee>
        <ChampNu
          {...champ('titreOriginal')}
          libelle={MOTS.titreOriginal}
          aide={MOTS.titreOriginal}
          style={styles.titreSecondaire}
        />
        <ChampNu
          {...champ('translitteration')}
          libelle={MOTS.transcription}
          aide={MOTS.transcription}
          style={styles.titreSecondaire}
        />
      </Rangee>
      <View style={[styles.auteursEtAnnee, enColonne && styles.enColonne]}>
        <View style={!enColonne && styles.part}>
          <SousTitreFiche>{livre.auteurs.join(' & ')}</SousTitreFiche>
        </View>
        <View style={styles.anneeEtStatut}>
          <ChampNu
            {...champ('anneePublication')}
            libelle={MOTS.anneeDePublication}
            aide={MOTS.annee}
            clavier="number-pad"
            enFaute={Boolean(fautes.anneePublication)}
            style={[styles.annee, enColonne && styles.anneeEnGrand]}
          />
          {estUneEnvie ? (
            <PastilleEnvie style={styles.statut} />
          ) : (
            <PastilleStatut etat={livre.etatLecture} precision={precisionDuStatut(livre)} style={styles.statut} />
          )}
        </View>
      </View>
      <ErreurDeChamp texte={fautes.anneePublication} />
      {sansDate && <Champ {...champ('luEn')} libelle={MOTS.luEn} aide={MOTS.aideDeLuEn} erreur={fautes.luEn} />}
    </View>
  );
}

/**
 * The two sections that only a wish has. They may have to take the focus on opening, when the
 * reader was sent here to fill one of them.
 */
function LEnvie({ oeuvre, onChange, aRemplir }: ProprietesDeLOeuvre & Pick<Proprietes, 'aRemplir'>) {
  // The keys must be those of `ChampDeLEnvie`, as `aRemplir` is used to index this object. The
  // object is new at each render, but the refs inside it are the same ones.
  const champs = { mot: useRef<TextInput>(null), lieu: useRef<TextInput>(null) };
  const allerAuChamp = useGeste(() => {
    // With `'lieu'` the place field takes the focus; with null nothing moves.
    if (aRemplir.current) champs[aRemplir.current].current?.focus();
    // Emptied once used, or the next time this section is mounted it would take the focus again
    // for a request already met.
    aRemplir.current = null;
  });
  // Runs after the first render is in place, when the fields have filled their refs. With no
  // dependencies it does not run again: a request written into `aRemplir` later waits for the next
  // mount.
  useEffect(allerAuChamp, []);
  return (
    <>
      <SectionAFilet>{MOTS.monMot}</SectionAFilet>
      <ChampDuMot valeur={oeuvre.mot ?? ''} onChange={(mot) => onChange({ mot })} champRef={champs.mot} />
      <SectionAFilet>{MOTS.ouLeTrouver}</SectionAFilet>
      <ChampDuLieu lieu={oeuvre.lieu} onChange={(lieu) => onChange({ lieu })} champRef={champs.lieu} />
    </>
  );
}

/**
 * The rating and the text are both fields of the work, so they go through the same `onChange` as
 * the title. This stands where a wish has `LEnvie`.
 */
function LImpression(props: ProprietesDeLOeuvre) {
  return (
    <>
      <SectionAFilet>{MOTS.monImpression}</SectionAFilet>
      <View style={styles.etoiles}>
        <Etoiles note={props.oeuvre.note} onNote={(note) => props.onChange({ note })} />
      </View>
      <Champ {...champDe(props)('impression')} libelle={MOTS.ceQuIlALaisse} lignes={3} />
    </>
  );
}

/**
 * Plain texts are wired by `champDe`; choices and tags hand over their own value and need their
 * own handler. Genre is the one field here with a place for its fault, so a rule that faults
 * another of them needs its message added as well.
 */
function LOeuvre(props: ProprietesDeLOeuvre) {
  const { oeuvre, fautes, onChange } = props;
  const champ = champDe(props);
  return (
    <>
      <SectionAFilet>{MOTS.leLivre}</SectionAFilet>
      <Champ {...champ('resume')} libelle={MOTS.resume} lignes={4} />
      <Cadre>
        <ChoixDeroulant
          libelle={MOTS.genre}
          valeurs={GENRES}
          choisie={oeuvre.genre}
          onChoisir={(genre) => onChange({ genre })}
        />
        <FauteDUnChoix texte={fautes.genre} />
        <Champ {...champ('sousGenre')} libelle={MOTS.sousGenre} aide={MOTS.aideDuSousGenre} />
        <ChoixDeroulant
          libelle={MOTS.langueDOrigine}
          valeurs={LIBELLES_DES_LANGUES}
          choisie={oeuvre.langueOriginale}
          onChoisir={(langueOriginale) => onChange({ langueOriginale })}
        />
        <Champ {...champ('serie')} libelle={MOTS.serie} aide={MOTS.aideDeLaSerie} />
        <Champ {...champ('mouvement')} libelle={MOTS.mouvement} aide={MOTS.aideDuMouvement} />
        <ChampEtiquettes
          libelle={MOTS.themes}
          mots={oeuvre.themes}
          onChange={(themes) => onChange({ themes })}
          aide={MOTS.ajouterUnTheme}
        />
      </Cadre>
    </>
  );
}

// ---------------------------------------------------------------------------
// An edition
// ---------------------------------------------------------------------------

function EditionARetirer({ stockee, onRetablir }: { stockee: EditionEnBase; onRetablir: () => void }) {
  // Taken from the stored edition, so the sentence names it as the library knows it, even if its
  // fields were edited before it was marked for removal.
  const { support, editeur, anneeEdition } = stockee;
  return (
    <Cadre style={styles.aRetirer}>
      <Text style={styles.phrase}>{`${joindre([support, editeur, anneeEdition])} ${MOTS.seraRetiree}`}</Text>
      <LienSobre libelle={MOTS.retablir} onPress={onRetablir} />
    </Cadre>
  );
}

interface ProprietesDeLEdition extends Proprietes {
  /** As the library has it. */
  stockee: EditionEnBase;
  /**
   * The same edition as `stockee`, as it stands in the form. Fields show this one; `stockee` gives
   * the id and what to compare with.
   */
  edition: EditionEnSaisie;
}

/**
 * One edition card: cover, fields by rows, translators, readers for audio, then possession unless
 * the record is a wish.
 */
function LEdition(props: ProprietesDeLEdition) {
  const { stockee, edition, modification } = props;
  // Ties changes to this edition's id, so that what lies below only has to name the fields.
  const changer = (champs: Partial<EditionEnSaisie>) => modification.changerLEdition(stockee.id, champs);
  // Draws the people of one role. `personnes` is sent as a whole, so the other role must be copied
  // along: changing the readers without the spread would send an object that has lost its
  // translators.
  const personnes = (libelle: string, role: 'Traducteur' | 'Lecteur') => (
    <View style={styles.personnes}>
      <Text style={styles.libelle}>{libelle}</Text>
      <ChampDePersonnes
        personnes={edition.personnes[role]}
        onChange={(liste) => changer({ personnes: { ...edition.personnes, [role]: liste } })}
        roleDonne={role}
        chercher={chercherDesPersonnes}
        detailDe={identiteDe}
      />
    </View>
  );
  // The rows follow the support chosen in the form, not the stored one, so switching to audio
  // rearranges the card at once and brings up the readers. Switching away hides them but clears
  // nothing here: the list is still in the copy. Each field's view is reported under `id:field`,
  // the key its fault is filed under.
  return (
    <>
      <LaCouverture {...props} />
      <Cadre>
        {enRangees(champsDeLEdition(edition.support)).map((rangee) => (
          <Rangee key={rangee[0]}>
            {rangee.map((champ) => (
              <View key={champ} ref={props.partie(`${stockee.id}:${champ}`)}>
                <UnChamp {...props} champ={champ} onChange={(texte) => changer({ [champ]: texte })} />
              </View>
            ))}
          </Rangee>
        ))}
        {personnes(MOTS.traduction, 'Traducteur')}
        {edition.support === 'Audio' && personnes(MOTS.narration, 'Lecteur')}
        {!props.fiche.estUneEnvie && <LaPossession {...props} onChange={changer} />}
      </Cadre>
    </>
  );
}

/**
 * Three sources for a picture: the camera, which is the caller's business, the photo library and
 * the framing, which are awaited here. Where framing is not available, its button gives way to a
 * mention with the reason. Removing appears only when the copy has a photo.
 */
function LaCouverture({ fiche, stockee, edition, modification, onPhotographier }: ProprietesDeLEdition) {
  // The copy is spread last and wins over the stored edition. Removing the photo relies on it: the
  // empty `couverturePhoto` of the copy hides the stored one, and the preview changes before
  // anything is saved. An empty result means there is no cover, hence the wording of the first
  // button.
  const couverture = couvertureChoisie({ ...stockee, ...edition });
  // Receives a choice already under way. The id is bound now, so the picture lands on the edition
  // it was asked for, however long the choice takes. A null result is passed on as it is, and
  // `poserLaCouverture` has to deal with it.
  const prendre = async (choix: Promise<string | null>) => modification.poserLaCouverture(stockee.id, await choix);
  return (
    <View style={styles.couverture}>
      <Couverture livre={{ ...fiche.livre, couverture }} largeur={LARGEUR_DE_LA_COUVERTURE} avecTitre={false} />
      <View style={styles.boutons}>
        <BoutonContour
          moyen
          picto="photo"
          libelle={couverture === '' ? MOTS.ajouterUneCouverture : MOTS.changerLaCouverture}
          onPress={() => onPhotographier(stockee.id)}
        />
        <BoutonContour
          moyen
          picto="phototheque"
          libelle={MOTS.choisirDansMesPhotos}
          onPress={() => prendre(choisirUneImage())}
        />
        {leScannerEstLa() ? (
          <BoutonContour moyen libelle={LIBELLE_DU_CADRAGE} onPress={() => prendre(cadrerUneCouverture())} />
        ) : (
          <FonctionAVenir libelle={LIBELLE_DU_CADRAGE} raison={PAS_SUR_CE_TELEPHONE} />
        )}
        {edition.couverturePhoto ? (
          <LienSobre
            libelle={MOTS.retirerLaPhoto}
            onPress={() => modification.changerLEdition(stockee.id, { couverturePhoto: '' })}
          />
        ) : null}
      </View>
    </View>
  );
}

/**
 * Declared below the component that uses it, which works because it is read at render time, once
 * the module has been evaluated.
 */
const LARGEUR_DE_LA_COUVERTURE = 64;

/**
 * Picks the control for one field: a closed choice for the language and for the support, a text
 * field for the rest. `onChange` is already tied to the field, so each control just hands back its
 * text.
 */
function UnChamp({
  fiche,
  stockee,
  edition,
  modification,
  champ,
  onChange,
}: ProprietesDeLEdition & { champ: ChampDeLEdition; onChange: (texte: string) => void }): ReactNode {
  const { libelle, aide, enChiffres } = CHAMPS_DE_L_EDITION[champ];
  // For the ISBN of an edition whose id is `e1`, this reads `fautes['e1:isbn']`; undefined means
  // no fault.
  const erreur = modification.fautes[`${stockee.id}:${champ}`];
  const choix = { libelle, choisie: edition[champ], onChoisir: onChange };
  if (champ === 'langueEdition') return <ChoixDeroulant {...choix} valeurs={LIBELLES_DES_LANGUES} />;
  // From here on only the support is left. Numbers such as the pages are edited as text too, and
  // `enChiffres` being true or absent gives the keyboard or undefined.
  if (champ !== 'support') {
    return (
      <Champ
        libelle={libelle}
        aide={aide}
        valeur={edition[champ]}
        onChange={onChange}
        clavier={enChiffres && 'number-pad'}
        erreur={erreur}
      />
    );
  }
  // True when the choice crosses the line between audio and the rest, in either direction. Stored
  // as audio and now something else, it is true; changed from one non-audio support to another,
  // false; put back to the stored support, false again.
  const devientAudio = (edition.support === 'Audio') !== (stockee.support === 'Audio');
  // The sentence is about the change from what is stored, hence `stockee` and not the edition
  // being edited. Empty when the line is not crossed.
  const phrase = devientAudio ? phraseDuSupport(fiche.livre, stockee) : '';
  return (
    <>
      <ChoixDeroulant {...choix} valeurs={SUPPORTS} avecVide={false} aide={phrase} />
      <FauteDUnChoix texte={erreur} />
    </>
  );
}

/** A choice has no place for it: it stands right under, where other fields show theirs. */
function FauteDUnChoix({ texte }: { texte: string | undefined }) {
  // Returns before the wrapper, not just before the text: its negative top margin pulls the
  // message up into the gap under the choice, and without a message it would still shift the
  // layout.
  if (!texte) return null;
  return (
    <View style={styles.fauteDUnChoix}>
      <ErreurDeChamp texte={texte} />
    </View>
  );
}

/** Where the copy is, and whether it stays on the record. */
function LaPossession({
  fiche,
  stockee,
  edition,
  modification,
  partie,
  onChange,
}: ProprietesDeLEdition & { onChange: (champs: Partial<EditionEnSaisie>) => void }) {
  // A change of possession resets only `pretDepuis`. The other two stay in the copy even when
  // their field is hidden, so going from a loan to the shelf and back finds the same name again.
  const { tiers, emplacement, pretDepuis } = edition;
  // Narrows the copy's value to a known possession, or null, for the rules that need one. The
  // choice itself still gets the value as it is.
  const possession = estUnePossession(edition.possession) ? edition.possession : null;
  const faute = (champ: string) => modification.fautes[`${stockee.id}:${champ}`];
  // Decides which detail is asked: the other person, with the day it began, when `champ` is
  // `tiers`; otherwise where the book is kept.
  const question = questionDuDetail(possession);
  // Judged on the stored record, so edits in progress do not change the answer. An empty reason
  // allows removal; any other is shown under the greyed label that replaces the button.
  const raison = raisonDeNePasRetirer({
    edition: stockee,
    exemplaireId: fiche.exemplaire?.id,
    combien: fiche.editions.length,
  });
  return (
    <>
      <ChoixDeroulant
        libelle={MOTS.possession}
        valeurs={POSSESSIONS_ORDRE}
        libelles={MOTS_DE_LA_POSSESSION}
        avecVide={false}
        choisie={edition.possession}
        // A day belongs to the loan that it was chosen for.
        onChoisir={(choisie) => onChange({ possession: choisie, pretDepuis: undefined })}
      />
      <FauteDUnChoix texte={faute('possession')} />
      {question.champ === 'tiers' ? (
        <>
          <View ref={partie(`${stockee.id}:tiers`)}>
            <Champ
              libelle={question.libelle}
              aide={question.aide}
              valeur={tiers}
              onChange={(texte) => onChange({ tiers: texte })}
              erreur={faute('tiers')}
            />
          </View>
          <ChampDepuisQuand
            champ={champDepuisQuand({ choisie: pretDepuis, avant: stockee, possession })}
            onChoisir={(jour) => onChange({ pretDepuis: jour })}
          />
          <FauteDUnChoix texte={faute('pretDepuis')} />
        </>
      ) : (
        <Champ
          libelle={MOTS.ouIlEstRange}
          aide={MOTS.aideDuRangement}
          valeur={emplacement}
          onChange={(texte) => onChange({ emplacement: texte })}
        />
      )}
      {raison === '' ? (
        <BoutonBrique libelle={MOTS.retirerCetteEdition} onPress={() => modification.retirer(stockee.id)} />
      ) : (
        <View>
          <Text style={styles.eteint}>{MOTS.retirerCetteEdition}</Text>
          <Text style={styles.detail}>{raison}</Text>
        </View>
      )}
    </>
  );
}

/**
 * `anneeEnGrand` doubles the width of the year for large print and must come after `annee` in the
 * style array to override it.
 */
const styles = StyleSheet.create({
  enTete: { gap: FICHE.espaceLigneEntete },
  rangee: { flexDirection: 'row', flexWrap: 'wrap', columnGap: ESPACES.moyen },
  dansLaRangee: { flexGrow: 1, flexBasis: LARGEUR_D_UN_CHAMP },
  auteursEtAnnee: { flexDirection: 'row', alignItems: 'center', gap: ESPACES.moyen },
  enColonne: { flexDirection: 'column', alignItems: 'flex-start' },
  part: { flex: 1 },
  titreSecondaire: { ...TYPO.texteExemple, color: COULEURS.texteSecondaire },
  anneeEtStatut: { flexDirection: 'row', alignItems: 'center', gap: ESPACES.petit },
  statut: { alignSelf: 'center' },
  annee: { ...TYPO.texteLecture, width: FICHE.largeurAnnee, color: COULEURS.textePrincipal },
  anneeEnGrand: { width: 2 * FICHE.largeurAnnee },

  etoiles: { marginLeft: FIN.retraitEtoiles },
  carte: { marginBottom: FICHE.espaceEntreEditions },
  aRetirer: { backgroundColor: COULEURS.fondPage },
  phrase: { ...TYPO.texteLecture, color: COULEURS.texteCourant },
  couverture: { flexDirection: 'row', gap: ESPACES.grand },
  boutons: { flex: 1, gap: ESPACES.petit },
  personnes: { marginBottom: ESPACES.grand },
  libelle: { ...TYPO.libelleChamp, color: COULEURS.texteSecondaire },
  detail: { ...TYPO.detailLivre, color: COULEURS.texteSecondaire },
  fauteDUnChoix: { marginTop: -MODIFIER.espaceEntreChamps, marginBottom: MODIFIER.espaceEntreChamps },
  eteint: { ...TYPO.libelleBouton, color: COULEURS.filetPuce },
});
