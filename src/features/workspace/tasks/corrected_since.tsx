import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../../core/text/language';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { alertCenterProvider } from './clinical_alerts';

/** How often an open dialog asks whether the value still holds, in milliseconds. */
const askedEvery = 15_000;

/** Says in an open dialog that a critical result no longer holds, and what stands in its place. */
export function CorrectedSince({ alertId, patientId }: { alertId: string; patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const { data: alerts } = useQuery({ ...alertCenterProvider, refetchInterval: askedEvery });
  if (!alerts || alerts.some(({ id }) => id === alertId)) return null;
  const present = alerts
    .filter(({ kind, patient_id }) => kind === 'CRITICAL_RESULT' && patient_id === patientId)
    .map(({ why }) => why);
  return (
    <ErrorBanner
      message={[
        pickLocalized(
          "Ce résultat a changé depuis, ou quelqu'un l'a déjà pris en compte.",
          'This result has changed since, or somebody has already acknowledged it.',
        ),
        ...present,
      ].join(' ')}
    />
  );
}
