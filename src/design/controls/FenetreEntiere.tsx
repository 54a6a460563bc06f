import { Modal, type ModalProps } from 'react-native';
import { AvisDEchec } from '../pages/AvisDEchec';
import { AuDessusDUneBarre } from '../pages/above-a-bar';

/** A window over the whole screen, the phone's own bars included. What it holds comes and goes by itself. */
export function FenetreEntiere({ children, ...fenetre }: ModalProps) {
  return (
    <Modal transparent statusBarTranslucent navigationBarTranslucent animationType="none" {...fenetre}>
      <AuDessusDUneBarre value={false}>{children}</AuDessusDUneBarre>
      <AvisDEchec />
    </Modal>
  );
}
