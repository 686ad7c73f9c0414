import { useQuery } from '@tanstack/react-query';
import IcRoundAdd from '~icons/ic/round-add';
import { useActivePatientId } from '../../../core/account/active_patient';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { KeptRoom } from '../../../core/ui/pages/kept_room';
import { TrendLine } from '../charts/trend_line';
import { trendSeriesOf } from '../charts/trend_series';
import { MarkedValue } from './marked_value';
import { measurementTypeColor, measurementTypeLabel } from './measurement_types';
import { keptMeasurementsProvider, measurementValueText } from './measurements';
import { judgedRow, useValueMarks, type ValueMark } from './value_mark';
import { type VitalSign, vitalSignsOf } from './vital_signs';
import styles from './vital_signs_list.module.css';

const drawnReadings = 14;

/** The newest reading of each type, with its course over the last ones. */
export function VitalSignsList({ room }: { room: { name: string; usualHeight: number } }) {
  const patientId = useActivePatientId();
  const read = useQuery(keptMeasurementsProvider(patientId));
  const markOf = useValueMarks(patientId);
  const signs = read.data && vitalSignsOf(read.data.rows);
  return (
    <KeptRoom of={read} {...room}>
      {signs?.length === 0 && <NoMeasurement />}
      {signs?.map((sign) => (
        <VitalSignRow key={sign.type} {...sign} mark={markOf(judgedRow(sign.readings[0]))} />
      ))}
    </KeptRoom>
  );
}

function VitalSignRow({ type, readings, mark }: VitalSign & { mark: ValueMark | null }) {
  const pickLocalized = usePickLocalized();
  return (
    <button
      type="button"
      className={styles.row}
      style={toneStyle(measurementTypeColor(type))}
      onClick={() => push(`/measurements/history/${encodeURIComponent(type)}`)}
    >
      <span className={styles.reading}>
        <span className={styles.label}>{measurementTypeLabel(pickLocalized, type)}</span>
        <MarkedValue value={measurementValueText(pickLocalized, readings[0])} mark={mark} />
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
