import { useQuery } from '@tanstack/react-query';
import { Fragment } from 'react';
import { afterBirth } from '../../../../contract/measurements/limits';
import { currentPregnancy, pregnancyOverviewProvider } from '../../../core/patient/pregnancies';
import { serverNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { doseScheduleProvider } from '../nursing/dose_schedule';
import { StillDangerous } from '../tasks/still_dangerous';
import { StillToDo } from '../tasks/still_to_do';

/** What speaks against it that the children go home with their mother, in whose bed they lie. */
export function NewbornsLeaving({ motherId }: { motherId: string }) {
  const latest = currentPregnancy(useQuery(pregnancyOverviewProvider(motherId)).data ?? []);
  const bornAt = Date.parse(latest?.delivery?.delivered_at ?? '');
  if (!(serverNow().getTime() - bornAt < afterBirth * 86_400_000)) return null;
  return latest?.newborns?.map(({ patient_id: id, label }) => (
    <Fragment key={id}>
      <WhetherLeaving patientId={id} name={label} />
      <StillDangerous patientId={id} name={label} />
      <StillToDo patientId={id} name={label} />
    </Fragment>
  ));
}

function WhetherLeaving({ patientId, name }: { patientId: string; name: string | null }) {
  const pickLocalized = usePickLocalized();
  const { data: doses = [] } = useQuery(doseScheduleProvider(patientId));
  const who = name ?? pickLocalized('Le nouveau-né', 'The newborn');
  return (
    <p>
      {doses.some(({ status }) => status === 'SCHEDULED')
        ? pickLocalized(
            `${who} reste ici : des médicaments sont encore à donner. Si l'enfant part aussi, notez ensuite sa sortie.`,
            `${who} stays here: medicines are still to be given. If the child leaves too, discharge the child next.`,
          )
        : pickLocalized(
            `${who} sort aussi, sauf avec un lit à son nom ou des médicaments à recevoir : ses soins ici s'arrêtent.`,
            `${who} is discharged too, unless in a bed of its own or with medicines to come: care here ends.`,
          )}
    </p>
  );
}
