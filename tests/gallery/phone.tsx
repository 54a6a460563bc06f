import { useRef, useState } from 'react';
import { Modal, Text, View } from 'react-native';
import { useRetourAndroid } from '../../src/design/controls/motion';
import * as files from '../../src/phone/data/files';
import * as retour from '../../src/phone/device/back-button';
import * as dates from '../../src/phone/device/date-picker';
import * as links from '../../src/phone/device/links';
import * as camera from '../../src/phone/pictures/camera';
import * as image from '../../src/phone/pictures/image';
import { PhotoAffichee, tailleDe } from '../../src/phone/pictures/picture';
import * as choix from '../../src/phone/pictures/picture-picker';
import * as capture from '../../src/phone/sharing/capture';
import * as share from '../../src/phone/sharing/share';
import * as sound from '../../src/phone/voice/sound';

const MODULES = { camera, capture, choix, dates, files, image, links, retour, share, sound, tailleDe };

declare global {
  var telephone: typeof MODULES & {
    appareil(): camera.Appareil | null;
    capturerLaCarte(cote: number): Promise<string>;
    ouvrirUnePage(): void;
    /** The second one stands above the first. */
    ouvrirUneModale(): void;
  };
}

function UnePage({ onRetour }: { onRetour: () => void }) {
  useRetourAndroid(onRetour);
  return <Text>Une page</Text>;
}

/** What the phone layer draws, and the rest of it handed to the tests. */
export function PageDuTelephone() {
  const [codes, setCodes] = useState<string[]>([]);
  const [photo, setPhoto] = useState('');
  const [page, setPage] = useState(false);
  const [modales, setModales] = useState(0);
  const appareil = useRef<camera.Appareil>(null);
  const carte = useRef<View>(null);
  globalThis.telephone = {
    ...MODULES,
    appareil: () => appareil.current,
    capturerLaCarte: (cote) => capture.capturer(carte, { largeur: cote, hauteur: cote }),
    ouvrirUnePage: () => setPage(true),
    ouvrirUneModale: () => setModales((ouvertes) => ouvertes + 1),
  };
  return (
    <View>
      <Text accessibilityRole="header">Téléphone</Text>
      <camera.VueDeLaCamera
        ref={appareil}
        style={{ height: 200 }}
        onCode={(code) => setCodes((lus) => (lus.includes(code) ? lus : [...lus, code]))}
      />
      <Text>Codes lus : {codes.join(', ')}</Text>
      <View ref={carte} collapsable={false} style={{ width: 100, height: 100, backgroundColor: '#F7F1E6' }}>
        <PhotoAffichee
          adresse={`${files.CACHE}absente.jpg`}
          style={{ width: 50, height: 50 }}
          onEchec={() => setPhoto('perdue')}
        />
      </View>
      <Text>Photo : {photo}</Text>
      {page ? <UnePage onRetour={() => setPage(false)} /> : null}
      <Modal visible={modales > 0} onRequestClose={() => setModales(0)}>
        <Text>Une modale</Text>
        {modales > 1 ? (
          <Modal onRequestClose={() => setModales(1)}>
            <Text>Une autre au-dessus</Text>
          </Modal>
        ) : null}
      </Modal>
    </View>
  );
}
