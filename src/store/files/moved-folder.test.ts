import { expect, test } from 'vitest';
import { adresseDe, DOCUMENTS, ecrire } from '../../phone/data/files';
import { base } from '../database/base';
import { remettreLesAdressesDesFichiers } from './moved-folder';

test('addresses follow the documents folder, once, and only those of missing files', () => {
  const ici = adresseDe(DOCUMENTS, 'carnet-1-1.jpg');
  ecrire(ici, 'x');
  const avant = 'file:///var/mobile/ancien/Documents';
  base.executer(`INSERT INTO livres (id, titre, resume) VALUES ('B1', 'Un', 'vu dans ${avant}/carnet-1-2.jpg')`);
  const photos = [
    ici,
    `${avant}/carnet-1-2.jpg`,
    `${avant}/carnet-1-2.jpg`,
    `${avant}/autre.gif`,
    'https://x.fr/carnet-1-2.jpg',
  ];
  photos.forEach((photo, i) => {
    base.lancer(
      "INSERT INTO carnet (id, livreId, type, photo, dateCreation) VALUES (?, 'B1', 'photo', ?, '2025')",
      `C${i}`,
      photo,
    );
  });
  expect([remettreLesAdressesDesFichiers(), remettreLesAdressesDesFichiers()]).toEqual([1, 0]);
  expect(
    base.toutes('SELECT photo FROM carnet ORDER BY id').map((trace) => (trace as { photo: string }).photo),
  ).toEqual([
    ici,
    adresseDe(DOCUMENTS, 'carnet-1-2.jpg'),
    adresseDe(DOCUMENTS, 'carnet-1-2.jpg'),
    `${avant}/autre.gif`,
    'https://x.fr/carnet-1-2.jpg',
  ]);
  expect(base.premiere('SELECT resume FROM livres')).toEqual({ resume: `vu dans ${avant}/carnet-1-2.jpg` });
});
