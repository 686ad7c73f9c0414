import { useQuery } from '@tanstack/react-query';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundMonitorHeart from '~icons/ic/round-monitor-heart';
import { useActivePatientId } from '../../../core/account/active_patient';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { KeptRoom } from '../../../core/ui/pages/kept_room';
import { TrendLine } from '../charts/trend_line';
import { trendSeriesOf } from '../charts/trend_series';
import { measurementTypeLabel, measurementTypeTone } from './measurement_types';
import { measurementsProvider, measurementValueText } from './measurements';
import { type VitalSign, vitalSignsOf } from './vital_signs';
import styles from './vital_signs_panel.module.css';

const drawnReadings = 14;

/** The newest reading of each type, with its course over the last ones. */
export function VitalSignsPanel() {
  const pickLocalized = usePickLocalized();
  const read = useQuery(measurementsProvider(useActivePatientId()));
  const signs = read.data && vitalSignsOf(read.data);
  return (
    <section className={styles.card}>
      <header className={styles.header}>
        <IcRoundMonitorHeart aria-hidden="true" />
        <h2 className={styles.title}>{pickLocalized('Mes signes vitaux', 'My vital signs')}</h2>
        <TextButton label={pickLocalized('Tout voir', 'All')} onPress={() => push('/measurements')} />
      </header>
      <KeptRoom of={read} name="vital_signs" usualHeight={276}>
        {signs?.length === 0 && <NoMeasurement />}
        {signs?.map((sign) => (
          <VitalSignRow key={sign.type} {...sign} />
        ))}
      </KeptRoom>
    </section>
  );
}

function VitalSignRow({ type, readings }: VitalSign) {
  const pickLocalized = usePickLocalized();
  return (
    <button
      type="button"
      className={styles.row}
      style={toneStyle(measurementTypeTone(type))}
      onClick={() => push(`/measurements/history/${encodeURIComponent(type)}`)}
    >
      <span className={styles.reading}>
        <span className={styles.label}>{measurementTypeLabel(pickLocalized, type)}</span>
        <span className={styles.value}>{measurementValueText(pickLocalized, readings[0])}</span>
      </span>
      <span className={styles.course}>
        {readings.length > 1 ? (
          <TrendLine series={trendSeriesOf(type, readings.slice(0, drawnReadings).reverse())} />
        ) : (
          pickLocalized(
            'Il faut au moins deux mesures pour tracer une courbe.',
            'At least two measurements are needed to draw a curve.',
          )
        )}
      </span>
    </button>
  );
}

function NoMeasurement() {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.none}>
      <p>
        {pickLocalized(
          "Aucune mesure pour l'instant. Ajoutez votre tension, pouls, température ou poids pour voir vos courbes.",
          'No measurement yet. Add your blood pressure, pulse, temperature or weight to see your curves.',
        )}
      </p>
      <TonalButton
        icon={<IcRoundAdd />}
        label={pickLocalized('Ajouter une mesure', 'Add a measurement')}
        onPress={() => push('/measurements/add')}
      />
    </div>
  );
}
