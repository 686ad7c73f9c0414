import { useQuery } from '@tanstack/react-query';
import IcRoundWarning from '~icons/ic/round-warning';
import { usePickLocalized } from '../../../core/text/language';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { alertCenterProvider } from './clinical_alerts';

/** Above a list of patients: until their alerts are known, one without a mark says nothing. */
export function MissingAlerts() {
  const pickLocalized = usePickLocalized();
  // The page around it has just asked.
  const alerts = useQuery({ ...alertCenterProvider, refetchOnMount: false });
  if (alerts.data) return null;
  return (
    <SectionCard icon={<IcRoundWarning />} title={pickLocalized('Alertes', 'Alerts')}>
      <AsyncContent of={alerts}>{() => null}</AsyncContent>
    </SectionCard>
  );
}
