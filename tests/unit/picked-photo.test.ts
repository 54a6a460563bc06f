import { expect, test } from 'vitest';
import { COMING, FOLDER } from '../../plugins/picked-photo';
import { PHOTO_CHOISIE } from '../android/phone/pictures';

test('the made-up phone leaves a picked photo where Android does', () => {
  expect(PHOTO_CHOISIE).toEqual({ dossier: FOLDER, enChemin: COMING });
});
