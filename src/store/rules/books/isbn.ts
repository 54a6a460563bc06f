/** Only the digits of a number, and its X. */
export function normaliserIsbn(texte: string | null | undefined): string {
  return (texte ?? '').replace(/[^\dxX]/g, '').toUpperCase();
}

function cleDeTreize(douze: string): string {
  const somme = [...douze].reduce((total, chiffre, rang) => total + Number(chiffre) * (rang % 2 === 0 ? 1 : 3), 0);
  return String((10 - (somme % 10)) % 10);
}

function cleDeDix(neuf: string): string {
  const somme = [...neuf].reduce((total, chiffre, rang) => total + Number(chiffre) * (10 - rang), 0);
  const cle = (11 - (somme % 11)) % 11;
  return cle === 10 ? 'X' : String(cle);
}

export function isbnValide(texte: string | null | undefined): boolean {
  const isbn = normaliserIsbn(texte);
  if (/^\d{13}$/.test(isbn)) return cleDeTreize(isbn.slice(0, 12)) === isbn[12];
  return /^\d{9}[\dX]$/.test(isbn) && cleDeDix(isbn.slice(0, 9)) === isbn[9];
}

/** The number that a book with ten characters has today. Its old key isn't checked: the new one replaces it. */
export function isbn10Vers13(texte: string | null | undefined): string {
  const isbn = normaliserIsbn(texte);
  if (isbn.length !== 10) return '';
  const douze = `978${isbn.slice(0, 9)}`;
  return douze + cleDeTreize(douze);
}

/** The one form under which the library keeps an ISBN; empty when the text holds none. */
export function isbnTape(texte: string | null | undefined): string {
  if (!isbnValide(texte)) return '';
  const isbn = isbn10Vers13(texte) || normaliserIsbn(texte);
  return /^97[89]/.test(isbn) ? isbn : '';
}

/** True for what was typed as an ISBN, with a wrong digit. */
export function estUnIsbnFaux(texte: string): boolean {
  const isbn = normaliserIsbn(texte);
  return /^\s*(?:ISBN\b)?[\d\s-]+x?\s*$/i.test(texte) && [10, 13].includes(isbn.length) && !isbnValide(isbn);
}

/** True for a book published in French: the BnF knows it better. */
export function laBnfEnPremier(isbn: string | null | undefined): boolean {
  return /^(?:9782|97910)/.test(isbn ?? '');
}

export function isbnAffiche(isbn: string | null | undefined): string {
  const net = (isbn ?? '').trim();
  return net && `ISBN ${net}`;
}
