import { useState } from 'react';
import IcRoundTimer from '~icons/ic/round-timer';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { type FinishedCount, fewestBreaths, finishBreathCount } from './breath_count';
import { BreathCounter } from './breath_counter';
import { MeasuredButtons } from './measured_buttons';
import { useSensorDeviceInfo } from './phone_capabilities';
import styles from './phone_measure.module.css';
import { KeptMeasurePage, type Measuring } from './phone_measure_page';
import { ProvenanceBadge } from './provenance_badge';
import { useMeasured } from './use_measured';

const saved: Wording = ['Enregistrée dans le dossier.', 'Saved in the record.'];

/** Somebody watches the chest and taps at each breath in; the phone keeps the time. */
export const BreathCountScreen = () => (
  <KeptMeasurePage
    title={['Smart Respiratory — respiration', 'Smart Respiratory — breathing']}
    notice={[
      "Comptage des respirations : observez la poitrine (ou le ventre d'un bébé) au repos et touchez le bouton à CHAQUE inspiration. Ce n'est pas un diagnostic.",
      "Breath counting: watch the chest (or a baby's belly) at rest and tap the button at EACH breath in. This is not a diagnosis.",
    ]}
    name="breath_count"
  >
    {(measuring) => <BreathCount {...measuring} />}
  </KeptMeasurePage>
);

function BreathCount(measuring: Measuring) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const deviceInfo = useSensorDeviceInfo();
  const measured = useMeasured<FinishedCount>(measuring, ({ breaths }) => breaths >= fewestBreaths);
  const [seconds, setSeconds] = useState<'30' | '60'>('60');
  const { result: count, wrong } = measured;

  if (measured.isMeasuring) {
    return (
      <BreathCounter
        seconds={Number(seconds)}
        onEnd={(taps) =>
          measured.end(finishBreathCount(measuring.patientId, Number(seconds), taps, deviceInfo))
        }
        onInterrupted={measured.interrupt}
      />
    );
  }
  return (
    <>
      {wrong && <ErrorBanner message={text(wrong)} />}
      <SegmentedChoice
        label={pickLocalized('Durée', 'Duration')}
        options={[
          { value: '30', label: pickLocalized('30 secondes', '30 seconds') },
          { value: '60', label: pickLocalized('60 secondes (recommandé)', '60 seconds (recommended)') },
        ]}
        value={seconds}
        onChange={setSeconds}
      />
      {count && <BreathResult count={count} />}
      <MeasuredButtons
        of={measured}
        start={{
          label: pickLocalized('Démarrer le chronomètre', 'Start the timer'),
          icon: <IcRoundTimer />,
          onPress: measured.start,
        }}
        isStartFirst
        saveLabel={pickLocalized('Enregistrer', 'Save')}
        saved={saved}
      />
    </>
  );
}

function BreathResult({ count }: { count: FinishedCount }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { ratePerMin, regularityCv, breaths, seconds, reading } = count;
  const regularity = regularityCv == null ? null : Math.round(Math.max(0, 1 - regularityCv) * 100);
  return (
    <div className={styles.result}>
      <p className={styles.large}>
        {Math.round(ratePerMin)} {pickLocalized('respirations/min', 'breaths/min')}
      </p>
      <ProvenanceBadge category="E_MANUAL" />
      <p>
        {breaths} {pickLocalized('inspirations en', 'breaths in')} {seconds} s
        {regularity != null &&
          ` · ${pickLocalized('régularité observée', 'observed regularity')} ${regularity} %`}
      </p>
      <p>{format.moment(reading.measured_at)}</p>
      {breaths < fewestBreaths && (
        <ErrorBanner
          message={pickLocalized(
            "Trop peu d'inspirations notées : recommencez.",
            'Too few breaths recorded: start again.',
          )}
        />
      )}
    </div>
  );
}
