import type { LivreEnBase } from '../../store/rules/records';
import { enPhrases, joindre, net, nombreLisible, nomsDe } from '../../store/rules/texts';

export const RESUME_ABSENT = 'Pas encore de résumé pour ce livre.';

type LivreApercu = Pick<LivreEnBase, 'titre' | 'auteurs' | 'anneePublication' | 'note' | 'resume'>;

export function auteursDeLApercu({ auteurs, anneePublication }: LivreApercu): string {
  return joindre([nomsDe(auteurs).join(', '), Number.isInteger(anneePublication) && String(anneePublication)]);
}

export function parleDeLApercu(livre: LivreApercu, { statut = '', precision = '' } = {}): string {
  const resume = net(livre.resume);
  return enPhrases([
    nomsDe([livre.titre, auteursDeLApercu(livre)]).join(', '),
    nomsDe([statut, precision]).join(', '),
    (livre.note ?? 0) > 0 ? `Noté ${nombreLisible(livre.note)} sur 5` : '',
    resume === '' ? RESUME_ABSENT : `Résumé : ${resume}`,
  ]);
}
