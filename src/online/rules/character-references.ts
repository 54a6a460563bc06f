/** What windows-1252 writes from 128 to 159, where Unicode has only control characters. */
export const SIGNES_DE_WINDOWS = '€\u0081‚ƒ„…†‡ˆ‰Š‹Œ\u008dŽ\u008f\u0090‘’“”•–—˜™š›œ\u009džŸ';

const NOMS_DU_XML: ReadonlyMap<string, string> = new Map([
  ['amp', '&'],
  ['lt', '<'],
  ['gt', '>'],
  ['quot', '"'],
  ['apos', "'"],
]);

/** In the order of their characters, from 161 to 255. */
const NOMS_DES_LETTRES_LATINES =
  'iexcl cent pound curren yen brvbar sect uml copy ordf laquo not shy reg macr ' +
  'deg plusmn sup2 sup3 acute micro para middot cedil sup1 ordm raquo frac14 frac12 frac34 iquest ' +
  'Agrave Aacute Acirc Atilde Auml Aring AElig Ccedil Egrave Eacute Ecirc Euml Igrave Iacute Icirc Iuml ' +
  'ETH Ntilde Ograve Oacute Ocirc Otilde Ouml times Oslash Ugrave Uacute Ucirc Uuml Yacute THORN szlig ' +
  'agrave aacute acirc atilde auml aring aelig ccedil egrave eacute ecirc euml igrave iacute icirc iuml ' +
  'eth ntilde ograve oacute ocirc otilde ouml divide oslash ugrave uacute ucirc uuml yacute thorn yuml';

/** Those of European languages and of their punctuation. */
const NOMS_DU_HTML: ReadonlyMap<string, string> = new Map([
  ...NOMS_DU_XML,
  ...NOMS_DES_LETTRES_LATINES.split(' ').map((nom, rang) => [nom, String.fromCharCode(161 + rang)] as const),
  ['OElig', 'Œ'],
  ['oelig', 'œ'],
  ['Scaron', 'Š'],
  ['scaron', 'š'],
  ['Yuml', 'Ÿ'],
  ['nbsp', ' '],
  ['ensp', ' '],
  ['emsp', ' '],
  ['thinsp', ' '],
  ['ndash', '–'],
  ['mdash', '—'],
  ['lsquo', '‘'],
  ['rsquo', '’'],
  ['sbquo', '‚'],
  ['ldquo', '“'],
  ['rdquo', '”'],
  ['bdquo', '„'],
  ['lsaquo', '‹'],
  ['rsaquo', '›'],
  ['dagger', '†'],
  ['bull', '•'],
  ['hellip', '…'],
  ['euro', '€'],
  ['trade', '™'],
]);

/** Empty for a control character and for half of a pair, which no text has; undefined where Unicode has no such number. */
function signeDuNombre(code: number): string | undefined {
  if (code === 0 || code > 0x10ffff) return undefined;
  return String.fromCodePoint(code).replace(/(?![\t\n\r])[\p{Cc}\p{Cs}]/u, '');
}

/** In one pass: "&amp;lt;" is "&lt;". What isn't known stays as it is written. */
function sansReferences(
  texte: string,
  duNom: (nom: string) => string | undefined,
  duNombre: (code: number) => string | undefined,
): string {
  return texte.replace(/&(?:#(\d+)|#x([\da-f]+)|([a-z]+\d*));/gi, (reference, decimal, hexadecimal, nom) => {
    if (nom) return duNom(nom) ?? reference;
    return duNombre(decimal ? Number(decimal) : Number.parseInt(hexadecimal, 16)) ?? reference;
  });
}

/** The text of an XML element. */
export function texteDuXml(xml: string): string {
  return sansReferences(xml, (nom) => NOMS_DU_XML.get(nom), signeDuNombre);
}

/** The text of a web page whose tags are gone. `apostrophe` is the one that its references tell of. */
export function texteDuHtml(html: string, apostrophe = "'"): string {
  const ecrire = (signe: string | undefined) => (signe === "'" ? apostrophe : signe);
  return sansReferences(
    html,
    (nom) => ecrire(NOMS_DU_HTML.get(nom) ?? NOMS_DU_HTML.get(nom.toLowerCase())),
    // Where Unicode has only control characters, pages mean those of windows-1252.
    (code) => ecrire(signeDuNombre(SIGNES_DE_WINDOWS.charCodeAt(code - 0x80) || code)),
  );
}
