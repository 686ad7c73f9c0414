import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Suspense } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundBluetooth from '~icons/ic/round-bluetooth';
import IcRoundSensors from '~icons/ic/round-sensors';
import { useActivePatientId, useRepresentedPatient } from '../../../core/account/active_patient';
import { lateView } from '../../../core/navigation/late_view';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { useMeasurementPages } from '../measurement_pages';
import { MyMonitoringPlans } from '../monitoring/monitoring_plans';
import { OwnAlertsCard } from '../monitoring/own_alerts_card';
import { planParameterTypes } from '../monitoring/plan_items';
import { measurementTypeIcon } from '../readings/measurement_type_icons';
import { measurementTypeColor, measurementTypeLabel } from '../readings/measurement_types';
import { keptMeasurementsProvider, type MeasurementRow } from '../readings/measurements';
import { ReadingsNote } from '../readings/readings_note';
import { judgedRow, useFreshMarks, useValueMarks } from '../readings/value_mark';
import { groupReadings } from '../readings/vital_signs';
import { rereadMeasurements } from '../reread_measurements';
import { BmiCard } from './bmi_card';
import styles from './my_readings.module.css';
import { TrendCard } from './trend_card';

/** In the order of the page. Whatever else was measured has its own places. */
const myReadingsTypes: string[] = [...planParameterTypes, 'INTRAOCULAR_PRESSURE'];

/** Mostly there is nothing to tell: her readings don't wait for it. */
const ReadingsOnPhone = lateView(async () => (await import('./readings_on_phone')).ReadingsOnPhone);

/** What a patient has measured, what her professionals ask for, and the way to add more. */
export function MyReadingsScreen() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const pages = useMeasurementPages();
  const patientId = useActivePatientId();
  const isForOther = useRepresentedPatient() != null;
  const measurements = useQuery(keptMeasurementsProvider(patientId));
  useFreshMarks(patientId);
  return (
    <SimplePage
      title={pickLocalized('Mes mesures', 'My readings')}
      extra={<ActingForBanner />}
      icons={
        <>
          <IconButton
            label="Smart Health"
            icon={<IcRoundSensors />}
            onPress={() => void push(pages.smartHealth)}
          />
          {!isForOther && <AiHelpButton task="MEASUREMENT_TRENDS" compact />}
          {!isForOther && (
            <IconButton
              label={pickLocalized('Mes appareils de mesure', 'My measuring devices')}
              icon={<IcRoundBluetooth />}
              onPress={() => void push('/measurements/devices')}
            />
          )}
        </>
      }
      onRefresh={async () => {
        if (patientId) await rereadMeasurements(holders, patientId);
      }}
    >
      {patientId && (
        <>
          <OwnAlertsCard patientId={patientId} onlyOpen />
          <Suspense>
            <ReadingsOnPhone patientId={patientId} />
          </Suspense>
        </>
      )}
      <AsyncContent of={measurements}>
        {({ rows, savedAt }) => (
          <>
            <OfflineCopyBanner
              savedAt={savedAt}
              busy={measurements.isFetching}
              onRetry={measurements.refetch}
            />
            <Readings rows={rows} patientId={patientId} />
          </>
        )}
      </AsyncContent>
      <ReadingsNote />
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Ajouter une mesure', 'Add a reading')}
          icon={<IcRoundAdd />}
          onPress={() => void push(pages.add())}
        />
      </BottomBar>
    </SimplePage>
  );
}

interface ReadingsProps {
  rows: readonly MeasurementRow[];
  patientId: string | null;
}

function Readings({ rows, patientId }: ReadingsProps) {
  const markOf = useValueMarks(patientId);
  const pickLocalized = usePickLocalized();
  const pages = useMeasurementPages();
  const groups = groupReadings(rows);
  const known = myReadingsTypes.flatMap((type) => groups.get(type) ?? []);
  const missing = myReadingsTypes.filter((type) => !groups.has(type));
  return (
    <>
      <MyMonitoringPlans />
      {known.length === 0 && (
        <EmptyNote
          hint={pickLocalized(
            'La dernière valeur et son évolution apparaissent ici.',
            'The latest value and how it changes appear here.',
          )}
        >
          {pickLocalized('Aucune mesure.', 'No readings.')}
        </EmptyNote>
      )}
      <CardColumns>
        {known.map((sign) => (
          <TrendCard key={sign.type} {...sign} mark={markOf(judgedRow(sign.readings[0]))} />
        ))}
      </CardColumns>
      <BmiCard />
      {missing.length > 0 && (
        <>
          <p className={styles.first}>
            {pickLocalized('Ajouter une première mesure', 'Add a first measurement')}
          </p>
          <div className={styles.chips}>
            {missing.map((type) => (
              <button
                key={type}
                type="button"
                className={styles.chip}
                style={toneStyle(measurementTypeColor(type))}
                onClick={() => void push(pages.add(type))}
              >
                {measurementTypeIcon(type)}
                {measurementTypeLabel(pickLocalized, type)}
              </button>
            ))}
          </div>
        </>
      )}
    </>
  );
}
