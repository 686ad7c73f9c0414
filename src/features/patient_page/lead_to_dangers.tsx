import { useQuery } from '@tanstack/react-query';
import IcRoundArrowDownward from '~icons/ic/round-arrow-downward';
import IcRoundWarning from '~icons/ic/round-warning';
import { ListRow } from '../../core/ui/lists/list_row';
import { AlertWhy } from '../workspace/tasks/alert_why';
import { alertCenterProvider, isGrave } from '../workspace/tasks/clinical_alerts';

interface LeadToDangersProps {
  patientId: string;
  /** The id of what tells more of them. */
  to: string;
}

/** What nobody may overlook stands above everything that can be done for a patient, in one row. */
export function LeadToDangers({ patientId, to }: LeadToDangersProps) {
  const { data: alerts = [] } = useQuery(alertCenterProvider);
  const grave = alerts.find((alert) => alert.patient_id === patientId && isGrave(alert));
  return (
    grave && (
      <ListRow
        leading={<IcRoundWarning />}
        tone="red"
        title={<AlertWhy alert={grave} />}
        trailing={<IcRoundArrowDownward aria-hidden="true" />}
        onPress={() => document.getElementById(to)?.scrollIntoView()}
      />
    )
  );
}
