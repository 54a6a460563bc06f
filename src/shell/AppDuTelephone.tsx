import { useNouvelleActivite } from '../phone/device/activity';
import { App } from './App';

export function AppDuTelephone() {
  return useNouvelleActivite() ? <App /> : null;
}
