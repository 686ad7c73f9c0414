import { useQuery } from '@tanstack/react-query';
import IcOutlineMedication from '~icons/ic/outline-medication';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { AdherenceRow, MeasurementSummaryRow } from '../../../contract/measurements/readings';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import {
  adherenceSummaryProvider,
  measurementSummaryProvider,
} from '../measurements/monitoring/follow_up_summary';
import { measurementTypeIcon } from '../measurements/readings/measurement_type_icons';
import { measurementTypeLabel } from '../measurements/readings/measurement_types';
import { useOpenReadings } from './open_readings';

/** How a patient has been doing of late. Each part is read by itself, and says so when it couldn't be. */
export function LastThirtyDays({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <section>
      <SectionTitle title={pickLocalized('30 derniers jours', 'Last 30 days')} />
      <Card>
        <Readings patientId={patientId} type="BLOOD_PRESSURE" />
        <Readings patientId={patientId} type="HEART_RATE" />
        <Treatments patientId={patientId} />
      </Card>
    </section>
  );
}

const noData = (pickLocalized: PickLocalized): string =>
  pickLocalized('Aucune donnée sur la période.', 'No data for this period.');

function readingsText(pickLocalized: PickLocalized, summary: MeasurementSummaryRow): string {
  const { count, min, avg, max, unit, open_alerts: alerts } = summary;
  if (count === 0) return noData(pickLocalized);
  const facts = pickLocalized(
    `${count} mesures · min ${min} · moy. ${avg} · max ${max} ${unit} · alertes ouvertes : ${alerts}`,
    `${count} readings · min ${min} · avg ${avg} · max ${max} ${unit} · open alerts: ${alerts}`,
  );
  // Lines break between two facts only.
  return facts.replaceAll(' ', '\u00a0').replaceAll('·\u00a0', '· ');
}

function Readings({ patientId, type }: { patientId: string; type: string }) {
  const pickLocalized = usePickLocalized();
  const summary = useQuery(measurementSummaryProvider(patientId, type));
  const openReadings = useOpenReadings(patientId);
  const name = measurementTypeLabel(pickLocalized, type);
  return (
    <AsyncContent name={name} of={summary}>
      {(row) => (
        <ListRow
          leading={measurementTypeIcon(type)}
          title={name}
          subtitle={readingsText(pickLocalized, row)}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => openReadings(type)}
        />
      )}
    </AsyncContent>
  );
}

const adherenceText = (
  pickLocalized: PickLocalized,
  { adherence_rate: rate, missed }: AdherenceRow,
): string =>
  rate == null
    ? noData(pickLocalized)
    : pickLocalized(`Observance ${rate} % · ${missed} oubli(s)`, `Adherence ${rate}% · ${missed} missed`);

function Treatments({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const adherence = useQuery(adherenceSummaryProvider(patientId));
  return (
    <AsyncContent name={pickLocalized('Observance', 'Adherence')} of={adherence}>
      {(plans) =>
        plans.map((plan, index) => (
          <ListRow
            key={index}
            leading={<IcOutlineMedication />}
            title={plan.medication}
            subtitle={adherenceText(pickLocalized, plan)}
          />
        ))
      }
    </AsyncContent>
  );
}
