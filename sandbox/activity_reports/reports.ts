import type {
  ActivityReportProcedures,
  ActivityReportRow,
  ReportParams,
} from '../../contract/activity_reports';
import type { Caller } from '../engine/caller';
import { isDay } from '../engine/days';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import type { World } from '../engine/world';
import { doctorFigures, midwifeFigures, nursingFigures, taskFigures } from './care_figures';
import { consultationFigures, reportFigures } from './consultation_figures';
import { figureOf, type Indicator, itemRow, itemsIn } from './indicator';
import { organisationFigures } from './organisation_figures';
import { frenchDay, type Period, previousPeriod } from './previous_period';
import { responderFigures } from './transport_figures';

const professionFigures = new Map<string, Indicator[]>([
  ['DOCTOR', [...consultationFigures, ...reportFigures, ...doctorFigures, ...taskFigures]],
  ['NURSE', [...consultationFigures, ...nursingFigures, ...taskFigures]],
  ['MIDWIFE', [...consultationFigures, ...midwifeFigures, ...nursingFigures, ...taskFigures]],
  ['PARAMEDIC', [...responderFigures, ...taskFigures]],
]);

export function periodOf({ p_from: from, p_to: to }: Pick<ReportParams, 'p_from' | 'p_to'>): Period {
  if (!isDay(from) || !isDay(to) || to < from) throw new Refusal('VALUE_OUT_OF_PLAUSIBLE_RANGE');
  return { from, to };
}

/** One function for the page, the summary, what is saved and what is handed out: they can't disagree. */
function report(
  world: World,
  period: Period,
  figures: Indicator[],
  id: string,
  about: Pick<ActivityReportRow, 'organization' | 'professional' | 'profession'>,
): ActivityReportRow {
  const before = previousPeriod(period);
  return {
    period: { ...period, timezone: 'Africa/Kinshasa' },
    ...about,
    generated_at: world.clock.now(),
    indicators: figures.map((indicator) => figureOf(world, indicator, id, period)),
    limits: [
      'Seul ce qui a été enregistré dans Tuvela est compté.',
      `La période précédente va du ${frenchDay(before.from)} au ${frenchDay(before.to)}.`,
    ],
  };
}

export function organisationReport(world: World, period: Period, organisationId: string): ActivityReportRow {
  const { type, legalName } = world.tables.organisations.mustGet(organisationId);
  const about = { organization: { name: legalName }, professional: null, profession: null };
  return report(world, period, organisationFigures[type], organisationId, about);
}

const figuresOfPerson = ({ tables }: World, userId: string): Indicator[] =>
  professionFigures.get(tables.professionals.get(userId)?.profession ?? '') ?? [];

/** What a caller asks for, if she may have it. */
export function reportFor(world: World, caller: Caller, params: ReportParams): ActivityReportRow {
  const userId = caller.mustBeSignedIn();
  const period = periodOf(params);
  if (params.p_org !== null) {
    caller.mustManage(params.p_org);
    return organisationReport(world, period, params.p_org);
  }
  const professional = world.tables.professionals.get(userId);
  return report(world, period, figuresOfPerson(world, userId), userId, {
    organization: null,
    professional: world.tables.profiles.get(userId)?.fullName ?? null,
    profession: professional?.profession ?? null,
  });
}

export const reportProcedures: Implementation<ActivityReportProcedures> = {
  activity_report: (params, caller, _tables, world) => reportFor(world, caller, params),

  facility_admin_report(params, caller, _tables, world) {
    caller.must(params.p_org !== null);
    return reportFor(world, caller, params);
  },

  activity_report_details({ p_code, ...days }, caller, _tables, world) {
    const userId = caller.mustBeSignedIn();
    const indicator = figuresOfPerson(world, userId).find(({ code }) => code === p_code);
    if (!indicator) return { available: false, items: null };
    const items = itemsIn(world, indicator, userId, periodOf(days)).map((item) => {
      const mayOpen = item.patientId != null && caller.caresFor(item.patientId);
      return itemRow(mayOpen ? item : { ...item, patientId: null, appointmentId: undefined });
    });
    return { available: true, items };
  },

  my_report_organizations(_params, caller, tables) {
    const userId = caller.mustBeSignedIn();
    return tables.organisations
      .where(({ id }) => caller.manages(id))
      .map(({ id, legalName, ownerUserId }) => ({ id, name: legalName, isOwn: ownerUserId === userId }))
      .sort(
        (one, other) => Number(other.isOwn) - Number(one.isOwn) || one.name.localeCompare(other.name, 'fr'),
      )
      .map(({ id, name }) => ({ id, name }));
  },

  save_activity_report({ p_summary, p_ai, ...params }, caller, tables, world) {
    tables.savedReports.insert({
      userId: caller.mustBeSignedIn(),
      organisationId: params.p_org,
      from: params.p_from,
      to: params.p_to,
      summary: p_summary?.trim() || null,
      aiAssisted: p_ai,
      report: reportFor(world, caller, params),
      createdAt: world.clock.now(),
    });
    return null;
  },

  my_activity_reports(_params, caller, tables) {
    const ownerId = caller.mustBeSignedIn();
    return tables.savedReports
      .where(({ userId }) => userId === ownerId)
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt))
      .map(({ from, to, createdAt, aiAssisted, summary, report: { indicators } }) => ({
        from,
        to,
        created_at: createdAt,
        ai_assisted: aiAssisted,
        summary,
        report: { indicators },
      }));
  },
};
