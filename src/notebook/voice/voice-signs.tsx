import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useMouvementReduit } from '../../design/controls/motion';
import { MON_CARNET } from '../../design/layout/notebook';
import { COULEURS } from '../../design/tokens/colours';
import { ROLES } from '../../design/tokens/roles';

const NIVEAUX = MON_CARNET.ondeDeLaVoix;

interface Signe {
  hauteur: number;
  trait: number;
  ecart: number;
  couleur?: string;
  /** The share that was heard; without it every bar has the colour. */
  remplie?: number | null;
}

/** The six bars that stand for a voice. */
export function SigneDeLaVoix({
  hauteur,
  trait,
  ecart,
  couleur = ROLES.marque,
  remplie = null,
  phase = 0,
}: Signe & { phase?: number }) {
  return (
    <View aria-hidden style={[styles.signe, { height: hauteur, gap: ecart }]}>
      {NIVEAUX.map((niveau, place) => (
        <View
          key={niveau}
          style={{
            width: trait,
            height: Math.round(hauteur * NIVEAUX[(place + phase) % NIVEAUX.length]!),
            borderRadius: trait / 2,
            backgroundColor: remplie === null || place / NIVEAUX.length <= remplie ? couleur : COULEURS.sable,
          }}
        />
      ))}
    </View>
  );
}

export function OndeQuiBouge({ bouge, ...signe }: Signe & { bouge: boolean }) {
  return bouge ? <EnMouvement {...signe} /> : <SigneDeLaVoix {...signe} />;
}

function EnMouvement(signe: Signe) {
  const reduit = useMouvementReduit();
  const [phase, setPhase] = useState(0);
  useEffect(() => {
    if (reduit) return;
    const avancer = () => setPhase((avant) => (avant + 1) % NIVEAUX.length);
    const pas = setInterval(avancer, MON_CARNET.voix.periodeOnde / NIVEAUX.length);
    return () => clearInterval(pas);
  }, [reduit]);
  return <SigneDeLaVoix {...signe} phase={reduit ? 0 : phase} />;
}

const styles = StyleSheet.create({
  signe: { flexDirection: 'row', alignItems: 'center' },
});
