/** The settings that a restore leaves as they were on the phone. */
export const REGLAGE = {
  prenom: 'prenom',
  ecranPrenomVu: 'ecranPrenomVu',
  barreVisible: 'barreVisible',
  decouverte: 'decouverteDuJour',
  auteurDuJour: 'auteurDuJour',
  traceDuJour: 'traceDuJour',
  rappel: 'rappel',
  rappelPropose: 'rappelPropose',
  heureDesSeances: 'heureDesSeances',
  derniereSauvegarde: 'derniereSauvegarde',
  phraseDeLEnTete: 'phraseDeLEnTete',
  formatDuPartage: 'formatDuPartage',
  envoiDesPhotos: 'ia.envoiDesPhotos',
  modeDeLaPhoto: 'photo.mode',
  propositions: 'ia.propositions',
  propositionDuJour: 'ia.propositionDuJour',
  decouverteSansLivre: 'ia.decouverteSansLivre',
  decouvertesMontrees: 'ia.decouvertesMontrees',
  tonUnivers: 'ia.tonUnivers',
  epinglesDeLaVeine: 'ia.epinglesDeLaVeine',
  aEuUnLivre: 'bibliotheque.aEuUnLivre',
  derniereEnLigne: 'enLigne.derniere',
  apresChaqueChangement: 'enLigne.apresChaqueChangement',
  aussiSansWifi: 'enLigne.aussiSansWifi',
  nomDeLaBibliotheque: 'nomDeLaBibliotheque',
  embleme: 'embleme',
  photoDeProfil: 'photoDeProfil',
  dixiemeLivreVu: 'dixiemeLivreVu',
  premiereLectureVue: 'premiereLectureVue',
  lettreDuDimanche: 'lettreDuDimanche',
  ficheDeDemande: 'ficheDeDemande',
  apparence: 'apparence',
  adresseDuCompte: 'adresseDuCompte',
  suppressionDuCompte: 'suppressionDuCompte',
  widgetChoix: 'widget.choix',
  widgetEcranVerrouille: 'widget.ecranVerrouille',
  widgetMemoire: 'widget.memoire',
  resumesAttendus: 'resumesAttendus',
  commence: 'commence',
  livreRouvert: 'livreRouvert',
} as const;

const QUI_VOYAGENT: readonly string[] = [REGLAGE.prenom, REGLAGE.nomDeLaBibliotheque, REGLAGE.embleme];

/** The settings that never leave the phone, not even for the online copy. */
export const reglagesDuTelephone: readonly string[] = Object.values(REGLAGE).filter(
  (cle) => !QUI_VOYAGENT.includes(cle),
);

/** What was found, shown or drawn for the reader out of a library: all of it goes when that library is emptied. */
export const MEMOIRES_A_OUBLIER: readonly string[] = [
  REGLAGE.decouverte,
  REGLAGE.auteurDuJour,
  REGLAGE.traceDuJour,
  REGLAGE.propositionDuJour,
  REGLAGE.decouverteSansLivre,
  REGLAGE.decouvertesMontrees,
  REGLAGE.tonUnivers,
  REGLAGE.epinglesDeLaVeine,
  REGLAGE.ficheDeDemande,
  REGLAGE.lettreDuDimanche,
  REGLAGE.widgetMemoire,
  REGLAGE.resumesAttendus,
  REGLAGE.commence,
  REGLAGE.livreRouvert,
];
