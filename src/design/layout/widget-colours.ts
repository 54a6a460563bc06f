// Apart from the other tables, which read the colour mode from the library: the phone draws a widget without opening it.

/** The colours of the widget on the phone’s home screen. It follows the phone’s look, so it carries both. */
export const WIDGET_DU_TELEPHONE = {
  papier: {
    surface: '#FFFBF3',
    texte: '#241915',
    gris: '#6E6055',
    trait: '#E2D7C6',
    traitRempli: '#241915',
    bouton: '#B04A2E',
    glyphe: '#FFFBF3',
    cuivre: '#AD492D', // a shade under the button’s, which is too pale for small print on a note
    note: '#F0E8D9',
    filetNote: '#DDD0BC',
    grenat: '#8E2F3F',
  },
  nuit: {
    surface: '#241915',
    texte: '#F0E6DA',
    gris: '#9A8B7E',
    trait: '#35291F',
    traitRempli: '#F0E6DA',
    bouton: '#D2724F',
    glyphe: '#1B1410',
    cuivre: '#D2724F',
    note: '#2E231C',
    filetNote: '#3B2E25',
    grenat: '#D47A88',
  },
  seance: { texte: '#FFFBF3', secondaire: 0.74, fondDuTrait: 0.26 }, // how much of the text colour covers the session’s own
} as const;
