import { expect, test } from 'vitest';
import { titreDeLaPageWeb } from './page-title';

test.each<[string, string, string]>([
  [
    'references and line breaks',
    '<TITLE lang="fr">L&#8217;&eacute;t&#xE9;\n  &amp;&NBSP;la mer</TITLE>',
    'L’été & la mer',
  ],
  ['a number that no sign has', '<title>&#99999999; la mer</title>', '&#99999999; la mer'],
  ['a name that this table lacks', '<title>La mer &hearts;</title>', 'La mer &hearts;'],
  ['only a title for networks', `<meta property='og:title' content="La mer">`, 'La mer'],
  ['an empty title, and one for networks', '<title></title><meta property="og:title" content="La mer">', ''],
  ['a page that holds robots back', '<title>Just a moment...</title>', ''],
  ['a page that isn’t there', '<title>404 Not Found</title>', ''],
  ['an old encoding, read as today’s', '<title>Librairie de l\uFFFDtoile</title>', ''],
  ['nothing', '<p>La mer</p>', ''],
  ['a page made to keep the app busy', '<title>'.repeat(150_000), ''],
])('%s', (_, html, titre) => {
  expect(titreDeLaPageWeb(html)).toBe(titre);
});
