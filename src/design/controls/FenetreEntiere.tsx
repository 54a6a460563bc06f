import { createContext, useContext, useEffect, useState } from 'react';
import { Modal, type ModalProps } from 'react-native';
import { AvisDEchec } from '../pages/AvisDEchec';
import { AuDessusDUneBarre } from '../pages/above-a-bar';
import { useLecteurOccupe } from './reader-busy';

/** Counts the windows that are open above the one around. */
const Couvrir = createContext<(compter: (ouvertes: number) => number) => void>(() => {});

/** A window over the whole screen, the phone's own bars included. What it holds comes and goes by itself. */
export function FenetreEntiere({ children, visible = true, ...fenetre }: ModalProps) {
  const [auDessus, setAuDessus] = useState(0);
  const couvrir = useContext(Couvrir);
  useLecteurOccupe(visible);
  useEffect(() => {
    if (!visible) return;
    couvrir((ouvertes) => ouvertes + 1);
    return () => couvrir((ouvertes) => ouvertes - 1);
  }, [couvrir, visible]);
  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="none"
      visible={visible}
      // A browser's screen reader would wander from the window on top into the one beneath.
      aria-hidden={auDessus > 0}
      {...fenetre}
    >
      <Couvrir value={setAuDessus}>
        <AuDessusDUneBarre value={false}>{children}</AuDessusDUneBarre>
      </Couvrir>
      <AvisDEchec />
    </Modal>
  );
}
