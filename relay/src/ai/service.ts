import Anthropic from '@anthropic-ai/sdk';
import { zodOutputFormat } from '@anthropic-ai/sdk/helpers/zod';
import type { InterrogerLIA, Question } from './question';

export interface ReglagesDeLIA {
  cle: string;
  modele: string;
  adresse: string;
}

const JETONS_AU_PLUS = 8000;

const panne = (code: string) => Object.assign(new Error(code), { code });

function contenuDe(sujet: Question['sujet']): Anthropic.ContentBlockParam[] {
  if ('donnees' in sujet) return [{ type: 'text', text: sujet.donnees }];
  return [{ type: 'image', source: { type: 'base64', media_type: 'image/jpeg', data: sujet.photo } }];
}

export function leServiceDIA(reglages: ReglagesDeLIA | null): InterrogerLIA {
  if (!reglages) return () => Promise.reject(panne('RELAIS_IA_CLE is not set'));
  // Nothing is left to the client's own variables: one of them makes it log the readers' requests.
  const client = new Anthropic({
    apiKey: reglages.cle,
    authToken: null,
    baseURL: reglages.adresse,
    logLevel: 'off',
    maxRetries: 1,
  });

  return async ({ consigne, sujet, schema, delai }) => {
    // The client's time-out is for one try and ends with the headers; this one is for everything.
    const signal = AbortSignal.timeout(delai);
    const tropTard = new Promise<never>((_, echouer) =>
      signal.addEventListener('abort', () => echouer(panne('too slow'))),
    );
    const demander = () =>
      client.messages.create(
        {
          model: reglages.modele,
          max_tokens: JETONS_AU_PLUS,
          system: consigne,
          messages: [{ role: 'user', content: contenuDe(sujet) }],
          output_config: { format: zodOutputFormat(schema), effort: 'low' },
        },
        { signal },
      );
    let message = await Promise.race([tropTard, demander()]);
    // Asked once more, within the same time.
    if (message.stop_reason === 'schema_enforcement_failed') message = await Promise.race([tropTard, demander()]);
    // Looked at before the text is read: a refusal, or an answer cut short, is no JSON.
    if (message.stop_reason === 'refusal') return { refus: true };
    if (message.stop_reason !== 'end_turn') throw panne(`stopped by ${message.stop_reason}`);
    return { reponse: JSON.parse(message.content.map((bloc) => (bloc.type === 'text' ? bloc.text : '')).join('')) };
  };
}
