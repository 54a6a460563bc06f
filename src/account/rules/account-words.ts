/** The app without an account. */
export const MOTS_DE_LA_VERSION = {
  decouverte: 'Version découverte',
  manque: 'Pas de sauvegarde en ligne, pas d’IA',
  parleDeLaCarte: 'Sur ce téléphone seulement. Pas de sauvegarde en ligne, pas d’IA. Ouvre la version découverte',
  phrase: 'Tes livres, ton carnet, tes étagères et tes séances, sur ce téléphone seulement.',
  complete: 'La version complète',
  avecTonAdresse: 'Avec ton adresse e-mail :',
  gains: [
    'ta bibliothèque gardée à l’abri en ligne ;',
    'les fonctions IA ;',
    'ton profil : ton prénom, ton emblème, ce que tu aimes lire.',
  ],
  aide: 'Une minute, sans mot de passe.',
} as const;

export const MOTS_DU_COMPTE = {
  gains: 'Pour ne pas perdre ta bibliothèque si tu changes de téléphone, et pour les fonctions IA.',
  creer: 'Créer mon compte',
  dejaUn: 'J’ai déjà un compte',
  surtitreCreer: 'Créer mon compte',
  surtitreDejaUn: 'J’ai déjà un compte',
  titreDejaUn: 'À quelle adresse est ton compte ?',
  chapeauDejaUn: 'On t’envoie un code, et ta bibliothèque revient sur ce téléphone.',
  cree: 'Ton compte est créé. Ta bibliothèque part en ligne : tu peux continuer.',
  titreCompteExistant: 'Cette adresse a déjà un compte',
  phraseCompteExistant: 'Sa bibliothèque revient sur ce téléphone.',
  titreAucunCompte: 'Aucun compte à cette adresse',
  phraseAucunCompte:
    'Ton compte est peut-être à une autre adresse. Ou tu peux le créer avec celle-ci : ta bibliothèque partira en ligne.',
  autreAdresse: 'Essayer une autre adresse',
} as const;

/** What the reader is told of a backup file before it takes the place of the library. */
export const MOTS_DU_FICHIER_RETROUVE = {
  revenir: 'Revenir',
  rangee: (quand: string) => `Rangée ${quand}`,
  sauvegardeDu: (jour: string) => `Sauvegarde du ${jour}`,
  enRoute: 'Ton fichier arrive…',
  titreVide: 'Rien à retrouver ici',
  phraseVide: 'Cette sauvegarde ne contient ni livre ni envie.',
  titreIllisible: 'Ce fichier ne se lit pas',
  rienDeRetrouve: 'Rien n’a été retrouvé.',
  autreFichier: 'Choisir un autre fichier',
  titreRevenue: 'Ta bibliothèque est revenue',
  continuer: 'Continuer',
} as const;
