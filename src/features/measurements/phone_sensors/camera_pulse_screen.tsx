import { useQuery } from '@tanstack/react-query';
import IcRoundFavorite from '~icons/ic/round-favorite';
import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { leastQuality } from '../../../../contract/measurements/sensor_sessions';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { isCameraRefused, NoLightError } from '../../../core/platform/camera';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import {
  type FinishedPulse,
  finishCameraPulse,
  hasPulse,
  pulseAlgorithm,
  pulseSeconds,
} from './camera_pulse';
import pulseStyles from './camera_pulse.module.css';
import { MeasuredButtons } from './measured_buttons';
import { inventoryLacksSensor, phoneCapabilitiesProvider, useSensorDeviceInfo } from './phone_capabilities';
import styles from './phone_measure.module.css';
import { KeptMeasurePage, type Measuring } from './phone_measure_page';
import { ProvenanceBadge } from './provenance_badge';
import { PulseCapture } from './pulse_capture';
import { SignalCurveView } from './signal_curve_view';
import { SignalQualityView } from './signal_quality_view';
import { useMeasured } from './use_measured';

const saved: Wording = ['Enregistrée dans votre dossier (estimation).', 'Saved in your record (estimate).'];
const waits: Wording = [
  'Enregistrée sur le téléphone : elle sera envoyée dès le retour du réseau.',
  'Saved on the phone: it will be sent when the network is back.',
];

/** What is in the way of a measurement before it has begun. */
const notForChildren: Wording = [
  "Méthode non prévue pour les enfants et les nouveau-nés : utilisez un oxymètre adapté à l'âge ou consultez un professionnel.",
  'Method not intended for children and newborns: use an age-appropriate pulse oximeter or see a professional.',
];
const noLight: Wording = [
  "Ce téléphone n'a pas de flash ou de caméra arrière : la mesure par caméra n'est pas possible. Connectez un oxymètre ou un tensiomètre Bluetooth, ou saisissez votre pouls.",
  'This phone has no flash or back camera: camera measurement is not possible. Connect a Bluetooth pulse oximeter or monitor, or enter your pulse.',
];

function wordsFor(failure: unknown): Wording {
  if (isCameraRefused(failure)) {
    return [
      "Accès à la caméra refusé. Vous pouvez l'autoriser dans les réglages du téléphone, ou saisir votre pouls à la main.",
      'Camera access refused. You can allow it in the phone settings, or enter your pulse manually.',
    ];
  }
  const hasNone =
    failure instanceof NoLightError ||
    (failure instanceof DOMException && ['NotFoundError', 'OverconstrainedError'].includes(failure.name));
  return hasNone
    ? [
        'Mesure impossible sur ce téléphone (caméra arrière ou flash indisponible).',
        'Measurement not possible on this phone (back camera or flash unavailable).',
      ]
    : ["La caméra n'a pas pu être utilisée sur ce téléphone.", 'The camera could not be used on this phone.'];
}

/** Estimates the pulse from the light that comes through a fingertip. */
export const CameraPulseScreen = () => (
  <KeptMeasurePage
    title={['Smart Heart — pouls', 'Smart Heart — pulse']}
    notice={[
      "Estimation de la fréquence du pouls par la caméra (photopléthysmographie). Ce n'est pas un électrocardiogramme et ne remplace pas un appareil médical. En cas de malaise, appelez les urgences.",
      'Pulse rate estimated with the camera (photoplethysmography). This is not an electrocardiogram and does not replace a medical device. If you feel unwell, call emergency services.',
    ]}
    name="camera_pulse"
  >
    {(measuring) => <CameraPulse {...measuring} />}
  </KeptMeasurePage>
);

function CameraPulse(measuring: Measuring) {
  const text = useWording();
  const isRepresented = useRepresentedPatient() != null;
  const { data: inventory = {} } = useQuery(phoneCapabilitiesProvider);
  const lacksLight = ['flash', 'camera_back'].some((sensor) => inventoryLacksSensor(inventory, sensor));
  if (isRepresented) return <p>{text(notForChildren)}</p>;
  if (lacksLight) return <p>{text(noLight)}</p>;
  return <OwnPulse {...measuring} />;
}

function OwnPulse(measuring: Measuring) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const deviceInfo = useSensorDeviceInfo();
  const measured = useMeasured<FinishedPulse>(measuring, hasPulse);
  const { result: pulse, wrong } = measured;

  if (measured.isMeasuring) {
    return (
      <PulseCapture
        onEnd={(frames) => measured.end(finishCameraPulse(measuring.patientId, frames, deviceInfo))}
        onFailure={(failure) => measured.fail(wordsFor(failure))}
        onInterrupted={measured.interrupt}
        onCancel={measured.cancel}
      />
    );
  }
  return (
    <>
      {pulse ? <PulseResult pulse={pulse} /> : <PulseSteps />}
      {wrong && <ErrorBanner message={text(wrong)} />}
      <MeasuredButtons
        of={measured}
        start={{
          label: pulse
            ? pickLocalized('Recommencer', 'Measure again')
            : pickLocalized('Commencer la mesure', 'Start measuring'),
          icon: pulse ? <IcRoundRefresh /> : <IcRoundPlayArrow />,
          onPress: measured.start,
        }}
        saveLabel={pickLocalized('Enregistrer dans mon dossier', 'Save to my record')}
        saved={saved}
        waits={waits}
      />
    </>
  );
}

const steps: Wording[] = [
  ['1. Asseyez-vous et restez immobile.', '1. Sit down and stay still.'],
  [
    "2. Posez le bout de l'index sur l'objectif ARRIÈRE et le flash, sans appuyer fort.",
    '2. Place your index fingertip on the BACK lens and the flash, without pressing hard.',
  ],
  ['3. Ne bougez pas pendant 30 secondes.', '3. Do not move for 30 seconds.'],
];

function PulseSteps() {
  const text = useWording();
  return (
    <div className={pulseStyles.start} style={toneStyle('red')}>
      <IcRoundFavorite className={pulseStyles.heart} aria-hidden="true" />
      <div className={pulseStyles.steps}>
        {steps.map((step) => (
          <p key={step[0]}>{text(step)}</p>
        ))}
      </div>
    </div>
  );
}

function PulseResult({ pulse }: { pulse: FinishedPulse }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { bpm, quality, signal, frames, session } = pulse;
  return (
    <div className={styles.result}>
      <p className={styles.large}>{hasPulse(pulse) ? `${Math.round(bpm ?? 0)} bpm` : '—'}</p>
      <ProvenanceBadge category="C_ESTIMATE" />
      <SignalQualityView quality={quality} />
      {bpm == null && quality >= leastQuality && (
        <ErrorBanner
          message={pickLocalized(
            "Aucun pouls entre 40 et 180 battements par minute n'a été trouvé : recommencez, ou comptez-le au poignet. En cas de malaise, appelez les urgences.",
            'No pulse between 40 and 180 beats a minute was found: measure again, or count it at the wrist. If you feel unwell, call emergency services.',
          )}
        />
      )}
      <p className={styles.small}>
        {pickLocalized('Courbe de photopléthysmographie (allure)', 'Photoplethysmography curve (shape)')}
      </p>
      <SignalCurveView signal={signal} />
      <p className={styles.small}>
        {pickLocalized('Durée', 'Duration')} {pulseSeconds} s · {frames} {pickLocalized('images', 'frames')} ·{' '}
        {pulseAlgorithm}
      </p>
      <p className={styles.small}>{format.moment(session.ended_at)}</p>
    </div>
  );
}
