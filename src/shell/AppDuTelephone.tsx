import { useLayoutEffect } from 'react';
import { oublierLeClavier } from '../design/controls/keyboard';
import { useNouvelleActivite } from '../phone/device/activity';
import { App } from './App';

export function AppDuTelephone() {
  useLayoutEffect(oublierLeClavier, []);
  return useNouvelleActivite() ? <App /> : null;
}
