import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { memo, useEffect, useMemo, useState } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundEdit from '~icons/ic/round-edit';
import { useActivePatientId } from '../../../core/account/active_patient';
import { useRepresentedName } from '../../../core/account/represented_names';
import { push } from '../../../core/navigation/page_stack';
import { localNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import type { Wording } from '../../../core/text/wording';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { Card } from '../../../core/ui/lists/card';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SideBySide } from '../../../core/ui/pages/side_by_side';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { askCorrection } from '../../privacy/ask_correction';
import { TrendChart } from '../charts/trend_chart';
import { trendSeriesOf } from '../charts/trend_series';
import { useMeasurementPages } from '../measurement_pages';
import styles from './measurement_history.module.css';
import { measurementTypeColor, measurementTypeLabel } from './measurement_types';
import {
  keptMeasurementsProvider,
  type MeasurementRow,
  measurementsOfTypeProvider,
  measurementValueText,
  withoutRepeatedDays,
} from './measurements';
import { MonthTables } from './month_tables';
import { useValueMarks } from './value_mark';

const periods = [
  { value: 'week', days: 7, label: ['7 j', '7 d'] },
  { value: 'month', days: 30, label: ['30 j', '30 d'] },
  { value: 'quarter', days: 90, label: ['3 mois', '3 mo'] },
  { value: 'all', days: Number.POSITIVE_INFINITY, label: ['Tout', 'All'] },
] as const satisfies { value: string; days: number; label: Wording }[];

type Period = (typeof periods)[number]['value'];

/** Null for a period that has no beginning. */
function startOf(period: Period): Date | null {
  const days = periods.find(({ value }) => value === period)?.days ?? Number.POSITIVE_INFINITY;
  if (!Number.isFinite(days)) return null;
  const start = localNow();
  start.setDate(start.getDate() - days);
  return start;
}

interface MeasurementHistoryScreenProps {
  type: string;
  /** Whom a professional has opened; otherwise it is about whoever the person acts for. */
  patient?: { patientId: string; label: string };
}

/** All readings of one type, as a curve and as a list. */
export function MeasurementHistoryScreen({ type, patient }: MeasurementHistoryScreenProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const pages = useMeasurementPages();
  const ownId = useActivePatientId();
  const name = useRepresentedName();
  const patientId = patient?.patientId ?? ownId;
  const [period, setPeriod] = useState<Period>('month');
  const history = useInfiniteQuery(measurementsOfTypeProvider(patientId, type));
  const markOf = useValueMarks(patientId);
  const { data, hasNextPage, isFetching, isError, fetchNextPage } = history;

  const start = useMemo(() => startOf(period), [period]);
  // Without a network the newest ones are on the patient's own phone.
  const isMissing = isError && data === undefined;
  const copy = useQuery({ ...keptMeasurementsProvider(patientId), enabled: isMissing && !patient });
  const kept = isMissing ? copy.data : undefined;
  const readings = useMemo(
    () => withoutRepeats(data?.pages.flat() ?? kept?.rows.filter((row) => row.type === type) ?? []),
    [data, kept, type],
  );
  const shown = useMemo(
    () => (start ? readings.filter(({ measuredAt }) => measuredAt > start) : readings),
    [readings, start],
  );
  // The newest that a family has noted itself; what was meant may be another one, and she can say so.
  const noted = readings.find(
    ({ source, status }) => source === 'MANUAL_ENTRY' && status !== 'ENTERED_IN_ERROR',
  );

  // The period reaches further back than what was read.
  const isCut = hasNextPage && shown.length === readings.length;
  useEffect(() => {
    if (isCut && !isFetching && !isError) void fetchNextPage();
  }, [isCut, isFetching, isError, fetchNextPage]);

  return (
    <SimplePage
      title={measurementTypeLabel(pickLocalized, type)}
      subtitle={patient?.label}
      extra={!patient && <ActingForBanner />}
      action={
        patientId && noted && !patient
          ? {
              label: pickLocalized('Corriger', 'Correct'),
              icon: <IcRoundEdit />,
              onPress: () =>
                askCorrection({
                  patientId,
                  name,
                  what: [
                    measurementTypeLabel(pickLocalized, type),
                    measurementValueText(pickLocalized, noted),
                    format.dateTime(noted.measuredAt),
                  ].join(', '),
                }),
            }
          : undefined
      }
      onRefresh={history.refetch}
      wide
    >
      <AsyncContent<unknown> of={kept ? copy : history}>
        {() => (
          <>
            {kept && (
              <OfflineCopyBanner
                savedAt={kept.savedAt}
                busy={isFetching}
                onRetry={() => void history.refetch()}
              />
            )}
            <SideBySide
              beside={
                <Card>
                  <MonthTables readings={shown} markOf={markOf} />
                </Card>
              }
            >
              <SegmentedChoice
                label={pickLocalized('Période', 'Period')}
                options={periods.map(({ value, label }) => ({ value, label: text(label) }))}
                value={period}
                onChange={setPeriod}
              />
              <Card>
                <Curve type={type} readings={shown} />
              </Card>
            </SideBySide>
          </>
        )}
      </AsyncContent>
      {!patient && (
        <BottomBar>
          <PrimaryButton
            label={pickLocalized('Ajouter une mesure', 'Add a reading')}
            icon={<IcRoundAdd />}
            onPress={() => void push(pages.add(type))}
          />
        </BottomBar>
      )}
    </SimplePage>
  );
}

/** A reading that was added between two requests pushes another one from the first answer into the second. */
const withoutRepeats = (readings: MeasurementRow[]): MeasurementRow[] =>
  withoutRepeatedDays([...new Map(readings.map((reading) => [reading.id, reading])).values()]);

const Curve = memo(({ type, readings }: { type: string; readings: readonly MeasurementRow[] }) => {
  const pickLocalized = usePickLocalized();
  const drawn = readings.filter(({ status }) => status !== 'ENTERED_IN_ERROR').reverse();
  if (drawn.length < 2) {
    return (
      <p className={styles.tooFew}>
        {pickLocalized(
          'Il faut au moins deux mesures pour tracer une courbe.',
          'At least two measurements are needed to draw a curve.',
        )}
      </p>
    );
  }
  return (
    <div className={styles.curve} style={toneStyle(measurementTypeColor(type))}>
      <TrendChart series={trendSeriesOf(type, drawn)} />
    </div>
  );
});
