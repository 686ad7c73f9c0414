import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundBiotech from '~icons/ic/round-biotech';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { LabResultRow } from '../../../contract/laboratory';
import { aboutSamePatient } from '../../core/account/active_patient';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { vocabulary } from '../../core/text/vocabulary';
import { InfoNote } from '../../core/ui/facts/info_note';
import { Card } from '../../core/ui/lists/card';
import { Expandable } from '../../core/ui/lists/expandable';
import { ListRow } from '../../core/ui/lists/list_row';
import { DangerNote } from '../measurements/readings/danger_note';
import styles from './lab_order_card.module.css';
import { isAbnormal, isAlarming, type LabOrder, testsOf } from './lab_orders';
import { resultFlags } from './result_flags';

const settled = {
  RESULTED: ['Résultats complets', 'All results'],
  PARTIALLY_RESULTED: ['Résultats partiels', 'Partial results'],
  CANCELLED: ['Annulée', 'Cancelled'],
} as const;
const orderStatuses = vocabulary(settled, ['En attente', 'Pending']);

interface LabOrderCardProps {
  order: LabOrder;
  /** Whose tests these are, when they aren't the reader's own. */
  patientName?: string;
  /** It is what the reader has most likely come for. */
  isLatest: boolean;
  /** It holds a critical value on which somebody has to act now. */
  isDanger: boolean;
}

/** One order, named for its tests where they don't stand below. What is outside its limits is seen without a tap. */
export function LabOrderCard({ order, patientName, isLatest, isDanger }: LabOrderCardProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const tests = testsOf(order);
  const isImaging = order.category === 'IMAGING';
  const kind = isImaging ? pickLocalized('Imagerie', 'Imaging') : pickLocalized('Laboratoire', 'Laboratory');
  const ordered = `${kind} · ${format.date(order.ordered_at)}`;
  return (
    <Card>
      <Expandable
        title={patientName ? `${patientName} — ${ordered}` : ordered}
        subtitle={orderStatuses.label(pickLocalized, order.status)}
        startsOpen={isLatest || tests.some(({ result }) => isAlarming(result))}
        holdsRows
      >
        {tests.map(({ id, name, result }) => (
          <ListRow
            key={id}
            leading={isAlarming(result) ? <IcRoundWarningAmber /> : <IcRoundBiotech />}
            tone={isAlarming(result) ? 'red' : 'blue'}
            title={name}
            subtitle={
              result ? <Result result={result} /> : pickLocalized('Pas encore validé', 'Not yet validated')
            }
          />
        ))}
      </Expandable>
      {!Object.hasOwn(settled, order.status) && (
        <InfoNote icon={<IcOutlineInfo />} tone="blue">
          {isImaging
            ? pickLocalized(
                "Pas encore fait ? Montrez la demande du médecin au centre d'imagerie.",
                "Not done yet? Show the doctor's request to the imaging centre.",
              )
            : pickLocalized(
                'Pas encore fait ? Montrez la demande du médecin au laboratoire.',
                "Not done yet? Show the doctor's request to the laboratory.",
              )}
        </InfoNote>
      )}
      {isDanger && <CriticalHelp patientId={order.patient_id} patientName={patientName} />}
    </Card>
  );
}

/** Somebody may read it alone in the evening. */
function CriticalHelp({ patientId, patientName }: { patientId: string | null; patientName?: string }) {
  const pickLocalized = usePickLocalized();
  const about = patientId && patientName ? { id: patientId, label: patientName } : null;
  return aboutSamePatient(
    about,
    <DangerNote
      text={pickLocalized(
        'Parlez maintenant à un médecin, même la nuit. Si personne ne répond, ou en cas de malaise, appuyez sur « Urgence ».',
        'Talk to a doctor now, even at night. If nobody answers, or at any sign of illness, press “Emergency”.',
      )}
    />,
  );
}

function Result({ result }: { result: LabResultRow }) {
  const pickLocalized = usePickLocalized();
  const { value_numeric, value_text, unit, flag, reference_low: low, reference_high: high } = result;
  const value = value_numeric == null ? value_text : `${value_numeric} ${unit ?? ''}`.trim();
  const notes = [
    (low != null || high != null) && `${pickLocalized('réf.', 'ref.')} ${low ?? '—'}–${high ?? '—'}`,
    result.correction_reason && pickLocalized('corrigé par le laboratoire', 'corrected by the laboratory'),
    result.is_critical === true &&
      pickLocalized(
        'valeur critique : votre médecin est prévenu',
        'critical value: your doctor has been informed',
      ),
  ];
  const remarks = [
    isAbnormal(result) && resultFlags.label(pickLocalized, flag),
    // "Échantillon hémolysé" changes what the number means.
    value_numeric != null && value_text,
  ];
  return (
    <>
      <strong className={isAlarming(result) ? styles.outside : styles.value}>{value ?? '—'}</strong>
      {notes
        .filter(Boolean)
        .map((note) => ` · ${note}`)
        .join('')}
      <span className={styles.remarks}>{remarks.filter(Boolean).join(' · ')}</span>
    </>
  );
}
