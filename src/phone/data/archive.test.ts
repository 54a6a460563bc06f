/*
 * Writes zip archives through `ecrireUneArchive`, reads them back through `ouvrirUneArchive` and
 * compares names and contents. Most tests share the address `adresse`, and each of these writes it
 * anew before reading it. Where Python is installed, its `zipfile` module reads our archives and
 * makes others for us to read. The remaining tests overwrite or cut off chosen bytes, at positions
 * counted from the layout of the format, and expect a refusal or, for a damaged name, the right
 * photo.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { ecrireUneArchive, enOctets, enTexte, ouvrirUneArchive } from './archive';
import { adresseDe, CACHE, DOCUMENTS, ecrire, existe, lireLesOctets } from './files';

const adresse = adresseDe(CACHE, 'lectaro.zip');
/**
 * Some 120,000 bytes, so that packing takes eight slices of 16 KiB and the checksum must carry
 * over from one to the next.
 */
const json = `{"titre": "${'Du côté de chez Swann '.repeat(5000)}"}`;
const photo = Uint8Array.from({ length: 600_000 }, (_, i) => (i * 7919) % 256);

/**
 * One entry for each path through the writer: packed text, a stored file, a file that was never
 * written, and an empty entry whose name isn't plain ASCII.
 */
async function archiver(): Promise<string[]> {
  ecrire(adresseDe(DOCUMENTS, 'carnet-1.jpg'), photo);
  return ecrireUneArchive(adresse, [
    { nom: 'lectaro-2026-03-10.json', contenu: enOctets(json), comprimee: true },
    { nom: 'fichiers/carnet-1.jpg', contenu: { fichier: adresseDe(DOCUMENTS, 'carnet-1.jpg') }, comprimee: false },
    { nom: 'fichiers/perdue.jpg', contenu: { fichier: adresseDe(DOCUMENTS, 'perdue.jpg') }, comprimee: false },
    { nom: 'Été à Nîmes.txt', contenu: new Uint8Array(), comprimee: true },
  ]);
}

test('an archive gives back what was put in, and names what could not be', async () => {
  expect(await archiver()).toEqual(['fichiers/perdue.jpg']);
  const archive = ouvrirUneArchive(adresse);
  expect(archive.noms).toEqual(['lectaro-2026-03-10.json', 'fichiers/carnet-1.jpg', 'Été à Nîmes.txt']);
  expect(enTexte(archive.lire('lectaro-2026-03-10.json'))).toBe(json);
  expect(Buffer.compare(archive.lire('fichiers/carnet-1.jpg'), photo)).toBe(0);
  // Even without a byte to pack, `emballer` goes round its loop once: the packed stream needs that
  // last push to be complete.
  expect(archive.lire('Été à Nîmes.txt')).toHaveLength(0);
  expect(() => archive.lire('fichiers/perdue.jpg')).toThrow();
});

/**
 * A missing program doesn't throw here: the status is null, and the tests that need Python are
 * skipped.
 */
const pythonEstLa = spawnSync('python3', ['--version']).status === 0;

function avecPython(script: string, fichier: string): string {
  return execFileSync('python3', ['-c', script, fichier], { encoding: 'utf8' });
}

test.runIf(pythonEstLa)('other programs read our archives, and we read theirs', async () => {
  const dossier = mkdtempSync(join(tmpdir(), 'archive-'));
  try {
    await archiver();
    const notre = join(dossier, 'notre.zip');
    writeFileSync(notre, lireLesOctets(adresse));
    const lu = avecPython(
      'import json, sys, zipfile\n' +
        'z = zipfile.ZipFile(sys.argv[1])\n' +
        'print(json.dumps([z.testzip()] + [[i.filename, i.compress_type, i.flag_bits & 8, i.file_size] for i in z.infolist()]))',
      notre,
    );
    // `testzip` gives null when every checksum is right. Then 8 means packed and 0 stored, and the
    // zero after it shows that the sizes stand before the content, not behind it.
    expect(JSON.parse(lu)).toEqual([
      null,
      ['lectaro-2026-03-10.json', 8, 0, enOctets(json).length],
      ['fichiers/carnet-1.jpg', 0, 0, photo.length],
      ['Été à Nîmes.txt', 8, 0, 0],
    ]);

    const leur = join(dossier, 'leur.zip');
    // The remark puts 14 bytes after the end record, so the reader has to search backwards for its
    // mark.
    avecPython(
      'import sys, zipfile\n' +
        'z = zipfile.ZipFile(sys.argv[1], "w", zipfile.ZIP_DEFLATED)\n' +
        'z.writestr("étagère.txt", "Colette " * 1000)\n' +
        'z.comment = b"made elsewhere"\n' +
        'z.close()',
      leur,
    );
    const recue = adresseDe(CACHE, 'leur.zip');
    ecrire(recue, new Uint8Array(readFileSync(leur)));
    expect(enTexte(ouvrirUneArchive(recue).lire('étagère.txt'))).toBe('Colette '.repeat(1000));
  } finally {
    rmSync(dossier, { recursive: true });
  }
});

/** As if its first kilobyte were its first four gigabytes. */
const archiverLoin = (entrees: Parameters<typeof ecrireUneArchive>[1]) => ecrireUneArchive(adresse, entrees, 1000);
/**
 * Each entry takes 30 + 21 + 900 = 951 bytes, so they begin at 0, 951 and 1902: with a limit of
 * 1000, only the third needs its position in eight bytes.
 */
const troisPhotos = [1, 2, 3].map((une) => ({
  nom: `fichiers/carnet-${une}.jpg`,
  contenu: photo.slice(une, une + 900),
  comprimee: false,
}));

test.runIf(pythonEstLa)(
  'an archive of more than four gigabytes is read here and elsewhere, as are theirs',
  async () => {
    const dossier = mkdtempSync(join(tmpdir(), 'archive-'));
    try {
      await archiverLoin(troisPhotos);
      const lue = ouvrirUneArchive(adresse);
      for (const { nom, contenu } of troisPhotos) expect(lue.lire(nom)).toEqual(contenu);

      const notre = join(dossier, 'notre.zip');
      writeFileSync(notre, lireLesOctets(adresse));
      const ailleurs = avecPython(
        'import json, sys, zipfile\n' +
          'z = zipfile.ZipFile(sys.argv[1])\n' +
          'print(json.dumps([z.testzip()] + [[i.filename, i.extract_version, i.file_size] for i in z.infolist()]))',
        notre,
      );
      // Only the record with a position in eight bytes asks for version 45; the others stay
      // readable by older programs.
      expect(JSON.parse(ailleurs)).toEqual([
        null,
        ['fichiers/carnet-1.jpg', 20, 900],
        ['fichiers/carnet-2.jpg', 20, 900],
        ['fichiers/carnet-3.jpg', 45, 900],
      ]);

      const leur = join(dossier, 'leur.zip');
      // With its limit lowered, Python takes each size of 1500 for one that four bytes can't hold,
      // and writes it in eight after the name.
      avecPython(
        'import sys, zipfile\n' +
          'zipfile.ZIP64_LIMIT = 1000\n' +
          'z = zipfile.ZipFile(sys.argv[1], "w", zipfile.ZIP_DEFLATED)\n' +
          'for un in range(3): z.writestr(f"{un}.txt", str(un) * 1500)\n' +
          'z.close()',
        leur,
      );
      ecrire(adresse, new Uint8Array(readFileSync(leur)));
      const recue = ouvrirUneArchive(adresse);
      expect(recue.noms.map((nom) => enTexte(recue.lire(nom)))).toEqual(['0', '1', '2'].map((un) => un.repeat(1500)));
    } finally {
      rmSync(dossier, { recursive: true });
    }
  },
);

test('a large archive that tells of a list longer than itself is refused before memory is set aside for it', async () => {
  await archiverLoin(troisPhotos);
  const menteuse = lireLesOctets(adresse);
  const grandeFin = menteuse.length - 22 - 20 - 56;
  // The length of the list stands in eight bytes at 40. A 1 in its upper half, at 44, adds four
  // gigabytes.
  new DataView(menteuse.buffer).setUint32(grandeFin + 44, 1, true);
  ecrire(adresse, menteuse);
  expect(() => ouvrirUneArchive(adresse)).toThrow('A damaged zip archive.');
});

test('an archive cut short is refused, not half read', async () => {
  await archiver();
  const coupee = adresseDe(CACHE, 'coupee.zip');
  // The 22 bytes of the end record go with these hundred, so the search for its mark finds
  // nothing.
  ecrire(coupee, lireLesOctets(adresse).slice(0, -100));
  expect(() => ouvrirUneArchive(coupee)).toThrow();
});

test('a failed writing leaves no archive behind', async () => {
  // A null content throws outside `lireSiPossible`, so it isn't skipped like an unreadable file:
  // the whole writing fails and the archive is deleted.
  const entree = { nom: 'a.txt', contenu: null as unknown as Uint8Array, comprimee: true };
  await expect(ecrireUneArchive(adresseDe(CACHE, 'ratee.zip'), [entree])).rejects.toThrow();
  expect(existe(adresseDe(CACHE, 'ratee.zip'))).toBe(false);
});

test.each([
  ['in the list, to a name of its own', 1, 'carnet-7.jpg'],
  ['in the list, to that of another photo', 1, 'carnet-2.jpg'],
  ['before the photo itself', 0, 'carnet-2.jpg'],
])('a photo is found though its name is damaged %s', async (_, laquelle, abime) => {
  const photos = [1, 2].map((un) => ({ nom: `carnet-${un}.jpg`, contenu: photo.slice(un, un + 500) }));
  await ecrireUneArchive(
    adresse,
    photos.map((une) => ({ ...une, comprimee: false })),
  );
  const archive = Buffer.from(lireLesOctets(adresse));
  // The name stands before the content first, and in the list last. The replacements are as long
  // as it is, so nothing else moves.
  const places = [archive.indexOf('carnet-1.jpg'), archive.lastIndexOf('carnet-1.jpg')];
  archive.write(abime, places[laquelle]!);
  ecrire(adresse, archive);
  const lue = ouvrirUneArchive(adresse);
  for (const { nom, contenu } of photos) expect(lue.lire(nom)).toEqual(contenu);
  // A name changed to carnet-7.jpg is listed too, beside the one before the content.
  expect(lue.noms).toEqual(expect.arrayContaining(['carnet-1.jpg', 'carnet-2.jpg']));
});

test('no flipped bit gives another content', async () => {
  const contenu = enOctets('{"livres": [{"titre": "La Mer", "note": 4}, {"titre": "La Mère", "note": 5}]}');
  await ecrireUneArchive(adresse, [{ nom: 'a.json', contenu, comprimee: true }]);
  const saine = lireLesOctets(adresse);
  // The packed length, in the header before the content.
  const longueur = new DataView(saine.buffer, saine.byteOffset).getUint32(18, true);
  const lues = new Set<string>();
  for (let bit = 0; bit < longueur * 8; bit += 1) {
    const abimee = saine.slice();
    // The content begins after the 30 bytes of the header and the name. Bit 13, for instance, is
    // bit 5 of its second byte.
    abimee[30 + 'a.json'.length + (bit >> 3)]! ^= 1 << (bit % 8);
    ecrire(adresse, abimee);
    try {
      lues.add(enTexte(ouvrirUneArchive(adresse).lire('a.json')));
    } catch {
      lues.add('refusée');
    }
  }
  // The last byte has bits to spare.
  lues.delete(enTexte(contenu));
  expect([...lues]).toEqual(['refusée']);
});

test.each([true, false])('an entry never gives more than it says it weighs (packed: %s)', async (comprimee) => {
  await ecrireUneArchive(adresse, [{ nom: 'a.jpg', contenu: photo, comprimee }]);
  const menteuse = lireLesOctets(adresse).slice();
  const vue = new DataView(menteuse.buffer);
  // The end record is 22 bytes long and keeps the position of the list at 16, hence 6 bytes from
  // the end.
  const fiche = vue.getUint32(menteuse.length - 6, true);
  // The unpacked size in the list, which the reader goes by; the header before the content keeps
  // the true one.
  vue.setUint32(fiche + 24, 1, true);
  ecrire(adresse, menteuse);
  const archive = ouvrirUneArchive(adresse);
  expect(archive.taille('a.jpg')).toBe(1);
  // Stored, 600,000 bytes are more than the single one declared. Packed, the entry meets the bound
  // of 2 × 1 + 1024 bytes, or else `deplier` stops at the first piece that doesn't fit.
  expect(() => archive.lire('a.jpg')).toThrow();
});
