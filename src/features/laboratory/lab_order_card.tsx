import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { LabResultRow } from '../../../contract/laboratory';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { vocabulary } from '../../core/text/vocabulary';
import { Card } from '../../core/ui/lists/card';
import { Expandable } from '../../core/ui/lists/expandable';
import { ListRow } from '../../core/ui/lists/list_row';
import { isAbnormal, type LabOrder, testsOf } from './lab_orders';

const orderStatuses = vocabulary(
  {
    RESULTED: ['Résultats complets', 'All results'],
    PARTIALLY_RESULTED: ['Résultats partiels', 'Partial results'],
    CANCELLED: ['Annulée', 'Cancelled'],
  },
  ['En attente', 'Pending'],
);

interface LabOrderCardProps {
  order: LabOrder;
  /** Whose tests these are, when they aren't the reader's own. */
  patientName?: string;
}

/** One order with its tests. A critical value is seen without a tap. */
export function LabOrderCard({ order, patientName }: LabOrderCardProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const tests = testsOf(order);
  const kind =
    order.category === 'IMAGING'
      ? pickLocalized('Imagerie', 'Imaging')
      : pickLocalized('Laboratoire', 'Laboratory');
  return (
    <Card>
      <Expandable
        title={`${kind} · ${format.date(order.ordered_at)}`}
        subtitle={[patientName, orderStatuses.label(pickLocalized, order.status)].filter(Boolean).join(' · ')}
        startsOpen={tests.some(({ result }) => result?.is_critical === true)}
        holdsRows
      >
        {tests.map(({ id, name, result }) => (
          <ListRow
            key={id}
            leading={isAbnormal(result) ? <IcRoundWarningAmber /> : <IcRoundBiotech />}
            tone={isAbnormal(result) ? 'red' : 'blue'}
            title={name}
            subtitle={resultText(pickLocalized, result)}
          />
        ))}
      </Expandable>
    </Card>
  );
}

function resultText(pickLocalized: PickLocalized, result: LabResultRow | null): string {
  if (!result) return pickLocalized('Pas encore validé', 'Not yet validated');
  const { value_numeric: value, value_text, unit, reference_low: low, reference_high: high } = result;
  const hasReference = low !== null || high !== null;
  return [
    [value ?? value_text ?? '—', unit].filter(Boolean).join(' '),
    hasReference && `${pickLocalized('réf.', 'ref.')} ${low ?? '—'}–${high ?? '—'}`,
    result.correction_reason && pickLocalized('corrigé par le laboratoire', 'corrected by the laboratory'),
    result.is_critical === true &&
      pickLocalized(
        'valeur critique : votre médecin est prévenu',
        'critical value: your doctor has been informed',
      ),
  ]
    .filter(Boolean)
    .join(' · ');
}
