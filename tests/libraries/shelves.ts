import { marquerLEcranDuPrenomVu } from '../../src/store/app/settings';
import { chargerLivresEtEnvies } from '../../src/store/books/books';
import { base } from '../../src/store/database/base';
import { creerEtagere, poserLesLivresDeLEtagere } from '../../src/store/shelves/shelves';
import { ajouterEnvie } from '../../src/store/wishes/wishes';
import { livreInvente } from './invented-books';
import { beaucoupDeLivres } from './many-books';
import { quelquesLivres } from './some-books';

function construire(nom: string, ids: readonly string[], description = ''): void {
  const etagere = creerEtagere({ nom, description });
  if (etagere.ok) poserLesLivresDeLEtagere(etagere.id, ids);
}

const LA_PAGE = {
  type: 'librairie',
  nom: 'La Page',
  adresse: '3 rue Haute, 75011 Paris',
  localite: 'Paris',
  latitude: 48.86,
  longitude: 2.38,
  source: 'osm',
  sourceId: 'N1',
} as const;

/** The small library, with three shelves (all its books, an empty one, three novels) and five wishes. */
export function desEtageres(): void {
  quelquesLivres();
  const livres = chargerLivresEtEnvies('titre').filter(({ etatLecture }) => etatLecture !== 'envie');
  construire('Pour plus tard', []);
  construire(
    'Le XIXe et après',
    livres.map(({ id }) => id),
    'Tout ce qui est resté dans le salon après le déménagement, du plus lourd au plus voyageur.',
  );
  ajouterEnvie({ titre: 'Consuelo', auteur: 'George Sand', lieu: LA_PAGE });
  ajouterEnvie({ titre: 'Aurélia', auteur: 'Gérard de Nerval', lieu: { type: 'libre', nom: 'Chez Ali' } });
  ajouterEnvie({ titre: 'Indiana', auteur: 'George Sand', mot: 'Pour l’été', lieu: LA_PAGE });
}

/** Sixty shelves, the first of them with 500 books, and a thousand wishes. */
export function soixanteEtageres(): void {
  marquerLEcranDuPrenomVu();
  const ids = beaucoupDeLivres({ livres: 1500, personnes: 400 });
  base.transaction(() => {
    for (let rang = 59; rang > 0; rang -= 1) {
      construire(`Étagère ${rang + 1}`, ids.slice(rang * 24, rang * 24 + 5 + ((rang * 7) % 40)));
    }
    construire('La grande', ids.slice(0, 500));
    for (let rang = 0; rang < 1000; rang += 1) {
      const { titre, auteur } = livreInvente(10_000 + rang, 400);
      const mot =
        rang % 3 === 0 ? 'On m’en a parlé un soir, et je n’ai plus pensé qu’à lui pendant toute une semaine.' : '';
      ajouterEnvie({ titre: `${titre} ${rang + 1}`, auteur, mot, lieu: rang % 4 === 0 ? LA_PAGE : null });
    }
  });
}
