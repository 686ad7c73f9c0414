import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { MeasurementAlertRow } from '../../../contract/measurements/readings';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { HowAlertsEnd } from '../measurements/monitoring/how_alerts_end';
import { MeasurementAlertsCard } from '../measurements/monitoring/measurement_alerts_card';
import { takenReading } from '../measurements/readings/measurement_types';
import { acknowledgeAlert } from '../workspace/tasks/acknowledge_alert';
import { ClinicalAlertCard } from '../workspace/tasks/clinical_alert_card';
import { alertCenterProvider, isGrave } from '../workspace/tasks/clinical_alerts';
import { useOpenReadings } from './open_readings';
import { SpecimensToRedo } from './specimens_to_redo';

/** Whatever is open about a patient: critical results, missed treatments and rules, and her readings. The grave come first. */
export function PatientAlerts({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const alerts = useQuery(alertCenterProvider);
  const hers = alerts.data?.filter(({ patient_id }) => patient_id === patientId) ?? [];
  const others = hers.filter(({ kind }) => kind !== 'MEASUREMENT');

  /** Until somebody has acknowledged it: two readings of one round have alerts of the same moment. */
  const acknowledge = (row: MeasurementAlertRow) => {
    const raised = hers.filter(
      (alert) => alert.kind === 'MEASUREMENT' && Date.parse(alert.raised_at) === Date.parse(row.raised_at),
    );
    const value = takenReading(row).replaceAll('.', ',');
    const alert = raised.length > 1 ? raised.find(({ why }) => why?.includes(value)) : raised[0];
    return (
      alert && (
        <WhatAbout value={alert.why ?? value}>
          <TextButton
            label={pickLocalized('Prendre en compte', 'Acknowledge')}
            onPress={() => acknowledgeAlert(alert, holders)}
          />
        </WhatAbout>
      )
    );
  };
  const cards = (areGrave: boolean) =>
    others
      .filter((alert) => isGrave(alert) === areGrave)
      .map((alert) => <ClinicalAlertCard key={alert.id} alert={alert} onHerPage />);
  return (
    <>
      <AsyncContent of={alerts}>{() => cards(true)}</AsyncContent>
      <SpecimensToRedo patientId={patientId} />
      <MeasurementAlertsCard
        patientId={patientId}
        // "Normal" would be wrong beside a critical result or a missed treatment.
        onlyOpen={!alerts.data || others.length > 0}
        onOpen={useOpenReadings(patientId)}
        actionOf={acknowledge}
        below={(rows) =>
          // Whoever has acknowledged one wonders why it is still there.
          alerts.data && !rows.every(acknowledge) && <HowAlertsEnd isHere />
        }
      />
      {cards(false)}
    </>
  );
}
