import { z } from 'zod';

/** On one line and cut: a title that is too long must not keep a whole library from being read. */
export const enUneLigne = (texte: string | null, signes: number) =>
  [
    ...(texte ?? '')
      .slice(0, signes * 4)
      .replace(/\s+/g, ' ')
      .trim(),
  ]
    .slice(0, signes)
    .join('');

const ligne = (signes: number) => z.string().transform((texte) => enUneLigne(texte, signes));
const lignes = (nombre: number, signes: number) => z.array(ligne(signes)).transform((liste) => liste.slice(0, nombre));

// What phones send. A field that isn't named here never reaches the AI.

export const PHOTO = z.object({ image: z.string().refine((image) => /^\/9j\/[A-Za-z0-9+/]*={0,2}$/.test(image)) });

const NUMERO = z.int().min(1);

const LIVRES = z
  .array(
    z.object({
      n: NUMERO,
      titre: ligne(300).optional(),
      auteur: ligne(200).optional(),
      etat: ligne(20).optional(),
      note: z.number().optional(),
      pages: z.number().optional(),
      faits: lignes(10, 200).optional(),
    }),
  )
  .max(3000);

const AUTEURS = lignes(300, 120).optional();

const LECTEUR = z
  .object({
    gouts: lignes(40, 60).optional(),
    livreMarquant: ligne(200).optional(),
    deuxPhrases: ligne(400).optional(),
    univers: lignes(5, 60).optional(),
    auteurs: AUTEURS,
    aimes: AUTEURS,
    lus: AUTEURS,
    attendent: AUTEURS,
    misDeCote: AUTEURS,
  })
  .nullish();

export const DEMANDE_DU_JOUR = z.object({ livres: LIVRES.min(1), lecteur: LECTEUR });

export const DEMANDE_DE_DECOUVERTES = z.object({
  livres: LIVRES,
  lecteur: LECTEUR,
  envie: ligne(600).refine((envie) => envie !== ''),
  sorte: z.enum(['fiche', 'premiere', 'veine']).default('fiche'),
});

export const DEMANDE_D_UN_AUTEUR = z.object({
  lecteur: LECTEUR,
  candidats: z
    .array(
      z.object({
        n: NUMERO,
        nom: ligne(200).optional(),
        annee: z.number().nullish(),
        ligne: ligne(200).optional(),
        prix: lignes(8, 200).optional(),
        oeuvres: lignes(3, 300).optional(),
      }),
    )
    .min(2)
    .max(30),
});

// What the AI answers. It is asked for every field; one that it leaves out counts as empty.
// Not by `default`: that would stand in the schema that it is sent, and tell it that the usual answer is nothing.

const TEXTE = z.string().prefault('');
const ENTIER = z.int().prefault(0);

// Where there may be nothing to tell, today's models say so with null. Phones get "" and 0.
const TEXTE_OU_RIEN = z.string().nullable().prefault(null);
const ENTIER_OU_RIEN = z.int().nullable().prefault(null);

export const COUVERTURE = z.object({
  titre: TEXTE_OU_RIEN,
  auteur: TEXTE_OU_RIEN,
  editeur: TEXTE_OU_RIEN,
  collection: TEXTE_OU_RIEN,
});

export const PILE = z.object({
  tranches: z.array(COUVERTURE.extend({ complet: z.boolean().prefault(false) })),
  sansTexte: ENTIER,
});

const DECOUVERTE = z.object({
  titre: TEXTE,
  auteur: TEXTE,
  titreOriginal: TEXTE_OU_RIEN,
  naissance: ENTIER_OU_RIEN,
  pays: TEXTE_OU_RIEN,
  n: ENTIER_OU_RIEN,
  lien: TEXTE_OU_RIEN,
  court: TEXTE_OU_RIEN,
  pourToi: TEXTE,
  traits: z.array(z.int()).prefault([]),
});

export type Decouverte = z.infer<typeof DECOUVERTE>;

export const DECOUVERTES = z.object({ decouvertes: z.array(DECOUVERTE) });

/** The traits come first: the discoveries that are written next point to them. */
export const PROPOSITION = z.object({
  univers: z.array(z.string()).prefault([]),
  // With the number first, an AI may end the list after one item.
  prochaines: z.array(z.object({ pourquoi: TEXTE, n: z.int() })).prefault([]),
  decouvertes: z.array(DECOUVERTE).prefault([]),
});

export const AUTEUR_CHOISI = z.object({ n: z.int(), pourquoi: TEXTE, livres: z.array(z.string()).prefault([]) });
