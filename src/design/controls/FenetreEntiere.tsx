import { Modal, type ModalProps } from 'react-native';

/** A window over the whole screen, the phone's own bars included. What it holds comes and goes by itself. */
export function FenetreEntiere(props: ModalProps) {
  return <Modal transparent statusBarTranslucent navigationBarTranslucent animationType="none" {...props} />;
}
