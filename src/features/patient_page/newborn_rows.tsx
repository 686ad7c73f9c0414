import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundChildCare from '~icons/ic/round-child-care';
import { authorisedPatientsProvider, isNewbornOf } from '../../core/account/authorised_patients';
import { patientLocation } from '../../core/account/patient_location';
import { usePatientName } from '../../core/account/use_patient_name';
import { push } from '../../core/navigation/page_stack';
import { ListRow } from '../../core/ui/lists/list_row';
import { AlertWhy } from '../workspace/tasks/alert_why';
import { alertCenterProvider, alertTone } from '../workspace/tasks/clinical_alerts';

/** Who looks after a mother on a ward goes on to the child beside her. */
export function NewbornRows({ patientId: motherId }: { patientId: string }) {
  const mother = usePatientName(motherId, '');
  const { data: patients = [] } = useQuery(authorisedPatientsProvider);
  const { data: alerts = [] } = useQuery(alertCenterProvider);
  return patients
    .filter(({ label }) => isNewbornOf(label, mother))
    .map(({ patientId, label }) => {
      const alert = alerts.find((each) => each.patient_id === patientId);
      return (
        <ListRow
          key={patientId}
          leading={<IcRoundChildCare />}
          tone={alert && alertTone(alert)}
          title={label}
          subtitle={alert && <AlertWhy alert={alert} />}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => void push(patientLocation(patientId, label))}
        />
      );
    });
}
