import { readFileSync } from 'node:fs';
import type { Download, Page } from '@playwright/test';

export async function lireLePng(telechargement: Download): Promise<{ octets: Buffer; taille: number[] }> {
  const octets = readFileSync(await telechargement.path());
  return { octets, taille: [octets.readUInt32BE(16), octets.readUInt32BE(20)] };
}

/** A cover of one colour that the app itself never draws. */
export const COUVERTURE_VERTE = {
  contentType: 'image/svg+xml',
  headers: { 'access-control-allow-origin': '*' },
  body: '<svg xmlns="http://www.w3.org/2000/svg" width="200" height="300"><rect width="200" height="300" fill="#00ff00"/></svg>',
};

/** How many pixels of the image have the very colour of that cover. */
export function pixelsVerts(page: Page, png: Buffer): Promise<number> {
  return page.evaluate(async (base64) => {
    const image = await createImageBitmap(new Blob([Uint8Array.from(atob(base64), (signe) => signe.charCodeAt(0))]));
    const toile = new OffscreenCanvas(image.width, image.height).getContext('2d')!;
    toile.drawImage(image, 0, 0);
    const pixels = new Uint32Array(toile.getImageData(0, 0, image.width, image.height).data.buffer);
    return pixels.filter((pixel) => pixel === 0xff00ff00).length;
  }, png.toString('base64'));
}
