import { queryOptions, useQuery } from '@tanstack/react-query';
import IcRoundMedication from '~icons/ic/round-medication';
import type { IntakeRow } from '../../../../contract/pharmacy/my_medicines';
import { callAppRpc } from '../../../core/backend/backend';
import { AllergyToMedicine } from '../../../core/patient/allergy_to_medicine';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { vocabulary } from '../../../core/text/vocabulary';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import styles from './medication_intake_board.module.css';

/** More don't fit. */
const mostDoses = 28;

export const adherenceBoardProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['patient_adherence_board', patientId],
    queryFn: async () =>
      (await callAppRpc('patient_adherence_board', { p_patient: patientId, p_days: 7 })) ?? [],
    staleTime: 0,
  });

const outcomes = vocabulary(
  {
    TAKEN: ['Pris', 'Taken', 'teal'],
    TAKEN_LATE: ['En retard', 'Late', 'orange'],
    MISSED: ['Non pris', 'Missed', 'red'],
    SKIPPED: ['Non pris', 'Missed', 'red'],
  },
  ['En attente', 'Pending', 'grey'],
);

/** How a patient has taken her medicines over the last seven days, for those who care for her. */
export function MedicationIntakeBoard({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const board = useQuery(adherenceBoardProvider(patientId));
  return (
    <SectionCard
      icon={<IcRoundMedication />}
      tone="blue"
      title={pickLocalized('Prise des médicaments (7 jours)', 'Medication intake (7 days)')}
    >
      <AsyncContent
        of={board}
        failure={pickLocalized('Accès non autorisé ou indisponible.', 'Not authorised or unavailable.')}
      >
        {(rows) =>
          rows.length === 0 ? (
            <p>{pickLocalized('Aucun traitement suivi.', 'No treatment being followed.')}</p>
          ) : (
            <>
              {rows.map((row, index) => (
                <Treatment key={index} patientId={patientId} row={row} />
              ))}
              <Legend />
            </>
          )
        }
      </AsyncContent>
    </SectionCard>
  );
}

function Treatment({ patientId, row }: { patientId: string; row: IntakeRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const missed = row.missed ?? 0;
  return (
    <div className={styles.row}>
      <div className={styles.heading}>
        <strong>{[row.medication, row.strength].filter(Boolean).join(' ')}</strong>
        <span className={styles.counts} style={toneStyle(missed > 0 ? 'red' : 'teal')}>
          {pickLocalized(`${row.taken} pris · ${missed} non pris`, `${row.taken} taken · ${missed} missed`)}
        </span>
      </div>
      {row.dose && <p className={styles.dose}>{row.dose}</p>}
      <AllergyToMedicine patientId={patientId} medicine={row.medication} />
      <div className={styles.doses}>
        {row.doses?.slice(0, mostDoses).map(({ at, status }, index) => (
          <Square
            key={index}
            status={status}
            when={format.dateTime(at)}
            label={`${format.dateTime(at)} · ${outcomes.label(pickLocalized, status)}`}
          />
        ))}
      </div>
    </div>
  );
}

const Square = ({ status, label, when = label }: { status: string; label: string; when?: string }) => (
  <span
    className={styles.square}
    style={toneStyle(outcomes.tone(status))}
    data-missed={outcomes.tone(status) === 'red'}
    title={when}
    role="img"
    aria-label={label}
  />
);

function Legend() {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.legend} aria-hidden="true">
      {['TAKEN', 'TAKEN_LATE', 'MISSED', 'SCHEDULED'].map((status) => (
        <span key={status}>
          <Square status={status} label={outcomes.label(pickLocalized, status)} />
          {outcomes.label(pickLocalized, status)}
        </span>
      ))}
    </div>
  );
}
