import { marquerLEcranDuPrenomVu } from '../../src/store/app/settings';
import { ajouterLivre } from '../../src/store/books/adding';
import { jeNeLAiPlus } from '../../src/store/books/copies';
import type { FicheDAjout } from '../../src/store/books/writing';
import { ajouterAuCarnet } from '../../src/store/notebook/traces';
import { commencerUneSeance, garderLaSeance } from '../../src/store/reading/sessions';
import { creerEtagere, poserLesLivresDeLEtagere } from '../../src/store/shelves/shelves';
import { ajouterEnvie } from '../../src/store/wishes/wishes';
import { poserLeMoment } from '../moment';

const LIVRES: readonly (FicheDAjout & { titre: string })[] = [
  {
    titre: 'Madame Bovary',
    auteur: 'Gustave Flaubert',
    statut: 'Lu',
    note: 5,
    fin: '2025-11-02T12:00:00.000Z',
    impression: 'La province comme une pluie fine. Je n’avais pas vu, à quinze ans, à quel point c’est drôle.',
    pages: 464,
    anneeEdition: 2001,
    editeur: 'Folio',
    genre: 'Littérature générale',
    resume:
      'Emma Rouault épouse Charles Bovary, médecin de campagne. Nourrie de romans, elle attend de la vie ce que la vie ne donne pas.',
  },
  {
    titre: 'Germinal',
    auteur: 'Émile Zola',
    statut: 'En cours',
    pages: 592,
    anneeEdition: 1999,
    editeur: 'Folio',
    genre: 'Littérature générale',
  },
  {
    titre: 'Les Fleurs du mal',
    auteur: 'Charles Baudelaire',
    statut: 'À reprendre',
    pages: 352,
    anneeEdition: 2004,
    editeur: 'GF',
    genre: 'Poésie',
  },
  {
    titre: 'Bel-Ami',
    auteur: 'Guy de Maupassant',
    statut: 'Lu',
    note: 4,
    fin: '2026-02-14T12:00:00.000Z',
    pages: 438,
    editeur: 'Le Livre de Poche',
  },
  { titre: 'Une vie', auteur: 'Guy de Maupassant', statut: 'À lire', pages: 288, editeur: 'Folio' },
  {
    titre: 'La Princesse de Clèves',
    auteur: 'Madame de La Fayette',
    statut: 'Lu',
    note: 3,
    fin: '2019-01-01T12:00:00.000Z',
    precisionFin: 'annee',
    pages: 256,
  },
  {
    titre: 'Le Rouge et le Noir',
    auteur: 'Stendhal',
    statut: 'À lire',
    possession: 'Prêté',
    tiers: 'Camille',
    pages: 640,
  },
  { titre: 'Les Misérables', auteur: 'Victor Hugo', statut: 'Abandonné', pages: 1900, editeur: 'Pocket' },
  { titre: 'Notre-Dame de Paris', auteur: 'Victor Hugo', statut: 'À lire', pages: 700 },
  {
    titre: 'Le Comte de Monte-Cristo',
    auteur: 'Alexandre Dumas',
    statut: 'Lu',
    note: 5,
    fin: '2024-08-19T12:00:00.000Z',
    pages: 1264,
    emplacement: 'Salon · Étagère 2',
  },
  {
    titre: 'Vingt mille lieues sous les mers',
    auteur: 'Jules Verne',
    statut: 'À lire',
    pages: 606,
    possession: 'Emprunté',
    tiers: 'La médiathèque',
    genre: 'Science-fiction',
  },
  {
    titre: 'Orgueil et Préjugés',
    auteur: 'Jane Austen',
    traducteur: 'Valentine Leconte',
    langueOriginale: 'Anglais',
    titreOriginal: 'Pride and Prejudice',
    statut: 'Lu',
    note: 4,
    fin: '2025-06-30T12:00:00.000Z',
    pages: 384,
  },
  { titre: 'Mrs Dalloway', auteur: 'Virginia Woolf', langueOriginale: 'Anglais', statut: 'À lire', pages: 320 },
  {
    titre: 'Crime et Châtiment',
    auteur: 'Fiodor Dostoïevski',
    langueOriginale: 'Russe',
    statut: 'À lire',
    format: 'Numérique',
    pages: 720,
  },
  {
    titre: 'La Métamorphose',
    auteur: 'Franz Kafka',
    langueOriginale: 'Allemand',
    statut: 'Lu',
    note: 5,
    fin: '2023-03-05T12:00:00.000Z',
    pages: 144,
  },
  {
    titre: 'Un cœur simple',
    auteur: 'Gustave Flaubert',
    statut: 'Lu',
    note: 5,
    fin: '2025-12-20T12:00:00.000Z',
    pages: 96,
    genre: 'Nouvelles',
  },
  { titre: 'Du côté de chez Swann', auteur: 'Marcel Proust', statut: 'À lire', pages: 700, editeur: 'Folio' },
  { titre: 'Le Grand Meaulnes', auteur: 'Alain-Fournier', statut: 'À lire', pages: 320 },
];

const FORMES = { format: 'Papier', possession: 'Possédé', langue: 'Français', provenance: 'saisie' };

/** A small library in which something of everything was done. */
export function quelquesLivres(): void {
  marquerLEcranDuPrenomVu();
  const ids = new Map<string, string>();
  LIVRES.forEach((livre, rang) => {
    poserLeMoment(new Date(Date.UTC(2025, 9 + (rang % 5), 1 + rang, 9)).toISOString());
    const ajoute = ajouterLivre({ ...FORMES, ...livre });
    if (!ajoute.ok) throw new Error(`${livre.titre}: ${ajoute.raison}`);
    ids.set(livre.titre, ajoute.id);
  });
  const id = (titre: string) => ids.get(titre)!;

  poserLeMoment('2026-03-08T20:00:00+01:00');
  ajouterAuCarnet(id('Madame Bovary'), {
    type: 'citation',
    repere: '57',
    texte:
      'La parole humaine est comme un chaudron fêlé où nous battons des mélodies à faire danser les ours, quand on voudrait attendrir les étoiles.',
    themes: ['langage'],
  });
  ajouterAuCarnet(id('Madame Bovary'), {
    type: 'note',
    texte: 'Relire la scène des comices : deux discours qui se répondent sans se parler.',
  });
  ajouterAuCarnet(id('Germinal'), {
    type: 'citation',
    repere: '12',
    texte: 'Dans la plaine rase, sous la nuit sans étoiles, un homme suivait seul la grande route.',
  });
  for (const [jour, depart, fin] of [
    ['2026-03-06', 40, 62],
    ['2026-03-08', 62, 90],
  ] as const) {
    const debut = new Date(`${jour}T20:30:00+01:00`);
    commencerUneSeance({ livreId: id('Germinal'), pageDepart: depart, maintenant: debut });
    garderLaSeance({ pageFin: fin, maintenant: new Date(debut.getTime() + 35 * 60_000) });
  }

  const etagere = creerEtagere({ nom: 'Romans du siècle', description: 'Ceux que je relirai.' });
  if (etagere.ok) poserLesLivresDeLEtagere(etagere.id, ['Madame Bovary', 'Bel-Ami', 'Germinal'].map(id));
  ajouterEnvie({ titre: 'Les Vagues', auteur: 'Virginia Woolf', mot: 'Conseillé par Inès' });
  ajouterEnvie({ titre: 'Thérèse Raquin', auteur: 'Émile Zola' });
  jeNeLAiPlus(id('La Métamorphose'), { quoi: 'donne', aQui: 'Jonas' });
}
