import { queryOptions, useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import IcRoundAlarmOff from '~icons/ic/round-alarm-off';
import IcRoundNotificationImportant from '~icons/ic/round-notification-important';
import IcRoundRule from '~icons/ic/round-rule';
import IcRoundWarning from '~icons/ic/round-warning';
import type {
  MeasurementStatistic,
  ObservationsAnswer,
} from '../../../../contract/measurements/smart_health';
import { useActivePatientId } from '../../../core/account/active_patient';
import { callAppRpc } from '../../../core/backend/backend';
import { breakable } from '../../../core/text/breakable';
import { usePickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { OwnDoctorButton } from '../../care_team/own_doctor';
import { useStandingAlerts } from '../monitoring/open_danger';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import { measurementTypeColor } from '../readings/measurement_types';
import { ReadingsNote } from '../readings/readings_note';
import { reportParameterLabel } from './report_parameters';
import styles from './smart_health.module.css';

const periods = ['7', '30', '90'] as const;

const observationsProvider = (patientId: string, days: number) =>
  queryOptions({
    queryKey: ['measurement_observations', patientId, days],
    queryFn: () => callAppRpc('measurement_observations', { p_patient: patientId, p_days: days }),
  });

/** What the backend has noticed in the readings of the last days: it counts and compares, and diagnoses nothing. */
export function SmartAiAnalysisScreen() {
  const patientId = useActivePatientId();
  return (
    <SimplePage title="Smart AI Analysis" extra={<ActingForBanner />}>
      {patientId ? <Analysis key={patientId} patientId={patientId} /> : <OwnRecord />}
    </SimplePage>
  );
}

function Analysis({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const [days, setDays] = useState<(typeof periods)[number]>('30');
  const observations = useQuery(observationsProvider(patientId, Number(days)));
  return (
    <>
      <SegmentedChoice
        label={pickLocalized('Période', 'Period')}
        options={periods.map((value) => ({ value, label: `${value} j` }))}
        value={days}
        onChange={setDays}
      />
      <AsyncContent of={observations}>
        {(answer) => <Observations {...answer} patientId={patientId} />}
      </AsyncContent>
      <OwnDoctorButton />
      <ReadingsNote />
    </>
  );
}

function Observations({ patientId, ...answer }: ObservationsAnswer & { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const alerts = useStandingAlerts(patientId);
  const { urgent_alerts, medical_alerts, missing, data_quality, statistics, note } = answer;
  const { low_quality_estimates, inconsistent_pairs } = data_quality ?? {};
  const counts: [ReactNode, Tone, string, number][] = [
    [
      <IcRoundWarning key="urgent" />,
      'red',
      pickLocalized(
        'Situations potentiellement urgentes (alertes critiques)',
        'Potentially urgent situations (critical alerts)',
      ),
      urgent_alerts ?? 0,
    ],
    [
      <IcRoundNotificationImportant key="medical" />,
      'orange',
      pickLocalized('Alertes médicales (seuils validés)', 'Medical alerts (validated thresholds)'),
      medical_alerts,
    ],
    [
      <IcRoundAlarmOff key="missing" />,
      'blue',
      pickLocalized('Mesures manquantes (plan de surveillance)', 'Missing readings (monitoring plan)'),
      missing,
    ],
    [
      <IcRoundRule key="quality" />,
      'grey',
      pickLocalized(
        'Anomalies de données (estimations de faible qualité, mesures incohérentes)',
        'Data issues (low-quality estimates, inconsistent readings)',
      ),
      (low_quality_estimates ?? 0) + (inconsistent_pairs ?? 0),
    ],
  ];
  return (
    <>
      {counts.map(([icon, tone, title, count]) => (
        <ListRow key={title} leading={icon} tone={tone} title={title} trailing={<strong>{count}</strong>} />
      ))}
      {(urgent_alerts ?? 0) > 0 && (
        <ErrorBanner
          message={pickLocalized(
            'Une alerte critique est une indication de prise en charge urgente : contactez votre médecin ou les urgences.',
            'A critical alert indicates urgent care is needed: contact your doctor or emergency services.',
          )}
        />
      )}
      <SectionTitle title={pickLocalized('Observations statistiques', 'Statistical observations')} />
      {statistics?.length ? (
        statistics.map((each) => (
          <Statistic key={each.type} {...each} hasAlert={alerts?.some(({ type }) => type === each.type)} />
        ))
      ) : (
        <p>
          {pickLocalized(
            'Aucune mesure disponible sur la période.',
            'No measurement available in the period.',
          )}
        </p>
      )}
      {note && <p>{note}</p>}
    </>
  );
}

interface StatisticProps extends MeasurementStatistic {
  /** Then its last value is more than unusual; undefined until somebody knows. */
  hasAlert: boolean | undefined;
}

function Statistic({ type, unit, hasAlert, ...of }: StatisticProps) {
  const pickLocalized = usePickLocalized();
  const facts = [
    `${of.count} ${pickLocalized('mesures', 'readings')}`,
    `${pickLocalized('moyenne', 'mean')} ${of.mean} ${unit ?? ''}`,
    `min ${of.min}`,
    `max ${of.max}`,
    `${pickLocalized('première', 'first')} ${of.first} → ${pickLocalized('dernière', 'last')} ${of.last}`,
  ];
  return (
    <ListRow
      leading={measurementTypeIcon(type)}
      tone={measurementTypeColor(type)}
      title={breakable(type)}
      subtitle={
        <>
          <strong className={styles.word}>{reportParameterLabel(pickLocalized, type)}</strong>
          {facts.join(' · ')}
          {hasAlert && (
            <strong className={styles.alert}>
              {pickLocalized('Alerte : contactez un professionnel.', 'Alert: contact a professional.')}
            </strong>
          )}
          {of.unusual_last_value && hasAlert === false && (
            <>
              <br />
              {pickLocalized(
                'Dernière valeur inhabituelle par rapport à votre historique : à vérifier (observation statistique, pas une alerte).',
                'Last value unusual compared with your history: to be checked (statistical observation, not an alert).',
              )}
            </>
          )}
        </>
      }
    />
  );
}
