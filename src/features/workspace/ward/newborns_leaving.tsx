import { useQuery } from '@tanstack/react-query';
import { Fragment } from 'react';
import IcRoundWarning from '~icons/ic/round-warning';
import { afterBirth } from '../../../../contract/measurements/limits';
import { currentPregnancy, pregnancyOverviewProvider } from '../../../core/patient/pregnancies';
import { serverNow } from '../../../core/state/server_clock';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { alertCenterProvider } from '../tasks/clinical_alerts';
import { StillToDo } from '../tasks/still_to_do';

/** What speaks against it that the children go home with their mother, in whose bed they lie. */
export function NewbornsLeaving({ motherId }: { motherId: string }) {
  const latest = currentPregnancy(useQuery(pregnancyOverviewProvider(motherId)).data ?? []);
  const { data: alerts = [] } = useQuery(alertCenterProvider);
  const bornAt = Date.parse(latest?.delivery?.delivered_at ?? '');
  if (!(serverNow().getTime() - bornAt < afterBirth * 86_400_000)) return null;
  return latest?.newborns?.map(({ patient_id: id, label }) => {
    const alert = alerts.find((each) => each.patient_id === id);
    return (
      <Fragment key={id}>
        {alert && (
          <InfoNote icon={<IcRoundWarning />} tone="red">
            {[label, alert.why].filter(Boolean).join('. ')}
          </InfoNote>
        )}
        <StillToDo patientId={id} name={label} />
      </Fragment>
    );
  });
}
