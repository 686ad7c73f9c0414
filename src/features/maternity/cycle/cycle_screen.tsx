import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import type { CycleReport } from '../../../../contract/maternity/cycle';
import { callAppRpc } from '../../../core/backend/backend';
import { useWhileOpen } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { isBleedingIn, type OwnPregnancy } from '../../../core/patient/own_pregnancy';
import { useToday } from '../../../core/state/today';
import { daysBetween } from '../../../core/text/ages';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled, useWording } from '../../../core/text/wording';
import { ProgressLine } from '../../../core/ui/facts/progress_line';
import { Card } from '../../../core/ui/lists/card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { NoLongerPregnantButton } from '../no_longer_pregnant_button';
import { useAwaitPregnancies, useOwnPregnancy } from '../use_own_pregnancy';
import { BleedingNote } from './bleeding_note';
import styles from './cycle.module.css';
import type { CycleDay } from './cycle_calendar';
import { CycleDaySheet } from './cycle_day_sheet';
import {
  besideFertileDays,
  cycleRecommendationText,
  cycleReportMonthsProvider,
  cycleReportProvider,
  startWithFirstSpan,
} from './cycle_report';
import { CycleReportView } from './cycle_report_view';
import { MonthCalendar } from './month_calendar';

/** A woman logs the days of her period, and sees what can be expected from them. */
export function CycleScreen() {
  const pickLocalized = usePickLocalized();
  useWhileOpen(() => startWithFirstSpan);
  const months = useStore(cycleReportMonthsProvider, (chosen) => chosen.months);
  const report = useQuery(cycleReportProvider(months));
  const isComing = useAwaitPregnancies();
  return (
    <SimplePage title={pickLocalized('Mon cycle', 'My cycle')} onRefresh={report.refetch}>
      <OwnRecord>
        <AsyncContent of={report}>
          {(data) => (isComing ? <Spinner /> : <Cycle report={data} />)}
        </AsyncContent>
      </OwnRecord>
    </SimplePage>
  );
}

function Cycle({ report }: { report: CycleReport }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [saving, setSaving] = useState(false);
  const pregnancy = useOwnPregnancy();
  const today = useToday();
  const isDanger = (day: string): boolean => {
    const date = parseDateText(day);
    return pregnancy != null && date != null && isBleedingIn(pregnancy, date);
  };
  const bleedsNow = report.days?.some(({ day }) => {
    const date = parseDateText(day);
    return date != null && daysBetween(date, today) < recent && isDanger(day);
  });

  async function setMenstrualDay({ day, isLogged }: CycleDay) {
    if (!isLogged) {
      void pushView(<CycleDaySheet day={day} isBleeding={isDanger(day)} />, 'sheet');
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
      {bleedsNow && <BleedingNote />}
      {pregnancy ? <PregnancyNote pregnancy={pregnancy} /> : <EstimateCard report={report} />}
      <MonthCalendar
        report={pregnancy ? { ...report, ...nothingExpected } : report}
        busy={saving}
        onPress={setMenstrualDay}
      />
      <p className={styles.note}>
        {pickLocalized(
          'Touchez un jour pour cocher ou décocher vos règles.',
          'Tap a day to log or remove your period.',
        )}
      </p>
      <CycleReportView report={report} isPregnant={pregnancy != null} />
    </>
  );
}

/** For so many days a bleeding is what she has to act on. */
const recent = 7;

/** A pregnant woman has neither a next period nor fertile days. */
const nothingExpected = {
  next_start: null,
  next_end: null,
  fertile_start: null,
  fertile_end: null,
  ovulation: null,
} as const satisfies Partial<CycleReport>;

function PregnancyNote({ pregnancy }: { pregnancy: OwnPregnancy }) {
  const pickLocalized = usePickLocalized();
  return (
    <Card>
      <p>
        {pickLocalized(
          "Vous êtes enceinte : il n'y a ni règles ni jours fertiles à prévoir. Si vous saignez, allez dans un centre de santé maintenant.",
          'You are pregnant: there are no periods and no fertile days to expect. If you bleed, go to a health facility now.',
        )}
      </p>
      {pregnancy.recorded ? (
        <p>
          {pickLocalized(
            "Si vous n'êtes plus enceinte, dites-le à votre sage-femme ou à votre médecin.",
            'If you are no longer pregnant, tell your midwife or doctor.',
          )}
        </p>
      ) : (
        <NoLongerPregnantButton />
      )}
    </Card>
  );
}

function EstimateCard({ report }: { report: CycleReport }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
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
      {daysLeft != null && (
        <p>
          {daysLeft < 0
            ? pickLocalized(`en retard de ${-daysLeft} jour(s)`, `${-daysLeft} day(s) late`)
            : pickLocalized(`dans ${daysLeft} jour(s)`, `in ${daysLeft} day(s)`)}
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
        <>
          <p>
            {labelled(
              pickLocalized,
              ['Période fertile', 'Fertile window'],
              `${format.date(report.fertile_start)} → ${format.date(report.fertile_end)}`,
            )}
          </p>
          <p className={styles.beside}>{text(cycleRecommendationText(besideFertileDays))}</p>
        </>
      )}
    </div>
  );
}
