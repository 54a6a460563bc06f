import { reponseDuBanc } from '../bench';
import type { Schema } from './appearance';

export function schemaDuTelephone(): Schema | null {
  return reponseDuBanc('appearance') ?? null;
}

export function imposer(): void {}
