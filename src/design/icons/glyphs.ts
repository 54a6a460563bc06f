/** An object is drawn thinner than a gesture; a few marks are drawn filled. */
type Nature = 'objet' | 'geste' | 'plein';

export interface TraceDIcone {
  nature: Nature;
  d: string;
  /** Always drawn filled, with the rest. */
  plein?: string;
}

/** Paths on a grid of 24 with its origin at the top left, about 2 units clear at each edge. */
export const ICONES_PAGELIN = {
  accueil: {
    nature: 'objet',
    d: 'M3.5 11.2L12 4l8.5 7.2M5.5 9.6V19a1 1 0 0 0 1 1h3.2v-5.5h4.6V20h3.2a1 1 0 0 0 1-1V9.6',
  },
  affiner: {
    nature: 'objet',
    d: 'M4 8h8M17 8h3M4 16h3M12 16h8M12 8a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0 -5 0zM7 16a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0 -5 0z',
  },
  alire: { nature: 'objet', d: 'M18.5 16.5H7.25a1.75 1.75 0 0 0 0 3.5H18.5V4H7.5a2 2 0 0 0-2 2v12.25' },
  bilan: { nature: 'objet', d: 'M4 20h16M7 16.5v-4M12 16.5V5.5M17 16.5V9' },
  calendrier: {
    nature: 'objet',
    d: 'M6 6h12a1.5 1.5 0 0 1 1.5 1.5v11A1.5 1.5 0 0 1 18 20H6a1.5 1.5 0 0 1-1.5-1.5v-11A1.5 1.5 0 0 1 6 6zM4.5 10.5h15M8.5 4v4M15.5 4v4',
  },
  carnet: {
    nature: 'objet',
    d: 'M6.5 4h10A1.5 1.5 0 0 1 18 5.5v13a1.5 1.5 0 0 1-1.5 1.5h-10zM9.5 4v16M12.5 8.5h2.5M12.5 12h2.5',
  },
  carnetARessorts: {
    nature: 'objet',
    d: 'M7 4h10.5A1.5 1.5 0 0 1 19 5.5v13a1.5 1.5 0 0 1-1.5 1.5H7zM4.5 7.5H9M4.5 12H9M4.5 16.5H9M12.5 9h3M12.5 12.5h3',
  },
  cartePliee: {
    nature: 'objet',
    d: 'M3.5 6.7L9.2 4.5l5.6 2.2 5.7-2.2v12.8l-5.7 2.2-5.6-2.2-5.7 2.2zM9.2 4.5v12.8M14.8 6.7v12.8',
  },
  chercher: { nature: 'objet', d: 'M10.75 4.5a6.25 6.25 0 1 0 0 12.5a6.25 6.25 0 0 0 0-12.5zM15.3 15.3L20 20' },
  citation: { nature: 'objet', d: 'M11 6.5L5.5 12l5.5 5.5M18.5 6.5L13 12l5.5 5.5' },
  copier: {
    nature: 'objet',
    d: 'M10 8.5h8.5A1.5 1.5 0 0 1 20 10v8.5a1.5 1.5 0 0 1-1.5 1.5H10a1.5 1.5 0 0 1-1.5-1.5V10A1.5 1.5 0 0 1 10 8.5zM5.5 15.5A1.5 1.5 0 0 1 4 14V5.5A1.5 1.5 0 0 1 5.5 4H14a1.5 1.5 0 0 1 1.5 1.5',
  },
  couvertures: {
    nature: 'objet',
    d: 'M5.25 3.25h4.5a.75 .75 0 0 1 .75 .75v6a.75 .75 0 0 1-.75 .75h-4.5a.75 .75 0 0 1-.75-.75v-6a.75 .75 0 0 1 .75-.75zM14.25 3.25h4.5a.75 .75 0 0 1 .75 .75v6a.75 .75 0 0 1-.75 .75h-4.5a.75 .75 0 0 1-.75-.75v-6a.75 .75 0 0 1 .75-.75zM5.25 13.25h4.5a.75 .75 0 0 1 .75 .75v6a.75 .75 0 0 1-.75 .75h-4.5a.75 .75 0 0 1-.75-.75v-6a.75 .75 0 0 1 .75-.75zM14.25 13.25h4.5a.75 .75 0 0 1 .75 .75v6a.75 .75 0 0 1-.75 .75h-4.5a.75 .75 0 0 1-.75-.75v-6a.75 .75 0 0 1 .75-.75z',
  },
  deconnecter: {
    nature: 'objet',
    d: 'M13.5 4.5h-7A1.5 1.5 0 0 0 5 6v12a1.5 1.5 0 0 0 1.5 1.5h7M10 12h10M16.5 8.5L20 12l-3.5 3.5',
  },
  decote: { nature: 'objet', d: 'M19.5 7.5H7a3.5 3.5 0 0 0 0 7h12.5M18 7.5c-.9 2.3-.9 4.7 0 7M4 18.5h16' },
  decouvrir: {
    nature: 'objet',
    d: 'M12 3.5a8.5 8.5 0 1 0 0 17a8.5 8.5 0 0 0 0-17zM15.8 8.2l-2.3 5.3-5.3 2.3 2.3-5.3z',
  },
  ecrire: {
    nature: 'objet',
    d: 'M4.5 19.5l1-4.4L15.9 4.7a1.6 1.6 0 0 1 2.3 0l1.1 1.1a1.6 1.6 0 0 1 0 2.3L8.9 18.5zM13.8 6.8l3.4 3.4',
  },
  email: {
    nature: 'objet',
    d: 'M5 6h14a1.5 1.5 0 0 1 1.5 1.5v9A1.5 1.5 0 0 1 19 18H5a1.5 1.5 0 0 1-1.5-1.5v-9A1.5 1.5 0 0 1 5 6zM4 7l8 6 8-6',
  },
  emprunter: {
    nature: 'objet',
    d: 'M12.5 4.5h-7A1.5 1.5 0 0 0 4 6v12a1.5 1.5 0 0 0 1.5 1.5h7zM7 4.5v15M21 12h-5.7M18 9.3L15.3 12l2.7 2.7',
  },
  encours: {
    nature: 'objet',
    d: 'M7 4h10a1.5 1.5 0 0 1 1.5 1.5v13A1.5 1.5 0 0 1 17 20H7a1.5 1.5 0 0 1-1.5-1.5v-13A1.5 1.5 0 0 1 7 4zM10.5 4v8l2.3-1.8 2.2 1.8V4',
  },
  enregistrer: {
    nature: 'objet',
    d: 'M12 4v11M7.8 10.8L12 15l4.2-4.2M4.5 15.5v3A1.5 1.5 0 0 0 6 20h12a1.5 1.5 0 0 0 1.5-1.5v-3',
  },
  envies: { nature: 'objet', d: 'M7.5 4h9A1.5 1.5 0 0 1 18 5.5V20l-6-4.3L6 20V5.5A1.5 1.5 0 0 1 7.5 4z' },
  epingle: { nature: 'objet', d: 'M8.5 4h7l-1 1.5v4.7l2.8 3.8H6.7l2.8-3.8V5.5zM12 14v6' },
  equerre: { nature: 'objet', d: 'M4.5 4.5v15h15zM8.5 13.5v2h2' },
  fichier: {
    nature: 'objet',
    d: 'M13.5 3.8H7A1.5 1.5 0 0 0 5.5 5.3v13.4A1.5 1.5 0 0 0 7 20.2h10a1.5 1.5 0 0 0 1.5-1.5V8.8zM13.5 3.8v5h5',
  },
  gomme: {
    nature: 'objet',
    d: 'M9.2 19.5l-4.7-4.7a1.5 1.5 0 0 1 0-2.1l7.9-7.9a1.5 1.5 0 0 1 2.1 0l4.8 4.8a1.5 1.5 0 0 1 0 2.1l-7.8 7.8zM8.6 8.6l6.9 6.9M9.2 19.5H20',
  },
  historique: { nature: 'objet', d: 'M4 4.5V9h4.5M4.5 9A8 8 0 1 1 4 12.5M12 8v4.5l3 1.8' },
  image: {
    nature: 'objet',
    d: 'M5.5 4.5h13A1.5 1.5 0 0 1 20 6v12a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18V6a1.5 1.5 0 0 1 1.5-1.5zM4 16.5l4.8-4.8 4.2 4.2 2.5-2.5L20 17.5M15.2 8v.01',
  },
  info: { nature: 'objet', d: 'M12 3.5a8.5 8.5 0 1 0 0 17a8.5 8.5 0 0 0 0-17zM12 11.2v5M12 7.8v.01' },
  lien: {
    nature: 'objet',
    d: 'M10 14a4 4 0 0 0 5.7 0l3.1-3.1a4 4 0 0 0-5.7-5.7l-1.3 1.3M14 10a4 4 0 0 0-5.7 0l-3.1 3.1a4 4 0 0 0 5.7 5.7l1.3-1.3',
  },
  lieu: {
    nature: 'objet',
    d: 'M12 20.5c-4.2-4.3-6.3-7.6-6.3-10.5a6.3 6.3 0 0 1 12.6 0c0 2.9-2.1 6.2-6.3 10.5zM12 7.7a2.3 2.3 0 1 0 0 4.6a2.3 2.3 0 0 0 0-4.6z',
  },
  lire: {
    nature: 'objet',
    d: 'M12 7C9.9 5.6 7.1 5 3.5 5v12.5c3.6 0 6.4.6 8.5 2 2.1-1.4 4.9-2 8.5-2V5c-3.6 0-6.4.6-8.5 2zM12 7v12.5',
  },
  liste: { nature: 'objet', d: 'M9 6.5h11M9 12h11M9 17.5h11M4.5 6.5v.01M4.5 12v.01M4.5 17.5v.01' },
  livres: { nature: 'objet', d: 'M3.5 20h17M5 20V5h3.7v15M8.7 20V8h3.7v12M12.6 9l3.4-1 3.3 11.2' },
  livresDeFace: {
    nature: 'objet',
    d: 'M5 7.5h7.5A1.25 1.25 0 0 1 13.75 8.75v10A1.25 1.25 0 0 1 12.5 20H5a1.25 1.25 0 0 1-1.25-1.25v-10A1.25 1.25 0 0 1 5 7.5zM9.5 4.9A1.25 1.25 0 0 1 10.7 4H19a1.25 1.25 0 0 1 1.25 1.25v10.5A1.25 1.25 0 0 1 19 17h-2.2M6.8 11h3.9',
  },
  masquer: { nature: 'objet', d: 'M3 12c2.2-4 5.2-6 9-6s6.8 2 9 6c-2.2 4-5.2 6-9 6s-6.8-2-9-6zM5 19L19 5' },
  minuteur: { nature: 'objet', d: 'M12 6.5a7 7 0 1 0 0 14a7 7 0 0 0 0-14zM12 10v3.7l2.2 1.6M9.8 3.5h4.4M12 3.5v3' },
  note: {
    nature: 'objet',
    d: 'M13.5 19.5H6A1.5 1.5 0 0 1 4.5 18V6A1.5 1.5 0 0 1 6 4.5h12A1.5 1.5 0 0 1 19.5 6v7.5zM13.5 19.5V15a1.5 1.5 0 0 1 1.5-1.5h4.5M8.5 9h7',
  },
  partager: {
    nature: 'objet',
    d: 'M12 14.5V3.8M8.2 7.6L12 3.8l3.8 3.8M8 10.5H6.5A1.5 1.5 0 0 0 5 12v6.5A1.5 1.5 0 0 0 6.5 20h11a1.5 1.5 0 0 0 1.5-1.5V12a1.5 1.5 0 0 0-1.5-1.5H16',
  },
  photo: {
    nature: 'objet',
    d: 'M5 7.5h2.7L9.3 5h5.4l1.6 2.5H19A1.5 1.5 0 0 1 20.5 9v8.5A1.5 1.5 0 0 1 19 19H5a1.5 1.5 0 0 1-1.5-1.5V9A1.5 1.5 0 0 1 5 7.5zM12 9.8a3.3 3.3 0 1 0 0 6.6a3.3 3.3 0 0 0 0-6.6z',
  },
  plume: { nature: 'objet', d: 'M19.5 4.5C11.5 4.2 7 8.4 6.8 17.2c8.8-.2 13-4.7 12.7-12.7zM4 20L14 10' },
  plumeIA: {
    nature: 'objet',
    d: 'M20 3.5C12.4 3.2 8.2 7.1 8 15.2c8.1-.2 12.3-4.2 12-11.7zM4.5 20.5c.5-2 1.6-3.7 3.5-5.3L14.8 8.4',
    plein:
      'M9.8 20.5a1.2 1.2 0 1 0 2.4 0a1.2 1.2 0 1 0 -2.4 0zM14.3 20.5a1.2 1.2 0 1 0 2.4 0a1.2 1.2 0 1 0 -2.4 0zM18.8 20.5a1.2 1.2 0 1 0 2.4 0a1.2 1.2 0 1 0 -2.4 0z',
  },
  portrait: { nature: 'objet', d: 'M12 4a4 4 0 1 0 0 8a4 4 0 0 0 0-8zM4.5 20c.6-3.4 3.2-5.2 7.5-5.2s6.9 1.8 7.5 5.2' },
  preter: {
    nature: 'objet',
    d: 'M12.5 4.5h-7A1.5 1.5 0 0 0 4 6v12a1.5 1.5 0 0 0 1.5 1.5h7zM7 4.5v15M15.3 12H21M18.3 9.3L21 12l-2.7 2.7',
  },
  reglages: {
    nature: 'objet',
    d: 'M10.33 5.72L10.67 3.5L13.33 3.5L13.67 5.72L15.26 6.38L17.07 5.05L18.95 6.93L17.62 8.74L18.28 10.33L20.5 10.67L20.5 13.33L18.28 13.67L17.62 15.26L18.95 17.07L17.07 18.95L15.26 17.62L13.67 18.28L13.33 20.5L10.67 20.5L10.33 18.28L8.74 17.62L6.93 18.95L5.05 17.07L6.38 15.26L5.72 13.67L3.5 13.33L3.5 10.67L5.72 10.33L6.38 8.74L5.05 6.93L6.93 5.05L8.74 6.38zM12 9.2a2.8 2.8 0 1 0 0 5.6a2.8 2.8 0 0 0 0-5.6z',
  },
  reprendre: { nature: 'objet', d: 'M8.5 5L4.5 9l4 4M4.5 9h10a5 5 0 0 1 0 10H9' },
  sansReseau: {
    nature: 'objet',
    d: 'M3.47 8.49A13 13 0 0 1 20.53 8.49M6.62 12.11A8.2 8.2 0 0 1 17.38 12.11M9.59 15.62A3.6 3.6 0 0 1 14.41 15.62M12 19v.01M17.2 15.8l3.6 3.6M20.8 15.8l-3.6 3.6',
  },
  sauvegardeEnLigne: {
    nature: 'objet',
    d: 'M7.5 18.5a4 4 0 0 1-.6-7.95 5.5 5.5 0 0 1 10.6 1.25 3.4 3.4 0 0 1-.5 6.7h-1M12 20v-7M9.3 15.5L12 12.8l2.7 2.7',
  },
  scanner: {
    nature: 'objet',
    d: 'M4 8V5.5A1.5 1.5 0 0 1 5.5 4H8M16 4h2.5A1.5 1.5 0 0 1 20 5.5V8M20 16v2.5a1.5 1.5 0 0 1-1.5 1.5H16M8 20H5.5A1.5 1.5 0 0 1 4 18.5V16M8 8.5v7M10.7 8.5v7M13.3 8.5v7M16 8.5v7',
  },
  supprimer: {
    nature: 'objet',
    d: 'M4.5 6.5h15M9 6.5V5a1 1 0 0 1 1-1h4a1 1 0 0 1 1 1v1.5M6.3 6.5l.8 12.1A1.5 1.5 0 0 0 8.6 20h6.8a1.5 1.5 0 0 0 1.5-1.4l.8-12.1M10.2 10.5v5.5M13.8 10.5v5.5',
  },
  telephone: {
    nature: 'objet',
    d: 'M8.5 3.5h7A1.5 1.5 0 0 1 17 5v14a1.5 1.5 0 0 1-1.5 1.5h-7A1.5 1.5 0 0 1 7 19V5a1.5 1.5 0 0 1 1.5-1.5zM11 17.5h2',
  },
  temps: {
    nature: 'objet',
    d: 'M7 4h10M7 20h10M8.5 4c0 4.5 1.2 6.3 3.5 8-2.3 1.7-3.5 3.5-3.5 8M15.5 4c0 4.5-1.2 6.3-3.5 8 2.3 1.7 3.5 3.5 3.5 8',
  },
  univers: {
    nature: 'objet',
    d: 'M12 3.5a8.5 8.5 0 0 0 0 17c1.3 0 1.9-.8 1.9-1.7 0-1.2-1-1.5-1-2.7 0-1 .8-1.7 1.9-1.7h2.2c2.1 0 3.5-1.5 3.5-3.7 0-4.1-3.7-7.2-8.5-7.2zM7.8 12.5v.01M9.3 8.3v.01M13.7 7.4v.01M17 10v.01',
  },
  voir: {
    nature: 'objet',
    d: 'M3 12c2.2-4 5.2-6 9-6s6.8 2 9 6c-2.2 4-5.2 6-9 6s-6.8-2-9-6zM12 9.3a2.7 2.7 0 1 0 0 5.4a2.7 2.7 0 0 0 0-5.4z',
  },
  bas: { nature: 'geste', d: 'M6 9.5l6 6 6-6' },
  changer: {
    nature: 'geste',
    d: 'M19.5 5v4.5H15M4.5 19v-4.5H9M19 9.5A7.5 7.5 0 0 0 5.5 8.3M5 14.5a7.5 7.5 0 0 0 13.5 1.2',
  },
  coche: { nature: 'geste', d: 'M4 12.5l5 5L20 6.5' },
  droite: { nature: 'geste', d: 'M9.5 6l6 6-6 6' },
  fermer: { nature: 'geste', d: 'M6 6l12 12M18 6L6 18' },
  fleche: { nature: 'geste', d: 'M5 12h14M13 6l6 6-6 6' },
  gauche: { nature: 'geste', d: 'M14.5 6l-6 6 6 6' },
  haut: { nature: 'geste', d: 'M6 14.5l6-6 6 6' },
  moins: { nature: 'geste', d: 'M5 12h14' },
  plus: { nature: 'geste', d: 'M12 5v14M5 12h14' },
  trier: { nature: 'geste', d: 'M8 5v14M4.5 15.5L8 19l3.5-3.5M16 19V5M12.5 8.5L16 5l3.5 3.5' },
  versLeSite: { nature: 'geste', d: 'M7 17L17 7M9 7h8v8' },
  arret: { nature: 'plein', d: 'M8 6h8a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2H8a2 2 0 0 1-2-2V8a2 2 0 0 1 2-2z' },
  etoile: {
    nature: 'plein',
    d: 'M12 3.4L14.41 9.28L20.75 9.76L15.9 13.87L17.41 20.04L12 16.7L6.59 20.04L8.1 13.87L3.25 9.76L9.59 9.28z',
  },
  options: {
    nature: 'plein',
    d: 'M3.9 12a1.6 1.6 0 1 0 3.2 0a1.6 1.6 0 1 0 -3.2 0zM10.4 12a1.6 1.6 0 1 0 3.2 0a1.6 1.6 0 1 0 -3.2 0zM16.9 12a1.6 1.6 0 1 0 3.2 0a1.6 1.6 0 1 0 -3.2 0z',
  },
  pause: {
    nature: 'plein',
    d: 'M8 5h1.5a1 1 0 0 1 1 1v12a1 1 0 0 1-1 1H8a1 1 0 0 1-1-1V6a1 1 0 0 1 1-1zM14.5 5H16a1 1 0 0 1 1 1v12a1 1 0 0 1-1 1h-1.5a1 1 0 0 1-1-1V6a1 1 0 0 1 1-1z',
  },
  poignee: {
    nature: 'plein',
    d: 'M7.5 6a1.5 1.5 0 1 0 3 0a1.5 1.5 0 1 0 -3 0zM13.5 6a1.5 1.5 0 1 0 3 0a1.5 1.5 0 1 0 -3 0zM7.5 12a1.5 1.5 0 1 0 3 0a1.5 1.5 0 1 0 -3 0zM13.5 12a1.5 1.5 0 1 0 3 0a1.5 1.5 0 1 0 -3 0zM7.5 18a1.5 1.5 0 1 0 3 0a1.5 1.5 0 1 0 -3 0zM13.5 18a1.5 1.5 0 1 0 3 0a1.5 1.5 0 1 0 -3 0z',
  },
  reprise: { nature: 'plein', d: 'M8 5.3v13.4a1 1 0 0 0 1.5.9l11-6.7a1 1 0 0 0 0-1.7l-11-6.7A1 1 0 0 0 8 5.3z' },
} as const satisfies Record<string, TraceDIcone>;

export type Glyphe = keyof typeof ICONES_PAGELIN;

/** A glyph simplified for small sizes, with dots under it. */
export interface PetitTrace {
  /** It is drawn in the place of the glyph below this size. */
  sous: number;
  d: string;
  trait: number;
  points: readonly number[];
  ligneDesPoints: number;
  rayon: number;
}

const PETITE_TAILLE: Readonly<Partial<Record<Glyphe, PetitTrace>>> = {
  plumeIA: {
    sous: 20,
    d: 'M20 3.5C11.5 3.5 7 7.5 7 15.5C15.5 15.5 20 11.5 20 3.5zM4 20.5L7 15.5',
    trait: 2.3,
    points: [13, 19],
    ligneDesPoints: 20.6,
    rayon: 1.9,
  },
};

/** Screens ask for a role, never for a glyph. */
const GLYPHES = {
  ongletAccueil: 'accueil',
  filtres: 'affiner',
  statutALire: 'alire',
  arreter: 'arret',
  deplie: 'bas',
  descendre: 'bas',
  reduire: 'bas',
  periode: 'calendrier',
  ongletCarnet: 'carnetARessorts',
  cartographie: 'cartePliee',
  uneAutreIdee: 'changer',
  recommencer: 'changer',
  recherche: 'chercher',
  coche: 'coche',
  statutLu: 'coche',
  copier: 'copier',
  grille: 'couvertures',
  mettreDeFace: 'couvertures',
  deconnecter: 'deconnecter',
  statutAbandonne: 'decote',
  replie: 'droite',
  suivant: 'droite',
  saisie: 'ecrire',
  modifier: 'ecrire',
  email: 'email',
  emprunte: 'emprunter',
  statutEnCours: 'encours',
  enregistrerLImage: 'enregistrer',
  envies: 'envies',
  enviePleine: 'envies',
  epingler: 'epingle',
  epinglee: 'epingle',
  etoile: 'etoile',
  etoileVide: 'etoile',
  fermer: 'fermer',
  rejeter: 'fermer',
  fichier: 'fichier',
  suite: 'fleche',
  retour: 'gauche',
  precedent: 'gauche',
  effacerLaTrace: 'gomme',
  montant: 'haut',
  monter: 'haut',
  rangerParDate: 'historique',
  depuisQuand: 'historique',
  phototheque: 'image',
  carnetPhoto: 'image',
  info: 'info',
  lien: 'lien',
  lieu: 'lieu',
  actionDeLaBande: 'lire',
  liste: 'liste',
  possede: 'livres',
  ongletEtagere: 'livres',
  rangerParLivre: 'livres',
  ongletBibliotheque: 'livresDeFace',
  chronometre: 'minuteur',
  retirerDeLEtagere: 'moins',
  unePageDeMoins: 'moins',
  menu: 'options',
  partager: 'partager',
  mettreEnPause: 'pause',
  photo: 'photo',
  appareilPhoto: 'photo',
  garderUneTrace: 'plume',
  plumeIA: 'plumeIA',
  ajouter: 'plus',
  unePageDePlus: 'plus',
  ajouterLaMediatheque: 'plus',
  poignee: 'poignee',
  prete: 'preter',
  reglages: 'reglages',
  statutAReprendre: 'reprendre',
  lancerLaLecture: 'reprise',
  sansReseau: 'sansReseau',
  sauvegardeEnLigne: 'sauvegardeEnLigne',
  scan: 'scanner',
  supprimer: 'supprimer',
  telephone: 'telephone',
  rangerLesEtageres: 'trier',
  affichageDeLEtagere: 'univers',
  universDesEtageres: 'univers',
  versLeSite: 'versLeSite',
} as const satisfies Record<string, Glyphe>;

export type RoleDIcone = keyof typeof GLYPHES;

export const ICONES = {
  grille: 24,
  /** The square that holds an icon. */
  cadre: 24,
  /** The icon in it. */
  encre: 18,
  /** Line widths on the grid. */
  trait: { objet: 1.5, geste: 1.8 },
  /** Touch margins of the back link. */
  zoneDuRetour: { top: 10, bottom: 10, left: 8, right: 8 },
  petiteTaille: PETITE_TAILLE,
  glyphes: GLYPHES,
  auTrait: ['etoileVide'] as readonly RoleDIcone[],
  pleinEtTrait: ['enviePleine', 'epinglee'] as readonly RoleDIcone[],
  pleinsAutorises: [
    'arreter',
    'etoile',
    'lancerLaLecture',
    'menu',
    'mettreEnPause',
    'poignee',
  ] as readonly RoleDIcone[],
} as const;
