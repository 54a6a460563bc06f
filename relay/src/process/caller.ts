import { isIP } from 'node:net';

/** Whoever has one IPv6 address has many: a home line is given the whole of a /56. */
function reseauDe(adresse: string): string {
  const [debut = '', fin = ''] = adresse.toLowerCase().split('::');
  const [avant = [], apres = []] = [debut, fin].map((moitie) => moitie.split(':').filter(Boolean));
  const groupes = [...avant, ...Array(8 - avant.length - apres.length).fill('0'), ...apres];
  // 56 bits are 14 digits.
  return groupes
    .map((groupe) => groupe.padStart(4, '0'))
    .join('')
    .slice(0, 14);
}

/**
 * Who is calling. `transmis` is X-Forwarded-For, given only behind a proxy: its last address is the one that the
 * proxy saw, the others are what the caller chose to write.
 */
export function appelantDe(pair: string, transmis: string | null): string {
  const derniere = transmis?.split(',').at(-1)?.trim() ?? '';
  const [adresse = ''] = (isIP(derniere) ? derniere : pair).replace(/^::ffff:(?=\d+\.)/i, '').split('%');
  return isIP(adresse) === 6 ? reseauDe(adresse) : adresse;
}
