import { Appearance } from 'react-native';

export type Schema = 'dark' | 'light';

export function schemaDuTelephone(): Schema | null {
  const schema = Appearance.getColorScheme();
  return schema === 'dark' || schema === 'light' ? schema : null;
}

/** "unspecified" gives the choice back to the phone. */
export function imposer(schema: Schema | 'unspecified'): void {
  Appearance.setColorScheme(schema);
}
