import { useQuery } from '@tanstack/react-query';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundCircle from '~icons/ic/round-circle';
import IcRoundRemove from '~icons/ic/round-remove';
import { push } from '../../../core/navigation/page_stack';
import type { SensorInventory } from '../../../core/platform/sensor_inventory';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { useWording, type Wording } from '../../../core/text/wording';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useMeasurementPages } from '../measurement_pages';
import {
  inventoryAndroidVersion,
  inventoryDeviceLabel,
  inventoryHasSensor,
  inventoryLacksSensor,
  phoneCapabilitiesProvider,
  sensorsOf,
} from '../phone_sensors/phone_capabilities';
import { PhoneMeasureNotice } from '../phone_sensors/phone_measure_notice';
import styles from './phone_capabilities_screen.module.css';

const levels = vocabulary({
  available: ['Disponible', 'Available', 'teal'],
  external: ['Appareil externe', 'External device', 'blue'],
  missing: ['Non disponible', 'Not available', 'grey'],
  notHere: ['Pas dans ce navigateur', 'Not in this browser', 'grey'],
  untold: ['Le navigateur ne le dit pas : essayez', "The browser doesn't tell: try it", 'grey'],
});

interface Feature {
  name: Wording;
  needs: Wording;
  /** How it is there when the phone has these sensors, or one of them. */
  level: 'available' | 'external';
  all?: readonly string[];
  any?: readonly string[];
  /** Where it is used. */
  page?: 'pulse' | 'breathing' | 'movement' | 'photos' | 'devices' | 'importing';
}

const features: readonly Feature[] = [
  {
    name: ['Pouls par la caméra (estimation)', 'Pulse by camera (estimate)'],
    needs: ['caméra arrière + flash', 'back camera + flash'],
    level: 'available',
    all: ['camera_back', 'flash'],
    page: 'pulse',
  },
  {
    name: ['Comptage respiratoire assisté', 'Assisted breath counting'],
    needs: ['écran tactile', 'touch screen'],
    level: 'available',
    page: 'breathing',
  },
  {
    name: ['Tests de marche, équilibre, tremblements', 'Walk, balance, tremor tests'],
    needs: ['accéléromètre', 'accelerometer'],
    level: 'available',
    all: ['accelerometer'],
    page: 'movement',
  },
  {
    name: ['Photos médicales (peau, œil, plaie)', 'Medical photos (skin, eye, wound)'],
    needs: ['caméra', 'camera'],
    level: 'available',
    any: ['camera_back', 'camera_front'],
    page: 'photos',
  },
  {
    name: [
      'Tension, saturation, glycémie, température, poids',
      'Blood pressure, saturation, glucose, temperature, weight',
    ],
    needs: ['appareil Bluetooth compatible', 'compatible Bluetooth device'],
    level: 'external',
    all: ['ble'],
    page: 'devices',
  },
  {
    name: ['Électrocardiogramme', 'Electrocardiogram'],
    needs: ['ECG portable externe', 'external portable ECG'],
    level: 'external',
    all: ['ble'],
  },
  {
    name: ['Import Health Connect', 'Health Connect import'],
    needs: [
      'Health Connect (Android 14+, ou application Health Connect)',
      'Health Connect (Android 14+, or the Health Connect app)',
    ],
    level: 'available',
    all: ['health_connect'],
    page: 'importing',
  },
];

/** A browser tells of these only where it can use them. */
const outOfReach = ['ble', 'health_connect'];

const levelOf = (inventory: SensorInventory, { level, all = [], any }: Feature) => {
  const has = (sensor: string) => inventoryHasSensor(inventory, sensor);
  const lacks = (sensor: string) => !inventory.browser || inventoryLacksSensor(inventory, sensor);
  const isTold = (sensor: string) => sensor in sensorsOf(inventory);
  if (inventory.browser && all.some((sensor) => outOfReach.includes(sensor) && !isTold(sensor))) {
    return 'notHere';
  }
  if (all.every(has) && (any?.some(has) ?? true)) return level;
  return all.some((sensor) => !has(sensor) && lacks(sensor)) || any?.every(lacks) ? 'missing' : 'untold';
};

const hardware: Readonly<Record<string, Wording>> = {
  camera_back: ['Caméra arrière', 'Back camera'],
  camera_front: ['Caméra avant', 'Front camera'],
  flash: 'Flash',
  microphone: 'Microphone',
  accelerometer: ['Accéléromètre', 'Accelerometer'],
  gyroscope: 'Gyroscope',
  magnetometer: ['Magnétomètre', 'Magnetometer'],
  proximity: ['Proximité', 'Proximity'],
  light: ['Luminosité', 'Light'],
  barometer: ['Baromètre', 'Barometer'],
  heart_rate_sensor: ['Capteur cardiaque intégré', 'Built-in heart-rate sensor'],
  step_counter: ['Podomètre', 'Step counter'],
  bluetooth: 'Bluetooth',
  ble: 'Bluetooth Low Energy',
  gps: 'GPS',
  nfc: 'NFC',
  wifi: 'Wi-Fi',
  health_connect: 'Health Connect',
};

/** What this phone has in it, and what it can therefore measure. Nothing is hidden elsewhere because of it. */
export function PhoneCapabilitiesScreen() {
  const pickLocalized = usePickLocalized();
  return (
    <SimplePage title={pickLocalized('Capacités du téléphone', 'Phone capabilities')}>
      <AsyncContent
        of={useQuery(phoneCapabilitiesProvider)}
        isEmpty={(inventory) => Object.keys(inventory).length === 0}
        empty={pickLocalized(
          'Ce navigateur ne dit rien du téléphone.',
          'This browser tells nothing about the phone.',
        )}
      >
        {(inventory) => <Capabilities inventory={inventory} />}
      </AsyncContent>
    </SimplePage>
  );
}

function Capabilities({ inventory }: { inventory: SensorInventory }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const pages = { ...useMeasurementPages(), photos: '/photos' as const };
  const detailOf = (sensor: string): string | undefined => {
    const { camera_back_megapixels: megapixels = null } = sensorsOf(inventory);
    if (sensor === 'camera_back' && megapixels !== null) return `${megapixels} Mpx`;
    return sensor === 'heart_rate_sensor' && inventoryHasSensor(inventory, sensor)
      ? pickLocalized('présent, non utilisé (non validé)', 'present, not used (not validated)')
      : undefined;
  };
  const android = inventoryAndroidVersion(inventory);
  const told = Object.entries(hardware).filter(
    ([sensor]) => !inventory.browser || sensor in sensorsOf(inventory),
  );
  return (
    <>
      {(android || !inventory.browser) && (
        <strong>{[inventoryDeviceLabel(inventory), `Android ${android}`].filter(Boolean).join(' · ')}</strong>
      )}
      {inventory.browser === true && (
        <p>
          {pickLocalized(
            'Ce que le navigateur dit de ce téléphone. Il ne connaît pas tous ses capteurs.',
            "What the browser tells about this phone. It doesn't know all of its sensors.",
          )}
        </p>
      )}
      <PhoneMeasureNotice
        notice={[
          "La présence d'un capteur ne signifie pas qu'une mesure médicale est validée.",
          'Having a sensor does not mean a medical measurement is validated.',
        ]}
      />
      <SectionTitle title={pickLocalized('Fonctionnalités', 'Features')} />
      <div className={styles.legend}>
        {(['available', 'external', 'missing'] as const).map((level) => (
          <StatusChip
            key={level}
            icon={<IcRoundCircle />}
            label={levels.label(pickLocalized, level)}
            tone={levels.tone(level)}
          />
        ))}
      </div>
      <Card>
        {features.map((feature) => {
          const level = levelOf(inventory, feature);
          const page = level === 'missing' || level === 'notHere' ? undefined : feature.page;
          return (
            <ListRow
              key={feature.needs[0] + text(feature.name)}
              leading={<IcRoundCircle />}
              tone={levels.tone(level)}
              title={text(feature.name)}
              subtitle={
                <>
                  {text(feature.needs)}
                  <br />
                  <StatusChip label={levels.label(pickLocalized, level)} tone={levels.tone(level)} />
                </>
              }
              trailing={page && <IcRoundChevronRight aria-hidden="true" />}
              onPress={page && (() => void push(pages[page]))}
            />
          );
        })}
      </Card>
      <SectionTitle title={pickLocalized('Matériel détecté', 'Detected hardware')} />
      <Card>
        {told.map(([sensor, name]) => {
          const isThere = inventoryHasSensor(inventory, sensor);
          return (
            <ListRow
              key={sensor}
              leading={isThere ? <IcRoundCheck /> : <IcRoundRemove />}
              tone={isThere ? 'teal' : 'grey'}
              title={text(name)}
              subtitle={detailOf(sensor)}
              trailing={levels.label(pickLocalized, isThere ? 'available' : 'missing')}
            />
          );
        })}
      </Card>
    </>
  );
}
