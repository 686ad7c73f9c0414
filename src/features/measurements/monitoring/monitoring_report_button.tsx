import { useMutation } from '@tanstack/react-query';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import type { ButtonProps } from '../../../core/ui/buttons/button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { writeReportOfMonth } from './monitoring_report';

interface MonitoringReportButtonProps extends Pick<ButtonProps, 'label' | 'icon'> {
  patientId: string;
}

/** Puts a report of the last 30 days into a patient's record. Whoever has left the page hears no more of it. */
export function MonitoringReportButton({ patientId, ...button }: MonitoringReportButtonProps) {
  const pickLocalized = usePickLocalized();
  const generateMonitoringReport = useMutation({ mutationFn: () => writeReportOfMonth(patientId) });
  return (
    <OutlinedButton
      {...button}
      busy={generateMonitoringReport.isPending}
      onPress={() =>
        generateMonitoringReport.mutate(undefined, {
          onSuccess: () =>
            showMessageSnack(
              pickLocalized(
                'Rapport de surveillance (30 jours) enregistré dans le dossier.',
                'Monitoring report (30 days) saved in the record.',
              ),
            ),
          onError: showErrorSnack,
        })
      }
    />
  );
}
