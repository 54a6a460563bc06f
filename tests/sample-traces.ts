import type { EntreeDuCarnet, LivreDeLaTrace } from '../src/store/rules/records';

let numero = 0;

/** A trace as the store lists it, for the rules. Its book is known by its title. */
export function uneTrace({
  livre,
  ...champs
}: Partial<Omit<EntreeDuCarnet, 'livre'>> & { livre?: Partial<LivreDeLaTrace> } = {}): EntreeDuCarnet {
  numero += 1;
  const titre = livre?.titre ?? 'La Brume';
  return {
    id: `C-${String(numero).padStart(5, '0')}`,
    livreId: `B-${titre}`,
    type: 'note',
    texte: '',
    photo: '',
    repere: '',
    dateCreation: '2024-03-03T12:00:00.000Z',
    dateModification: '2024-03-03T12:00:00.000Z',
    editionId: null,
    son: null,
    dureeSon: null,
    onde: [],
    retranscription: null,
    retranscriptionRetouchee: 0,
    retranscriptionEtat: null,
    themes: [],
    support: 'Papier',
    autreEdition: null,
    livreTitre: titre,
    livre: { id: `B-${titre}`, titre, couverture: null, auteurs: ['Ana Sol'], plusChezMoi: false, ...livre },
    ...champs,
  };
}
