import { useStore } from 'zustand';
import IcOutlineLightbulb from '~icons/ic/outline-lightbulb';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundVideoCall from '~icons/ic/round-video-call';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { CycleReport, PeriodRow } from '../../../../contract/maternity/cycle';
import { goTo } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { Card } from '../../../core/ui/lists/card';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AiHelpButton } from '../../assistant/ai_help_button';
import styles from './cycle.module.css';
import {
  cycleFlagText,
  cycleRecommendationText,
  cycleReportMonthsProvider,
  reportSpans,
} from './cycle_report';

interface CycleReportViewProps {
  report: CycleReport;
  /** Then nothing in her cycle is late, missing or regular. */
  isPregnant: boolean;
}

/** The periods of the chosen months, and what the backend finds in them. */
export function CycleReportView({ report, isPregnant }: CycleReportViewProps) {
  const pickLocalized = usePickLocalized();
  const { shortest, longest, flags } = report;
  return (
    <>
      <SectionTitle title={pickLocalized('Rapport', 'Report')} />
      <SpanChoice />
      <Card>
        <Periods periods={report.periods ?? []} />
      </Card>
      {shortest != null && (
        <p>
          {pickLocalized(
            `Cycle le plus court : ${shortest} j — le plus long : ${longest} j`,
            `Shortest cycle: ${shortest} d — longest: ${longest} d`,
          )}
        </p>
      )}
      {!isPregnant && <Findings report={report} />}
      <AiHelpButton task="CYCLE_INSIGHT" label={pickLocalized("Explication par l'IA", 'AI explanation')} />
      {flags && flags.length > 0 && (
        <PrimaryButton
          label={pickLocalized('Consulter un professionnel', 'See a professional')}
          icon={<IcRoundVideoCall />}
          onPress={() => goTo('/appointments')}
        />
      )}
      <p className={styles.note}>
        {pickLocalized(
          'Repères : classification FIGO des saignements utérins. Vos données restent confidentielles : seule votre équipe de soins peut les voir.',
          'References: FIGO classification of uterine bleeding. Your data stays confidential: only your care team can see it.',
        )}
      </p>
    </>
  );
}

function Findings({ report }: { report: CycleReport }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const flags = report.flags ?? [];
  return (
    <>
      <SectionTitle title={pickLocalized("Points d'attention", 'Points to watch')} />
      {flags.map((flag) => (
        <InfoNote key={flag.code} icon={<IcRoundWarningAmber />} tone="amber">
          {text(cycleFlagText(flag))}
        </InfoNote>
      ))}
      {flags.length === 0 && (
        <InfoNote icon={<IcRoundCheckCircle />} tone="green">
          {pickLocalized(
            'Aucun écart détecté avec les données notées.',
            'No deviation found in the logged data.',
          )}
        </InfoNote>
      )}
      <SectionTitle title={pickLocalized('Recommandations et orientation', 'Recommendations and guidance')} />
      {report.recommendations?.map((key) => (
        <InfoNote key={key} icon={<IcOutlineLightbulb />} tone="blue">
          {text(cycleRecommendationText(key))}
        </InfoNote>
      ))}
    </>
  );
}

function SpanChoice() {
  const pickLocalized = usePickLocalized();
  const months = useStore(cycleReportMonthsProvider, (chosen) => chosen.months);
  return (
    <ChoiceChips
      label={pickLocalized('Mois du rapport', 'Months of the report')}
      isLabelHidden
      options={reportSpans.map((span) => ({
        value: String(span),
        label: `${span} ${pickLocalized('mois', 'mo')}`,
      }))}
      value={String(months)}
      onChange={(span) => cycleReportMonthsProvider.setState({ months: Number(span) })}
    />
  );
}

function Periods({ periods }: { periods: readonly PeriodRow[] }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  if (periods.length === 0) {
    return (
      <p className={styles.none}>
        {pickLocalized('Aucune règle notée sur la période.', 'No period logged in this range.')}
      </p>
    );
  }
  const unit = pickLocalized('j', 'd');
  // With large letters it takes two lines.
  const day = (date: string | null) => format.date(date).replaceAll('\u00a0', ' ');
  return (
    <table className={styles.table}>
      <thead>
        <tr>
          <th scope="col">{pickLocalized('Début', 'Start')}</th>
          <th scope="col">{pickLocalized('Fin', 'End')}</th>
          <th scope="col">{pickLocalized('Durée', 'Length')}</th>
          <th scope="col">Cycle</th>
        </tr>
      </thead>
      <tbody>
        {periods.map(({ start, end, length, cycle }) => (
          <tr key={start}>
            <td>{day(start)}</td>
            <td>{day(end)}</td>
            <td>{`${length} ${unit}`}</td>
            <td>{cycle == null ? '—' : `${cycle} ${unit}`}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}
