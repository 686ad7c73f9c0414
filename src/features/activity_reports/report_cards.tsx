import IcOutlineInfo from '~icons/ic/outline-info';
import type { IndicatorRow } from '../../../contract/activity_reports';
import { pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { BulletList } from '../../core/ui/lists/bullet_list';
import { SectionCard } from '../../core/ui/lists/section_card';
import type { LoadedReport } from './activity_report';
import { IndicatorCard } from './indicator_card';
import { IndicatorDetailsSheet } from './indicator_details_sheet';
import styles from './report_cards.module.css';
import {
  activityReportHeaderLines,
  activityReportPeriodText,
  indicatorKindLabel,
  indicatorKinds,
} from './report_texts';

/** Of whom and of when the figures below are. */
export function ReportHeader({ loaded, isLoaded }: { loaded: LoadedReport; isLoaded: boolean }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const [_period, ...lines] = activityReportHeaderLines(pickLocalized, format, loaded);
  return (
    <div className={styles.header}>
      <strong>{activityReportPeriodText(format, loaded)}</strong>
      {isLoaded && lines.map((line) => <p key={line}>{line}</p>)}
    </div>
  );
}

interface IndicatorGroupProps {
  loaded: LoadedReport;
  kind: string;
  indicators: readonly IndicatorRow[];
}

/** The figures with which the same is to be done. */
export function IndicatorGroup({ loaded: { organisationId, days }, kind, indicators }: IndicatorGroupProps) {
  const pickLocalized = usePickLocalized();
  const open = (indicator: IndicatorRow) =>
    void pushView(<IndicatorDetailsSheet indicator={indicator} days={days} />, 'sheet');
  return (
    <SectionCard
      icon={indicatorKinds.icon(kind)}
      tone={indicatorKinds.tone(kind)}
      title={indicatorKindLabel(pickLocalized, kind)}
    >
      {indicators.map((indicator) => (
        <IndicatorCard
          key={indicator.code}
          indicator={indicator}
          onOpen={organisationId == null ? () => open(indicator) : undefined}
        />
      ))}
    </SectionCard>
  );
}

export function DataLimits({ loaded }: { loaded: LoadedReport }) {
  const pickLocalized = usePickLocalized();
  return (
    <SectionCard icon={<IcOutlineInfo />} title={pickLocalized('Limites des données', 'Data limits')}>
      <BulletList
        empty=""
        lines={[
          ...(loaded.report.limits ?? []),
          pickLocalized(
            '« — » : donnée non disponible, différent de zéro.',
            '"—": data not available, not zero.',
          ),
          pickLocalized(
            "Une variation n'est pas un jugement sur la qualité des soins.",
            'A change is not a judgement on quality of care.',
          ),
        ]}
      />
    </SectionCard>
  );
}
