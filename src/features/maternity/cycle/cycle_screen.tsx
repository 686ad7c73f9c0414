import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import type { CycleReport } from '../../../../contract/maternity/cycle';
import { callAppRpc } from '../../../core/backend/backend';
import { useWhileOpen } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { useToday } from '../../../core/state/today';
import { daysBetween } from '../../../core/text/ages';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { ProgressLine } from '../../../core/ui/facts/progress_line';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import styles from './cycle.module.css';
import type { CycleDay } from './cycle_calendar';
import { CycleDaySheet } from './cycle_day_sheet';
import { cycleReportMonthsProvider, cycleReportProvider, startWithFirstSpan } from './cycle_report';
import { CycleReportView } from './cycle_report_view';
import { MonthCalendar } from './month_calendar';

/** A woman logs the days of her period, and sees what can be expected from them. */
export function CycleScreen() {
  const pickLocalized = usePickLocalized();
  useWhileOpen(() => startWithFirstSpan);
  const months = useStore(cycleReportMonthsProvider, (chosen) => chosen.months);
  const report = useQuery(cycleReportProvider(months));
  return (
    <SimplePage title={pickLocalized('Mon cycle', 'My cycle')} onRefresh={report.refetch}>
      <OwnRecord>
        <AsyncContent of={report}>{(data) => <Cycle report={data} />}</AsyncContent>
      </OwnRecord>
    </SimplePage>
  );
}

function Cycle({ report }: { report: CycleReport }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [saving, setSaving] = useState(false);

  async function setMenstrualDay({ day, isLogged }: CycleDay) {
    if (!isLogged) {
      void pushView(<CycleDaySheet day={day} />, 'sheet');
      return;
    }
    setSaving(true);
    try {
      await callAppRpc('set_menstrual_day', { p_day: day, p_on: false, p_flow: null, p_pain: false });
      await holders.invalidateQueries({ queryKey: ['cycle_report'] });
    } catch (failure) {
      showErrorSnack(failure);
    } finally {
      setSaving(false);
    }
  }

  return (
    <>
      {saving && <ProgressLine label={pickLocalized('Enregistrement…', 'Saving…')} />}
      <EstimateCard report={report} />
      <MonthCalendar report={report} busy={saving} onPress={setMenstrualDay} />
      <p className={styles.note}>
        {pickLocalized(
          'Touchez un jour pour cocher ou décocher vos règles.',
          'Tap a day to log or remove your period.',
        )}
      </p>
      <CycleReportView report={report} />
    </>
  );
}

function EstimateCard({ report }: { report: CycleReport }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const today = useToday();
  const next = parseDateText(report.next_start);
  const daysLeft = next && daysBetween(today, next);
  const days = (count: number | null) => (count ? `${count} ${pickLocalized('j', 'd')}` : '—');
  return (
    <div className={styles.estimate}>
      <p>{pickLocalized('Prochaines règles (estimation)', 'Next period (estimate)')}</p>
      <p className={styles.next} data-day={next ? true : undefined}>
        {next
          ? format.date(next)
          : pickLocalized('Cochez vos jours de règles pour commencer', 'Log your period days to start')}
      </p>
      {daysLeft !== null && (
        <p>
          {daysLeft < 0
            ? pickLocalized(
                `en retard de ${countedInFrench(-daysLeft, 'jour')}`,
                `${countedInEnglish(-daysLeft, 'day')} late`,
              )
            : pickLocalized(
                `dans ${countedInFrench(daysLeft, 'jour')}`,
                `in ${countedInEnglish(daysLeft, 'day')}`,
              )}
        </p>
      )}
      <dl className={styles.figures}>
        <div>
          <dt>{pickLocalized('Cycle moyen', 'Average cycle')}</dt>
          <dd>{days(report.avg_cycle)}</dd>
        </div>
        <div>
          <dt>{pickLocalized('Règles', 'Period')}</dt>
          <dd>{days(report.avg_period)}</dd>
        </div>
        <div>
          <dt>Ovulation</dt>
          <dd>{format.date(report.ovulation)}</dd>
        </div>
      </dl>
      {report.fertile_start && (
        <p>
          {pickLocalized('Période fertile', 'Fertile window')} : {format.date(report.fertile_start)} →{' '}
          {format.date(report.fertile_end)}
        </p>
      )}
    </div>
  );
}
