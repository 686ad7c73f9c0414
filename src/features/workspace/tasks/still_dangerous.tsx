import { useQuery } from '@tanstack/react-query';
import IcRoundWarning from '~icons/ic/round-warning';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { alertCenterProvider } from './clinical_alerts';

interface StillDangerousProps {
  patientId: string;
  /** Whom it is about, where that isn't plain. */
  name?: string | null;
}

/** Every alert that nobody has acknowledged of a patient who is about to leave: one danger mustn't hide another. */
export function StillDangerous({ patientId, name }: StillDangerousProps) {
  const pickLocalized = usePickLocalized();
  const { data = [] } = useQuery(alertCenterProvider);
  return data
    .filter(({ patient_id }) => patient_id === patientId)
    .map(({ id, why }) => (
      <InfoNote key={id} icon={<IcRoundWarning />} tone="red">
        {[name, why ?? pickLocalized('Alerte', 'Alert')].filter(Boolean).join('. ')}
      </InfoNote>
    ));
}
