import { sansAccents } from './keys';
import { premiereEnMajuscule } from './texts';

export const LANGUES: readonly { libelle: string; code: string }[] = [
  { libelle: 'Français', code: 'fr' },
  { libelle: 'Anglais', code: 'en' },
  { libelle: 'Espagnol', code: 'es' },
  { libelle: 'Italien', code: 'it' },
  { libelle: 'Allemand', code: 'de' },
  { libelle: 'Portugais', code: 'pt' },
  { libelle: 'Néerlandais', code: 'nl' },
  { libelle: 'Russe', code: 'ru' },
  { libelle: 'Ukrainien', code: 'uk' },
  { libelle: 'Polonais', code: 'pl' },
  { libelle: 'Tchèque', code: 'cs' },
  { libelle: 'Hongrois', code: 'hu' },
  { libelle: 'Roumain', code: 'ro' },
  { libelle: 'Bulgare', code: 'bg' },
  { libelle: 'Serbe', code: 'sr' },
  { libelle: 'Croate', code: 'hr' },
  { libelle: 'Grec', code: 'el' },
  { libelle: 'Turc', code: 'tr' },
  { libelle: 'Arabe', code: 'ar' },
  { libelle: 'Hébreu', code: 'he' },
  { libelle: 'Persan', code: 'fa' },
  { libelle: 'Hindi', code: 'hi' },
  { libelle: 'Bengali', code: 'bn' },
  { libelle: 'Ourdou', code: 'ur' },
  { libelle: 'Chinois', code: 'zh' },
  { libelle: 'Japonais', code: 'ja' },
  { libelle: 'Coréen', code: 'ko' },
  { libelle: 'Vietnamien', code: 'vi' },
  { libelle: 'Thaï', code: 'th' },
  { libelle: 'Indonésien', code: 'id' },
  { libelle: 'Swahili', code: 'sw' },
  { libelle: 'Suédois', code: 'sv' },
  { libelle: 'Norvégien', code: 'no' },
  { libelle: 'Danois', code: 'da' },
  { libelle: 'Finnois', code: 'fi' },
  { libelle: 'Islandais', code: 'is' },
  { libelle: 'Catalan', code: 'ca' },
  { libelle: 'Basque', code: 'eu' },
  { libelle: 'Galicien', code: 'gl' },
  { libelle: 'Occitan', code: 'oc' },
  { libelle: 'Breton', code: 'br' },
  { libelle: 'Latin', code: 'la' },
  { libelle: 'Grec ancien', code: 'grc' },
];

/** Keyed by the French name in lower case. It knows languages that no form offers, and the other way round. */
export const LANGUES_DANS_LEUR_ECRITURE: Readonly<Record<string, string>> = {
  français: 'Français',
  anglais: 'English',
  arabe: 'العربية',
  espagnol: 'Español',
  italien: 'Italiano',
  japonais: '日本語',
  allemand: 'Deutsch',
  portugais: 'Português',
  russe: 'Русский',
  chinois: '中文',
  coréen: '한국어',
  néerlandais: 'Nederlands',
  suédois: 'Svenska',
  norvégien: 'Norsk',
  danois: 'Dansk',
  finnois: 'Suomi',
  islandais: 'Íslenska',
  polonais: 'Polski',
  tchèque: 'Čeština',
  hongrois: 'Magyar',
  roumain: 'Română',
  grec: 'Ελληνικά',
  turc: 'Türkçe',
  hébreu: 'עברית',
  persan: 'فارسی',
  hindi: 'हिन्दी',
  bengali: 'বাংলা',
  ourdou: 'اردو',
  tamoul: 'தமிழ்',
  catalan: 'Català',
  occitan: 'Occitan',
  breton: 'Brezhoneg',
  basque: 'Euskara',
  latin: 'Latina',
  'grec ancien': 'Ἑλληνική',
  ukrainien: 'Українська',
  serbe: 'Српски',
  croate: 'Hrvatski',
  bulgare: 'Български',
  albanais: 'Shqip',
  yiddish: 'ייִדיש',
  amazighe: 'ⵜⴰⵎⴰⵣⵉⵖⵜ',
  wolof: 'Wolof',
  swahili: 'Kiswahili',
  vietnamien: 'Tiếng Việt',
  thaï: 'ไทย',
  indonésien: 'Bahasa Indonesia',
};

const LIBELLES = new Map(
  LANGUES.flatMap(({ libelle, code }) => [
    [sansAccents(libelle), libelle],
    [code, libelle],
  ]),
);

/** The name that forms offer, for a language typed in any case, without its accents or as a code. */
export function normaliserLangue(langue: unknown): string {
  const texte = String(langue || '').trim();
  return LIBELLES.get(sansAccents(texte).trim()) ?? texte;
}

/** A language as its readers write it; `francais` is empty when that says the same. */
export function nomDansSaLangue(langue: string | null | undefined): { nom: string; francais: string } {
  const cle = (langue ?? '').trim().toLowerCase();
  const francais = premiereEnMajuscule(cle);
  const nom = Object.hasOwn(LANGUES_DANS_LEUR_ECRITURE, cle) ? LANGUES_DANS_LEUR_ECRITURE[cle]! : francais;
  return { nom, francais: francais === nom ? '' : francais };
}
