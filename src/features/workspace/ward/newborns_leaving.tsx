import { useQuery } from '@tanstack/react-query';
import { Fragment } from 'react';
import { afterBirth } from '../../../../contract/measurements/limits';
import { currentPregnancy, pregnancyOverviewProvider } from '../../../core/patient/pregnancies';
import { serverNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { StillDangerous } from '../tasks/still_dangerous';
import { StillToDo } from '../tasks/still_to_do';

/** What speaks against it that the children go home with their mother, in whose bed they lie. */
export function NewbornsLeaving({ motherId }: { motherId: string }) {
  const pickLocalized = usePickLocalized();
  const latest = currentPregnancy(useQuery(pregnancyOverviewProvider(motherId)).data ?? []);
  const bornAt = Date.parse(latest?.delivery?.delivered_at ?? '');
  if (!(serverNow().getTime() - bornAt < afterBirth * 86_400_000)) return null;
  return latest?.newborns?.map(({ patient_id: id, label }) => (
    <Fragment key={id}>
      <p>
        {pickLocalized(
          `${label ?? 'Le nouveau-né'} sort aussi, sauf avec un lit à son nom : ses soins ici s'arrêtent.`,
          `${label ?? 'The newborn'} is discharged too, unless in a bed of its own: care here ends.`,
        )}
      </p>
      <StillDangerous patientId={id} name={label} />
      <StillToDo patientId={id} name={label} />
    </Fragment>
  ));
}
