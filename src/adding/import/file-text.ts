/** What windows-1252 writes where Unicode has only control characters. */
const DE_80_A_9F = '€\u0081‚ƒ„…†‡ˆ‰Š‹Œ\u008dŽ\u008f\u0090‘’“”•–—˜™š›œ\u009džŸ';

function signe(code: number): string {
  return String.fromCharCode(code);
}

/**
 * The text of a table. Reading services write UTF-8; a spreadsheet may still write one byte a letter, or
 * two. Throws for what is no text, such as the spreadsheet's own file.
 */
export function texteDuFichier(octets: Uint8Array): string {
  const texte = decoder(octets);
  if (texte.includes('\0')) throw new Error('Not a text file.');
  return texte;
}

function decoder(octets: Uint8Array): string {
  if (octets[0] === 0xff && octets[1] === 0xfe) {
    const paires = new Uint16Array(octets.slice(2, octets.length - (octets.length % 2)).buffer);
    return Array.from(paires, signe).join('');
  }
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(octets);
  } catch {
    return Array.from(octets, (code) => (code >= 0x80 && code <= 0x9f ? DE_80_A_9F[code - 0x80] : signe(code))).join(
      '',
    );
  }
}
