import { useQuery } from '@tanstack/react-query';
import IcRoundMedication from '~icons/ic/round-medication';
import { usePickLocalized } from '../../core/text/language';
import { keepUnits } from '../../core/text/numbers';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { doseGroups } from '../../features/pharmacy/medicines/dose_groups';
import { medicinesOverviewProvider } from '../../features/pharmacy/medicines/my_medicines';
import styles from './due_doses.module.css';
import type { PatientLines } from './patient_news';

/** What a patient takes now, and what she must not take. */
export function useDueDoses(patientId: string): PatientLines {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const { data: { plans = [], doses = [] } = {}, isLoading } = useQuery(medicinesOverviewProvider(patientId));
  const groups = doseGroups(doses, plans);
  const due = groups.find(({ name }) => name === 'now');
  const unsafe = groups.find(({ name }) => name === 'allergy');
  const earliest = due?.doses.at(-1);
  const shown = due ?? unsafe;
  if (!shown) return { isLoading, lines: [] };
  const namesOf = (taken: readonly { plan_id: string }[] = [], withStrength = true) =>
    plans
      .filter(({ id }) => taken.some(({ plan_id }) => plan_id === id))
      .map(({ medication_name: name, strength }) =>
        withStrength && strength ? `${name} ${keepUnits(strength)}` : name,
      )
      .join(', ');
  const unsafeNames = namesOf(unsafe?.doses, false);
  return {
    isLoading,
    lines: [
      {
        icon: <IcRoundMedication />,
        tone: unsafe ? 'red' : 'orange',
        title: text(shown.title),
        subtitle: (
          <>
            {earliest && `${format.time(earliest.scheduled_at)} • ${namesOf(due?.doses)}`}
            {unsafe && (
              <strong className={styles.allergy}>
                {pickLocalized(`Pas de ${unsafeNames} : allergie`, `No ${unsafeNames}: allergy`)}
              </strong>
            )}
          </>
        ),
        opens: '/medications',
      },
    ],
  };
}
