import { existsSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path/posix';
import { expect, test } from 'vitest';

const commandesDe = (dossier: string) =>
  Object.keys(JSON.parse(readFileSync(join(dossier, 'package.json'), 'utf8')).scripts);
const COMMANDES = new Set(['.', 'relay'].flatMap(commandesDe));

/** They come with the first use. */
const FAITS_EN_CHEMIN = /^(build|relay\/data)\b/;

test.each(['README.md', 'ARCHITECTURE.md', 'relay/README.md'])('%s names files and commands that exist', (document) => {
  const texte = readFileSync(document, 'utf8');
  const chemins = [...texte.matchAll(/`([\w.-]+(?:\/[\w.-]+)+\/?)`/g)].map(([, chemin]) => chemin!);
  const existe = (chemin: string) => [dirname(document), 'src'].some((dossier) => existsSync(join(dossier, chemin)));
  expect(chemins.filter((chemin) => !FAITS_EN_CHEMIN.test(chemin) && !existe(chemin))).toEqual([]);

  const commandes = [...texte.matchAll(/npm run ([\w:]+)/g)].map(([, commande]) => commande!);
  expect(commandes.filter((commande) => !COMMANDES.has(commande))).toEqual([]);
});
