import { type Context, Hono } from 'hono';
import { cors } from 'hono/cors';
import { supprimerLeCompte } from './account';
import { lesDemandesALIA } from './ai/allowance';
import { lesPortesDeLIA } from './ai/ask';
import { PORTES } from './ai/doors';
import { laSauvegarde } from './backup';
import type { Contexte } from './context';
import { lesFichiers } from './files';
import { ENTETE_DU_RANG, natureDe, Refus } from './requests';
import { laConnexion } from './sign-in';

/** `appelant` tells callers apart for the limits of the sign-in: their network address. */
export type Relais = (demande: Request, appelant: string) => Promise<Response>;

type Echange = Context<{ Bindings: { appelant: string } }>;

/** Answers a record, which leaves as JSON, or a whole response. */
type Reponse = (demande: Request, echange: Echange) => object | Promise<object>;

const nomDe = (echange: Echange) => echange.req.param('nom') ?? '';

function lesChemins(contexte: Contexte): Record<string, Record<string, Reponse>> {
  const connexion = laConnexion(contexte);
  const sauvegarde = laSauvegarde(contexte);
  const fichiers = lesFichiers(contexte);
  const demandes = lesDemandesALIA(contexte);
  const frapper = lesPortesDeLIA(contexte, demandes);
  const portes = Object.entries(PORTES).map(([nom, porte]) => [
    `/${nom}`,
    { POST: (demande: Request) => frapper(demande, nom, porte) },
  ]);
  return {
    '/connexion/email-otp/send-verification-otp': {
      POST: (demande, { env }) => connexion.demanderUnCode(demande, env.appelant),
    },
    '/connexion/sign-in/email-otp': { POST: (demande, { env }) => connexion.donnerLeCode(demande, env.appelant) },
    '/connexion/sign-out': { POST: connexion.seDeconnecter },
    '/compte/supprimer': { POST: (demande) => supprimerLeCompte(contexte, demandes, demande) },
    '/sauvegarde/commencer': { POST: sauvegarde.commencer },
    '/sauvegarde/envoyer': { POST: sauvegarde.envoyer },
    '/sauvegarde/terminer': { POST: sauvegarde.terminer },
    '/sauvegarde/etat': { GET: sauvegarde.etat },
    '/sauvegarde/lire': { POST: sauvegarde.lire },
    '/sauvegarde/adopter': { POST: sauvegarde.adopter },
    '/fichiers': { GET: fichiers.lister },
    '/fichiers/:nom': {
      GET: (demande, echange) => fichiers.rendre(demande, nomDe(echange)),
      PUT: (demande, echange) => fichiers.recevoir(demande, nomDe(echange)),
      DELETE: (demande, echange) => fichiers.effacer(demande, nomDe(echange)),
    },
    ...Object.fromEntries(portes),
  };
}

/** The whole relay, as a function from a request to its response. */
export function creerLeRelais(contexte: Contexte): Relais {
  const service = new Hono<{ Bindings: { appelant: string } }>();

  service.use(
    cors({
      origin: (origine) => (contexte.origineAdmise(origine) ? origine : null),
      allowMethods: ['GET', 'POST', 'PUT', 'DELETE'],
      allowHeaders: ['authorization', 'content-type', ENTETE_DU_RANG],
      maxAge: 7200,
    }),
  );
  service.use(async (echange, suite) => {
    // A page may post without asking first: hiding the answer from it would not keep a mail from leaving.
    const origine = echange.req.header('origin');
    if (origine !== undefined && !contexte.origineAdmise(origine)) throw new Refus(403, { erreur: 'origine' });
    await suite();
    echange.res.headers.set('cache-control', 'no-store');
    echange.res.headers.set('x-content-type-options', 'nosniff');
  });

  for (const [chemin, methodes] of Object.entries(lesChemins(contexte))) {
    service.all(chemin, async (echange) => {
      const demande = echange.req.raw;
      if (!Object.hasOwn(methodes, demande.method)) {
        return echange.json({ erreur: 'methode' }, 405, { allow: Object.keys(methodes).join(', ') });
      }
      const reponse = await methodes[demande.method]!(demande, echange);
      return reponse instanceof Response ? reponse : Response.json(reponse);
    });
  }

  service.notFound(() => Response.json({ erreur: 'introuvable' }, { status: 404 }));
  service.onError((erreur, { req }) => {
    if (erreur instanceof Refus) return Response.json(erreur.corps, { status: erreur.statut });
    const lieu = erreur.stack?.split('\n').find((ligne) => /^\s+at /.test(ligne)) ?? '';
    contexte.signaler(`${req.method} ${req.routePath} failed: ${natureDe(erreur)} ${lieu.trim()}`);
    return Response.json({ erreur: 'relais' }, { status: 500 });
  });

  return async (demande, appelant) => service.fetch(demande, { appelant });
}
