import { queryOptions, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundDateRange from '~icons/ic/round-date-range';
import type { CoverageReportRow } from '../../../../contract/coverage/report';
import { callAppRpc } from '../../../core/backend/backend';
import { requireJsonMap } from '../../../core/backend/json_map';
import { usePickLocalized } from '../../../core/text/language';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import type { DayRange } from '../../../core/ui/fields/date_range';
import { pickDateRange } from '../../../core/ui/fields/date_time_pickers';
import { Card } from '../../../core/ui/lists/card';
import { PageBody } from '../../../core/ui/pages/page_body';
import { reportPeriodRange, todayInKinshasa } from '../../activity_reports/report_period';
import { CoverageContent } from '../coverage_content';
import styles from './coverage_report_panel.module.css';
import { coverageIndicatorLabel, indicatorsOf, shareLine } from './report_figures';

const firstDay = '2024-01-01';
/** A browser would go on with a date in the next line. */
const unbrokenHyphen = '-\u2060';

const loadCoverageReport = async (p_org: string, { first, last }: Required<DayRange>) =>
  requireJsonMap(await callAppRpc('coverage_report', { p_org, p_from: first, p_to: last }));

const coverageReportProvider = (organisationId: string, period: Required<DayRange>) =>
  queryOptions({
    queryKey: ['coverage_report', organisationId, period],
    queryFn: () => loadCoverageReport(organisationId, period),
    staleTime: 0,
  });

/** The figures of an organisation's coverage over a period, from the first of this month on. */
export function CoverageReportPanel({ organisationId }: { organisationId: string }) {
  const [period, setPeriod] = useState(() => reportPeriodRange('month', todayInKinshasa()));
  const report = useQuery(coverageReportProvider(organisationId, period));
  const chooseReportPeriod = async () => {
    const chosen = await pickDateRange(period, { first: firstDay, last: todayInKinshasa() });
    if (chosen) setPeriod(chosen);
  };
  return (
    <PageBody onRefresh={report.refetch} wide>
      <OutlinedButton
        label={`${period.first} → ${period.last}`.replaceAll('-', unbrokenHyphen)}
        icon={<IcRoundDateRange />}
        onPress={() => void chooseReportPeriod()}
      />
      <CoverageContent of={report}>{(figures) => <Report report={figures} />}</CoverageContent>
    </PageBody>
  );
}

function Report({ report }: { report: CoverageReportRow }) {
  const pickLocalized = usePickLocalized();
  const { by_provider, by_category, by_insurer } = report;
  const breakdowns = [by_provider, by_category, by_insurer].filter((shares) => shares?.length);
  return (
    <Card>
      <dl className={styles.figures}>
        {indicatorsOf(report).map(([key, value]) => (
          <div key={key}>
            <dt>{coverageIndicatorLabel(pickLocalized, key)}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      {breakdowns.map((shares, index) => (
        <section key={index} className={styles.shares}>
          {shares?.map((share, place) => (
            <p key={place}>{`• ${shareLine(pickLocalized, share)}`}</p>
          ))}
        </section>
      ))}
      <p className={styles.note}>
        {pickLocalized(
          'Montants en unités de la devise du contrat. « — » : donnée non disponible.',
          'Amounts in contract currency. "—": not available.',
        )}
      </p>
    </Card>
  );
}
