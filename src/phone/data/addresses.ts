/** What a phone accepts for one name, in bytes. */
const NOM_AU_PLUS = 255;

const octets = (texte: string) => encodeURIComponent(texte).replace(/%../g, '_').length;

/** A long title written in Japanese passes the limit of a phone's disk: the name loses its end, never its extension. */
function raccourcir(nom: string): string {
  // No letter takes more than three bytes: most names need no counting, and a folder lists thousands.
  if (3 * nom.length <= NOM_AU_PLUS || octets(nom) <= NOM_AU_PLUS) return nom;
  const extension = /\.\w{1,5}$/.exec(nom)?.[0] ?? '';
  const lettres = [...nom.slice(0, nom.length - extension.length)];
  while (octets(lettres.join('')) + extension.length > NOM_AU_PLUS) lettres.pop();
  return lettres.join('').trimEnd() + extension;
}

/** The address of `nom` in a folder. A name is never a way out of the folder. */
export function adresseDe(dossier: string, nom: string): string {
  if (!nom || nom === '.' || nom === '..' || /[/\\\0]/.test(nom)) throw new Error(`Not a file name: ${nom}`);
  return `${dossier.replace(/\/*$/, '/')}${encodeURIComponent(raccourcir(nom))}`;
}

/** The last name of an address, as a reader would write it. */
export function nomDe(adresse: string): string {
  const nette = adresse.replace(/\/+$/, '');
  return decodeURIComponent(nette.slice(nette.lastIndexOf('/') + 1));
}

function etapes(adresse: string): string[] {
  const chemin = decodeURIComponent(adresse.replace(/^file:\/*/i, '/').replace(/[?#].*$/, ''));
  return chemin
    .replace(/^\/private\/var\//, '/var/')
    .split(/[/\\]/)
    .filter((etape) => etape !== '' && etape !== '.');
}

/**
 * The path that an address means, when it lies in one of the app's folders. Addresses also come from a backup file
 * that somebody else may have written: one that leaves these folders or points at the database is refused, however
 * it is spelt. "dossier": one of the folders itself will do.
 */
export function cheminPermis(adresse: string, dossiers: readonly string[], usage: 'dedans' | 'dossier'): string {
  const visees = etapes(adresse);
  const permise =
    /^file:\/\//i.test(adresse) &&
    !visees.some((etape) => etape === '..' || etape.includes('\0')) &&
    dossiers.some((dossier) => {
      const racine = etapes(dossier);
      const reste = visees.slice(racine.length);
      const dessous = racine.every((etape, i) => etape === visees[i]);
      return dessous && reste[0]?.toLowerCase() !== 'sqlite' && (usage === 'dossier' || reste.length > 0);
    });
  if (!permise) throw new Error(`Outside the app's folders: ${adresse}`);
  return `/${visees.join('/')}`;
}
