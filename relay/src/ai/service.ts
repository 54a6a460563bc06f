import Anthropic from '@anthropic-ai/sdk';
import { zodOutputFormat } from '@anthropic-ai/sdk/helpers/zod';
import { natureDe } from '../requests';
import type { InterrogerLIA, Question } from './question';

export interface ReglagesDeLIA {
  cle: string;
  modele: string;
  adresse: string;
}

const JETONS_AU_PLUS = 8000;
const DELAI_DE_L_ESSAI = 10_000;

/** In seconds. Beyond, no answer would come before the phone gives up. */
const PATIENCE_AU_PLUS = 20;

const panne = (code: string) => Object.assign(new Error(code), { code });

function contenuDe(sujet: Question['sujet']): Anthropic.ContentBlockParam[] {
  if ('donnees' in sujet) return [{ type: 'text', text: sujet.donnees }];
  return [{ type: 'image', source: { type: 'base64', media_type: 'image/jpeg', data: sujet.photo } }];
}

/** The client waits as long as the service tells it to, unless it is told not to try again. */
const sansAttendreEnVain: typeof fetch = async (...demande) => {
  const reponse = await fetch(...demande);
  if (!(Number(reponse.headers.get('retry-after')) > PATIENCE_AU_PLUS)) return reponse;
  const { status, statusText } = reponse;
  const headers = new Headers([...reponse.headers, ['x-should-retry', 'false']]);
  return new Response(reponse.body, { status, statusText, headers });
};

// Nothing is left to the client's own variables: one of them makes it log the readers' requests.
const leClient = ({ cle, adresse }: ReglagesDeLIA) =>
  new Anthropic({
    apiKey: cle,
    authToken: null,
    baseURL: adresse,
    logLevel: 'off',
    // Some seven seconds more at most: an overload rarely lasts, and a reader may be waiting.
    maxRetries: 4,
    fetch: sansAttendreEnVain,
  });

/** The client's time-out is for one try and ends with the headers; this one is for everything. */
function enTemps<T>(delai: number, demander: (options: { signal: AbortSignal }) => Promise<T>): Promise<T> {
  const signal = AbortSignal.timeout(delai);
  const tropTard = new Promise<never>((_, echouer) =>
    signal.addEventListener('abort', () => echouer(panne('too slow'))),
  );
  return Promise.race([tropTard, demander({ signal })]);
}

/** What readers would meet with these settings, in one sentence; empty when the service takes the key and the model. */
export async function souciDeLIA(reglages: ReglagesDeLIA, delai = DELAI_DE_L_ESSAI): Promise<string> {
  const { modele } = reglages;
  try {
    const { lifecycle, capabilities } = await enTemps(delai, (options) =>
      leClient(reglages).models.retrieve(modele, null, options),
    );
    // Null where the service doesn't say.
    const { image_input, structured_outputs, effort } = capabilities ?? {};
    const manques = [
      image_input?.supported === false && 'images',
      structured_outputs?.supported === false && 'an output schema',
      (effort?.supported === false || effort?.low.supported === false) && 'a low effort',
    ].filter(Boolean);
    if (lifecycle === 'retired') return `the AI model ${modele} is retired`;
    return manques.length > 0 ? `the AI model ${modele} doesn't take ${manques.join(', nor ')}` : '';
  } catch (erreur) {
    return `the AI service refuses the key or the model, or can't be reached: ${natureDe(erreur)}`;
  }
}

export function leServiceDIA(reglages: ReglagesDeLIA | null): InterrogerLIA {
  if (!reglages) return () => Promise.reject(panne('RELAIS_IA_CLE is not set'));
  const client = leClient(reglages);

  return async ({ consigne, sujet, schema, delai }) => {
    const question: Anthropic.MessageCreateParamsNonStreaming = {
      model: reglages.modele,
      max_tokens: JETONS_AU_PLUS,
      system: consigne,
      messages: [{ role: 'user', content: contenuDe(sujet) }],
      output_config: { format: zodOutputFormat(schema), effort: 'low' },
    };
    const message = await enTemps(delai, async (options) => {
      const premier = await client.messages.create(question, options);
      // Asked once more, within the same time.
      return premier.stop_reason === 'schema_enforcement_failed' ? client.messages.create(question, options) : premier;
    });
    // Looked at before the text is read: a refusal, or an answer cut short, is no JSON.
    if (message.stop_reason === 'refusal') return { refus: true };
    if (message.stop_reason !== 'end_turn') throw panne(`stopped by ${message.stop_reason}`);
    return { reponse: JSON.parse(message.content.map((bloc) => (bloc.type === 'text' ? bloc.text : '')).join('')) };
  };
}
