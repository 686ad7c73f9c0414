import { type ReactNode, useState } from 'react';
import IcRoundAccessibilityNew from '~icons/ic/round-accessibility-new';
import IcRoundDirectionsWalk from '~icons/ic/round-directions-walk';
import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import IcRoundRefresh from '~icons/ic/round-refresh';
import IcRoundVibration from '~icons/ic/round-vibration';
import type { SensorSession } from '../../../../contract/measurements/sensor_sessions';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { allowMotion } from '../../../core/platform/motion';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { EarlierResults } from './earlier_results';
import { MeasuredButtons } from './measured_buttons';
import { MotionRecorder } from './motion_recorder';
import { type FinishedMotion, finishMotionTest, type MotionTest, motionTests } from './motion_test';
import { useSensorDeviceInfo } from './phone_capabilities';
import styles from './phone_measure.module.css';
import { KeptMeasurePage, type Measuring } from './phone_measure_page';
import { ProvenanceBadge } from './provenance_badge';
import { SignalQualityView } from './signal_quality_view';
import { useMeasured } from './use_measured';

const saved: Wording = ['Résultat enregistré (estimation).', 'Result saved (estimate).'];
const noSensor: Wording = [
  'Accéléromètre indisponible sur ce téléphone.',
  'Accelerometer unavailable on this phone.',
];
const notAllowed: Wording = [
  "Ce téléphone n'autorise pas l'application à utiliser l'accéléromètre. Autorisez-le dans les réglages, puis recommencez.",
  'This phone does not let the app use the accelerometer. Allow it in the settings, then start again.',
];

const tests: readonly { value: MotionTest; name: Wording; icon: ReactNode; instruction: Wording }[] = [
  {
    value: 'walk',
    name: ['Marche', 'Walk'],
    icon: <IcRoundDirectionsWalk />,
    instruction: [
      'Tenez le téléphone contre vous (poche de poitrine ou main contre le ventre) et marchez normalement pendant 60 secondes sur un sol plat, sans courir.',
      'Hold the phone against you (chest pocket or hand on the belly) and walk normally for 60 seconds on flat ground, without running.',
    ],
  },
  {
    value: 'balance',
    name: ['Équilibre', 'Balance'],
    icon: <IcRoundAccessibilityNew />,
    instruction: [
      "Debout, pieds joints, tenez le téléphone contre la poitrine et restez immobile 30 secondes. Placez-vous près d'un mur ou d'une personne pour éviter une chute.",
      'Standing, feet together, hold the phone against your chest and stay still for 30 seconds. Stand near a wall or a person to avoid falling.',
    ],
  },
  {
    value: 'tremor',
    name: ['Tremblements', 'Tremor'],
    icon: <IcRoundVibration />,
    instruction: [
      'Assis, tenez le téléphone dans la main, bras tendu devant vous, pendant 15 secondes.',
      'Seated, hold the phone in your hand, arm stretched in front of you, for 15 seconds.',
    ],
  },
];

/** Estimates with the phone's own sensor how somebody walks, stands and trembles. */
export const MotionTestScreen = () => (
  <KeptMeasurePage
    title={['Smart Motion — mouvement', 'Smart Motion — movement']}
    notice={[
      "Estimations par l'accéléromètre du téléphone, utiles pour suivre l'évolution et en parler à votre médecin ou kinésithérapeute. Ce ne sont pas des examens neurologiques. La détection de chute n'est pas activée.",
      'Estimates from the phone accelerometer, useful to follow changes and discuss with your doctor or physiotherapist. They are not neurological examinations. Fall detection is not enabled.',
    ]}
    name="motion_test"
  >
    {(measuring) => <MotionTests {...measuring} />}
  </KeptMeasurePage>
);

function MotionTests(measuring: Measuring) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const deviceInfo = useSensorDeviceInfo();
  const isRepresented = useRepresentedPatient() != null;
  const measured = useMeasured<FinishedMotion>(measuring, ({ isComplete }) => isComplete);
  const { result, wrong, isMeasuring } = measured;
  const [test, setTest] = useState<MotionTest>(result?.test ?? 'walk');
  const chosen = tests.find(({ value }) => value === test);

  async function startMotionTest() {
    if (await allowMotion()) measured.start();
    else measured.fail(notAllowed);
  }

  return (
    <>
      {isRepresented && (
        <p>{pickLocalized('Tests prévus pour les adultes.', 'Tests designed for adults.')}</p>
      )}
      <SegmentedChoice
        label={pickLocalized('Test', 'Test')}
        options={tests.map(({ value, name }) => ({ value, label: text(name) }))}
        value={test}
        onChange={(next) => {
          setTest(next);
          measured.forget();
        }}
        disabled={isMeasuring || measured.isBusy}
      />
      {chosen && (
        <div className={styles.instruction}>
          <span aria-hidden="true">{chosen.icon}</span>
          <p>{text(chosen.instruction)}</p>
        </div>
      )}
      {wrong && <ErrorBanner message={text(wrong)} />}
      {isMeasuring && (
        <MotionRecorder
          seconds={motionTests[test].seconds}
          onEnd={(samples) => measured.end(finishMotionTest(measuring.patientId, test, samples, deviceInfo))}
          onMissing={() => measured.fail(noSensor)}
          onInterrupted={measured.interrupt}
          onCancel={measured.cancel}
        />
      )}
      {result && !isMeasuring && <MotionResult result={result} />}
      {!isMeasuring && (
        <MeasuredButtons
          of={measured}
          start={{
            label: result ? pickLocalized('Recommencer', 'Start again') : pickLocalized('Commencer', 'Start'),
            icon: result ? <IcRoundRefresh /> : <IcRoundPlayArrow />,
            onPress: () => void startMotionTest(),
          }}
          saveLabel={pickLocalized('Enregistrer le résultat', 'Save the result')}
          saved={saved}
        />
      )}
      {!isMeasuring && (
        <EarlierResults
          patientId={measuring.patientId}
          kind={motionTests[test].kind}
          describe={(metrics) =>
            motionLines(pickLocalized, test, metrics)
              .map(([label, value]) => `${label}\u00a0: ${value}`)
              .join(' · ')
          }
        />
      )}
    </>
  );
}

/** 112 is an estimate too: "112.0". */
const decimalText = (value: number): string => (Number.isInteger(value) ? value.toFixed(1) : String(value));

/** What a test has found, line by line: the name, and the value of a metric with its unit. */
function motionLines(
  pickLocalized: PickLocalized,
  test: MotionTest,
  metrics: SensorSession['metrics'],
): [label: string, value: string][] {
  const { steps, cadence_per_min, regularity_cv, sway_rms_ms2, dominant_hz, rms_ms2 } = metrics;
  const withUnit = (value: number | undefined, unit: string) =>
    value === undefined ? '—' : `${decimalText(value)}\u00a0${unit}`;
  if (test === 'tremor') {
    return [
      [pickLocalized('Fréquence dominante', 'Dominant frequency'), withUnit(dominant_hz, 'Hz')],
      ['Amplitude', withUnit(rms_ms2, 'm/s²')],
    ];
  }
  if (test === 'balance') return [[pickLocalized('Oscillation', 'Sway'), withUnit(sway_rms_ms2, 'm/s²')]];
  const regularity = Math.round(Math.max(0, 1 - (regularity_cv ?? 0)) * 100);
  return [
    [pickLocalized('Pas détectés', 'Steps detected'), String(steps)],
    ['Cadence', withUnit(cadence_per_min, pickLocalized('pas/min', 'steps/min'))],
    ...(regularity_cv === undefined
      ? []
      : [[pickLocalized('Régularité', 'Regularity'), `${regularity} %`] as [string, string]]),
  ];
}

function MotionResult({ result }: { result: FinishedMotion }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { test, session } = result;
  const lines = motionLines(pickLocalized, test, session.metrics);
  if (test === 'walk') {
    lines.push(['Distance', pickLocalized('non estimée (sans GPS)', 'not estimated (no GPS)')]);
  }
  return (
    <div className={styles.result}>
      <ProvenanceBadge category="C_ESTIMATE" />
      <dl className={styles.facts}>
        {lines.map(([label, value]) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      <SignalQualityView quality={result.quality} />
      <p className={styles.small}>{format.moment(result.session.ended_at)}</p>
      {!result.isComplete && (
        <ErrorBanner
          message={pickLocalized(
            'Trop peu de données du capteur : résultat non disponible.',
            'Too little sensor data: no result.',
          )}
        />
      )}
    </div>
  );
}
