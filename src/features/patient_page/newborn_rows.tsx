import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundChildCare from '~icons/ic/round-child-care';
import { authorisedPatientsProvider, isNewbornOf } from '../../core/account/authorised_patients';
import { patientLocation } from '../../core/account/patient_location';
import { usePatientName } from '../../core/account/use_patient_name';
import { push } from '../../core/navigation/page_stack';
import { ListRow } from '../../core/ui/lists/list_row';
import { AlertWhy } from '../workspace/tasks/alert_why';
import { alertCenterProvider, alertTone, isGrave } from '../workspace/tasks/clinical_alerts';

interface NewbornRowsProps {
  /** The mother's. */
  patientId: string;
  /** Only those for whom something grave is open. */
  areInDanger?: boolean;
}

/** Who looks after a mother on a ward goes on to the child beside her. */
export function NewbornRows({ patientId: motherId, areInDanger = false }: NewbornRowsProps) {
  const mother = usePatientName(motherId, '');
  const { data: patients = [] } = useQuery(authorisedPatientsProvider);
  const { data: alerts = [] } = useQuery(alertCenterProvider);
  return patients
    .filter(({ label }) => isNewbornOf(label, mother))
    .map((child) => {
      const ofChild = alerts.filter((each) => each.patient_id === child.patientId);
      return { ...child, alert: ofChild.find(isGrave) ?? ofChild[0] };
    })
    .filter(({ alert }) => !areInDanger || (alert && isGrave(alert)))
    .map(({ patientId, label, alert }) => (
      <ListRow
        key={patientId}
        leading={<IcRoundChildCare />}
        tone={alert && alertTone(alert)}
        title={label}
        subtitle={alert && <AlertWhy alert={alert} />}
        trailing={<IcRoundChevronRight aria-hidden="true" />}
        onPress={() => void push(patientLocation(patientId, label))}
      />
    ));
}
