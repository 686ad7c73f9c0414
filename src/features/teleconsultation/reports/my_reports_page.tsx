import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineEditNote from '~icons/ic/outline-edit-note';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundVerified from '~icons/ic/round-verified';
import type { MyReportRow } from '../../../../contract/teleconsultation/reports';
import { push } from '../../../core/navigation/page_stack';
import { parseDateText } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { type Tone, toneStyle } from '../../../core/text/tone';
import { useFormat } from '../../../core/text/use_format';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { ListRow } from '../../../core/ui/lists/list_row';
import { RowColumns } from '../../../core/ui/lists/row_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { countReports, isSigned, myReportsProvider } from './my_reports';
import styles from './my_reports_page.module.css';

/** What a professional has written about her consultations, and what she still has to. */
export function MyReportsPage() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const reports = useQuery(myReportsProvider);
  return (
    <SimplePage
      title={pickLocalized('Mes rapports', 'My reports')}
      onRefresh={() => holders.invalidateQueries(myReportsProvider)}
      wide
    >
      <AsyncContent of={reports}>{(rows) => <Reports reports={rows} />}</AsyncContent>
    </SimplePage>
  );
}

function Reports({ reports }: { reports: readonly MyReportRow[] }) {
  const pickLocalized = usePickLocalized();
  const [filter, setFilter] = useState('ALL');
  const { signed, thisMonth, toFinish } = countReports(reports);
  const shown = reports.filter(({ kind }) => filter === 'ALL' || kind === filter);
  return (
    <>
      <dl className={styles.counters}>
        <Counter
          label={pickLocalized('Comptes rendus signés', 'Signed reports')}
          tone="teal"
          count={signed}
        />
        <Counter label={pickLocalized('Ce mois-ci', 'This month')} tone="blue" count={thisMonth} />
        <Counter
          label={pickLocalized('Brouillons à finir', 'Drafts to finish')}
          tone="orange"
          count={toFinish}
        />
      </dl>
      <SegmentedChoice
        label={pickLocalized('Afficher', 'Show')}
        options={[
          { value: 'ALL', label: pickLocalized('Tous', 'All') },
          { value: 'SIGNED', label: pickLocalized('Signés', 'Signed') },
          { value: 'DRAFT', label: pickLocalized('Brouillons', 'Drafts') },
        ]}
        value={filter}
        onChange={setFilter}
      />
      {shown.length === 0 ? (
        <EmptyNote>{pickLocalized('Aucun rapport.', 'No report.')}</EmptyNote>
      ) : (
        <RowColumns>
          {shown.map((report) => (
            <ReportRow key={report.id} report={report} />
          ))}
        </RowColumns>
      )}
    </>
  );
}

const Counter = ({ label, tone, count }: { label: string; tone: Tone; count: number }) => (
  <div className={styles.counter} style={toneStyle(tone)}>
    <dt>{label}</dt>
    <dd>{count}</dd>
  </div>
);

function ReportRow({ report }: { report: MyReportRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { id, patient, at, appointment_id } = report;
  const signed = isSigned(report);
  const location = signed
    ? (`/records/consultations/report/${id}?pro` as const)
    : appointment_id && (`/teleconsult/${appointment_id}/report` as const);
  const state = signed
    ? pickLocalized('Compte rendu signé', 'Signed report')
    : pickLocalized('Brouillon', 'Draft');
  return (
    <ListRow
      leading={signed ? <IcRoundVerified /> : <IcOutlineEditNote />}
      tone={signed ? 'teal' : 'orange'}
      title={patient ?? 'Patient'}
      subtitle={`${state} • ${parseDateText(at) ? format.date(at) : ''}`}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={location ? () => push(location) : undefined}
    />
  );
}
