import IcRoundAlarmOn from '~icons/ic/round-alarm-on';
import IcRoundAutorenew from '~icons/ic/round-autorenew';
import IcRoundCancel from '~icons/ic/round-cancel';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import IcRoundPendingActions from '~icons/ic/round-pending-actions';
import IcRoundVerified from '~icons/ic/round-verified';
import type { IndicatorRow } from '../../../contract/activity_reports';
import { serverNow } from '../../core/state/server_clock';
import { parseDateText } from '../../core/text/dates';
import type { PickLocalized } from '../../core/text/language';
import type { Format } from '../../core/text/use_format';
import { vocabulary } from '../../core/text/vocabulary';
import type { LoadedReport, ReportSubject } from './activity_report';

/** The groups of a report, in their order. */
export const indicatorKinds = vocabulary(
  {
    action: ['À faire', 'To do', 'red', IcRoundPendingActions],
    late: ['En retard', 'Late', 'red', IcRoundAlarmOn],
    done: ['Réalisé', 'Done', 'blue', IcRoundCheckCircle],
    validated: ['Validé', 'Validated', 'teal', IcRoundVerified],
    in_progress: ['En cours', 'In progress', 'violet', IcRoundAutorenew],
    pending: ['En attente', 'Pending', 'orange', IcRoundHourglassTop],
    cancelled: ['Annulé', 'Cancelled', 'grey', IcRoundCancel],
  },
  'action',
);

export const { label: indicatorKindLabel } = indicatorKinds;

/** The figures by their groups; one of a group that this version doesn't know has no place. */
export const groupsOf = (indicators: readonly IndicatorRow[]) =>
  Object.keys(indicatorKinds.options)
    .map((kind) => ({ kind, indicators: indicators.filter((indicator) => indicator.kind === kind) }))
    .filter((group) => group.indicators.length > 0);

export const indicatorLabel = (
  pickLocalized: PickLocalized,
  { label_fr, label_en }: Pick<IndicatorRow, 'label_fr' | 'label_en'>,
): string => pickLocalized(label_fr, label_en);

/** A figure as it was received. */
export const formatIndicatorValue = (value: IndicatorRow['value']): string => String(value ?? '—');

/** What it was in the period before; null where there is nothing to compare. */
export const previousValue = ({ scope, previous }: IndicatorRow): number | null =>
  scope === 'period' ? previous : null;

export function activityReportTitle(
  pickLocalized: PickLocalized,
  { isInstitutional, organisationId }: Pick<ReportSubject, 'isInstitutional' | 'organisationId'>,
  profession: string | null = null,
): string {
  if (isInstitutional) return pickLocalized('Rapport institutionnel', 'Institutional report');
  if (organisationId != null) return pickLocalized('Rapport de la structure', 'Facility report');
  if (profession === 'DOCTOR') return pickLocalized('Mon activité médicale', 'My medical activity');
  return pickLocalized('Mon activité', 'My activity');
}

/** The days that the backend has counted, else those that it was asked for. */
export function activityReportPeriodText(format: Format, { report, days }: LoadedReport): string {
  const first = parseDateText(report.period?.from) ? report.period.from : days.first;
  const last = parseDateText(report.period?.to) ? report.period.to : days.last;
  return first.slice(0, 10) === last.slice(0, 10)
    ? format.date(first)
    : `${format.date(first)} – ${format.date(last)}`;
}

/** Of whom and of when the figures are, and how they have come about; a printed report begins with it. */
export function activityReportHeaderLines(
  pickLocalized: PickLocalized,
  format: Format,
  loaded: LoadedReport,
): string[] {
  const { report, organisationId } = loaded;
  const { organization, professional } = report;
  const zone = `${pickLocalized('fuseau', 'time zone')} ${report.period?.timezone ?? ''}`;
  const period = `${activityReportPeriodText(format, loaded)} (${zone})`;
  const generated = parseDateText(report.generated_at) ?? serverNow();
  return [
    pickLocalized(`Période : ${period}`, `Period: ${period}`),
    ...(organization
      ? [pickLocalized(`Structure : ${organization.name}`, `Facility: ${organization.name}`)]
      : []),
    ...(professional
      ? [pickLocalized(`Professionnel : ${professional}`, `Professional: ${professional}`)]
      : []),
    `${pickLocalized('Généré le', 'Generated on')} ${format.dateTime(generated)}`,
    ...(organisationId == null
      ? []
      : [
          pickLocalized(
            'Totaux agrégés : aucune donnée individuelle de patient.',
            'Aggregated totals: no individual patient data.',
          ),
        ]),
  ];
}
