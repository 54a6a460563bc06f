import { expect, test } from 'vitest';
import { courrierParSmtp, essayerLeCourrier } from '../src/process/mail';
import { lireLesReglages, type Smtp } from '../src/process/settings';
import { natureDe } from '../src/requests';
import { uneBoiteAuxLettres } from './mailbox';
import { LEA } from './phone';

function reglagesPour(adresse: string): Smtp {
  const lecture = lireLesReglages({ RELAIS_SMTP: adresse, RELAIS_EXPEDITEUR: 'codes@pagelin.example' }, '.');
  if (!lecture.ok || !lecture.reglages.smtp) throw new Error('These settings should do.');
  return lecture.reglages.smtp;
}

test.each([
  ['demands STARTTLS', {}],
  ['knows no encryption', { allowInsecureAuth: true, disabledCommands: ['STARTTLS'] }],
])('a mail server on this machine that %s takes the codes', async (_, options) => {
  const boite = await uneBoiteAuxLettres(options);
  const smtp = reglagesPour(boite.adresse);
  await essayerLeCourrier(smtp);
  await courrierParSmtp(smtp)(LEA, '123456');
  expect(boite.courriers).toEqual([expect.stringContaining('123456')]);
});

test('a mail server that is away or refuses the password is told apart', async () => {
  const { adresse } = await uneBoiteAuxLettres();
  const souci = (ou: string) => essayerLeCourrier(reglagesPour(ou)).then(() => 'none', natureDe);
  expect(await souci('smtp://127.0.0.1:1')).toContain('ECONNREFUSED');
  expect(await souci(adresse.replace('secret', 'autre'))).toContain('EAUTH');
});
