import type { Page } from '@playwright/test';
import { avecSaCle } from './catalogue-books';
import { bouton } from './controls';

export async function importer(page: Page, contenu: string | Buffer): Promise<void> {
  const choix = page.waitForEvent('filechooser');
  await bouton(page, 'Importer une liste').click();
  await (await choix).setFiles({ name: 'livres.csv', mimeType: 'text/csv', buffer: Buffer.from(contenu) });
}

/** To run in the page itself: ten thousand answers from outside it would take minutes. */
export function cataloguesQuiNeConnaissentRien(): void {
  const { fetch } = window;
  window.fetch = async (adresse, options) => {
    if (String(adresse).startsWith('https://openlibrary.org/')) return new Response('{}');
    if (!String(adresse).startsWith('https://catalogue.bnf.fr/')) return fetch(adresse, options);
    return new Response(
      '<srw:searchRetrieveResponse><srw:numberOfRecords>0</srw:numberOfRecords></srw:searchRetrieveResponse>',
    );
  };
}

export function cinqMilleLivres(): string {
  const rangees = Array.from({ length: 5000 }, (_, rang) => {
    const isbn = avecSaCle(`97820999${String(rang).padStart(4, '0')}`);
    return `="${isbn}";"Livre ""${rang}""";Auteur ${rang % 300};lu;4;"Un avis,\nsur deux lignes"`;
  });
  return `\uFEFFISBN13;Titre;Auteur;Statut;Ma note;Mon avis\r\n${rangees.join('\r\n')}`;
}
