import { expect, test } from 'vitest';
import { texteDuHtml, texteDuXml } from './character-references';

test.each<[string, string, string]>([
  ['accents by name', 'l&eacute;ger, &Eacute;mile, c&oelig;ur', 'léger, Émile, cœur'],
  ['the first and the last letter of the table', '&iexcl;Hola! L’Ha&yuml;', '¡Hola! L’Haÿ'],
  ['French punctuation', '&laquo;&nbsp;Oui&hellip;&nbsp;&raquo; &mdash; non', '« Oui… » — non'],
  ['numbers of both kinds', 'C&#8217;est l&#xE9;ger', 'C’est léger'],
  ['the numbers of an old Windows page', 'l&#146;&#156;uvre', 'l’œuvre'],
  ['an apostrophe', '&#39;&apos;&#x27;&#039;', '’’’’'],
  ['a reference to a reference', '&amp;lt; &#38;lt;', '&lt; &lt;'],
  ['a name in the wrong case', '&NBSP;&AMP;', ' &'],
  ['what is no reference', 'R&D; Q&A, &inconnu; &#0; &#99999999;', 'R&D; Q&A, &inconnu; &#0; &#99999999;'],
  ['what no text has', 'a&#7;b&#55357;c', 'abc'],
])('of a web page: %s', (_, html, texte) => {
  expect(texteDuHtml(html, '’')).toBe(texte);
});

test.each<[string, string, string]>([
  ['control characters, by numbers of both kinds', '&#x98;Le &#x9C;Noyé, &#152;La &#156;Mer', 'Le Noyé, La Mer'],
  ['its five names only', '&lt;&gt;&quot;&apos;&amp;&eacute;', '<>"\'&&eacute;'],
])('of a record: %s', (_, xml, texte) => {
  expect(texteDuXml(xml)).toBe(texte);
});
