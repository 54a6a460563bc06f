import { reponseDuBanc } from '../bench';
import type { Schema } from './appearance';

export function schemaDuTelephone(): Schema | null {
  const schema = reponseDuBanc('appearance');
  if (schema !== undefined) return schema;
  return window.matchMedia('(prefers-color-scheme: dark)').matches ? 'dark' : 'light';
}

/** What the browser draws itself (scroll bars, date fields) follows the page's colour scheme. */
export function imposer(schema: Schema | 'unspecified'): void {
  document.documentElement.style.colorScheme = schema === 'unspecified' ? 'light dark' : schema;
}
