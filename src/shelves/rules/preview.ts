export const RESUME_ABSENT = 'Pas encore de résumé pour ce livre.';
