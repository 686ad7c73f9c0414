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
  const plansOf = (taken: readonly { plan_id: string }[] = []) =>
    plans.filter(({ id }) => taken.some(({ plan_id }) => plan_id === id));
  const [first, ...others] = plansOf(due?.doses);
  // Two of them may hold the same: which, and what speaks against it, stands on their page.
  const what =
    others.length > 0
      ? pickLocalized(`${others.length + 1} médicaments`, `${others.length + 1} medicines`)
      : [first?.medication_name, first?.strength && keepUnits(first.strength)].filter(Boolean).join(' ');
  const unsafeNames = plansOf(unsafe?.doses)
    .map(({ medication_name }) => medication_name)
    .join(', ');
  return {
    isLoading,
    lines: [
      {
        icon: <IcRoundMedication />,
        tone: unsafe ? 'red' : 'orange',
        title: text(shown.title),
        subtitle: (
          <>
            {earliest && `${format.time(earliest.scheduled_at)} • ${what}`}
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
