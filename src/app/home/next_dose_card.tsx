import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundMedication from '~icons/ic/round-medication';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { keepUnits } from '../../core/text/numbers';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { ListRow } from '../../core/ui/lists/list_row';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { doseGroups } from '../../features/pharmacy/medicines/dose_groups';
import { medicinesOverviewProvider } from '../../features/pharmacy/medicines/my_medicines';
import styles from './next_dose_card.module.css';

/** What a patient takes now, or next today; nothing once all is recorded. */
export function NextDoseCard({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const read = useQuery(medicinesOverviewProvider(patientId));
  const { plans = [], doses = [] } = read.data ?? {};
  const groups = doseGroups(doses, plans);
  const group = groups.find(({ name }) => name === 'now' || name === 'later');
  const unsafe = groups.find(({ name }) => name === 'allergy');
  const isDue = group?.name === 'now';
  // Of what is due the latest stands first, of what comes later the next.
  const first = isDue ? group.doses.at(-1) : group?.doses[0];
  const next = group?.doses.filter((dose) => isDue || dose.scheduled_at === first?.scheduled_at);
  const namesOf = (shown: readonly { plan_id: string }[] = [], withStrength = true) =>
    plans
      .filter(({ id }) => shown.some(({ plan_id }) => plan_id === id))
      .map(({ medication_name: name, strength }) =>
        withStrength && strength ? `${name} ${keepUnits(strength)}` : name,
      )
      .join(', ');
  const unsafeNames = namesOf(unsafe?.doses, false);
  const when = isDue ? text(group.title) : pickLocalized('Prochaine prise', 'Next dose');
  return (
    <KeptRoom of={read} name="next_dose">
      {(first || unsafe) && (
        <ListRow
          leading={<IcRoundMedication />}
          tone={unsafe ? 'red' : isDue ? 'orange' : 'blue'}
          title={first ? when : text(unsafe?.title ?? '')}
          subtitle={
            <>
              {first && `${format.time(first.scheduled_at)} • ${namesOf(next)}`}
              {unsafe && (
                <strong className={styles.allergy}>
                  {pickLocalized(`Pas de ${unsafeNames} : allergie`, `No ${unsafeNames}: allergy`)}
                </strong>
              )}
            </>
          }
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => push('/medications')}
        />
      )}
    </KeptRoom>
  );
}
