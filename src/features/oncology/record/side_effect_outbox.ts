import { longestEffectNote, type SideEffectReportRow } from '../../../../contract/oncology/record';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce, type OpenTries } from '../../../core/backend/create_once';
import { observationNote, withoutTrueTime } from '../../../core/form/observation_note';
import { keptQueue } from '../../../core/offline/kept_queue';
import { outbox } from '../../../core/offline/outbox';
import {
  type DatedMoment,
  datedNow,
  isTimeLost,
  momentOf,
  proveClock,
} from '../../../core/offline/written_moment';
import { oncologyTreatmentViewProvider, ownPurpose } from '../../../core/patient/treatments';
import { withTimeLimit } from '../../../core/platform/time_limit';
import { localTime, serverNow } from '../../../core/state/server_clock';
import { pickLocalized } from '../../../core/text/language';
import { rereadOncology } from './oncology_record';

export interface Report {
  p_patient: string;
  p_effects: Record<string, number>;
  p_note: string | null;
  p_plan: string | null;
}

/** What a patient feels, on this phone until the backend knows it. */
export interface WaitingReport extends DatedMoment {
  client_id: string;
  _patient: string;
  report: Report;
  /** A strong effect, or a fever: somebody has to see her now. */
  isGrave: boolean;
  tries?: OpenTries<SideEffectReportRow, Report> | null;
}

const name = 'tuvela.side_effect_outbox.v1';
const queue = keptQueue<WaitingReport>(name);

/** Whether a report that this tab has sent has reached somebody of the care team. */
const told = new Map<string, boolean>();

const hasSameEffects = (one: Record<string, number>, other: Record<string, number>): boolean => {
  const names = Object.keys({ ...one, ...other });
  return names.every((each) => one[each] === other[each]);
};

const isSameReport = ({ effects, note }: SideEffectReportRow, sent: Report): boolean =>
  withoutTrueTime(note ?? '') === (sent.p_note ?? '') && hasSameEffects(effects ?? {}, sent.p_effects);

/** Beyond it a report says when it was written, in milliseconds. */
const soon = 60_000;

function noteOf({ at, report, ...written }: WaitingReport): string | null {
  const moment = momentOf(at, written);
  const isLost = isTimeLost(at, written);
  if (!isLost && serverNow().getTime() - moment.getTime() < soon) return report.p_note;
  const timed = observationNote(pickLocalized, isLost ? null : localTime(moment), report.p_note ?? '');
  return timed.length > longestEffectNote ? report.p_note : timed;
}

/** The tries of this tab: a full phone can't note them, and sends the report all the same. */
const triesHere = new Map<string, WaitingReport['tries']>();

async function submitSideEffectReport(waiting: WaitingReport): Promise<void> {
  const { client_id: id, _patient: patientId } = waiting;
  const memory = {
    read: () => triesHere.get(id) ?? waiting.tries ?? null,
    async write(tries: WaitingReport['tries']) {
      triesHere.set(id, tries);
      await queue
        .change((mine) => mine.map((each) => (each.client_id === id ? { ...each, tries } : each)))
        .catch(() => {});
    },
  };
  await proveClock([waiting]);
  const { alerts } = await createOnce({
    holders: currentHolders(),
    list: oncologyTreatmentViewProvider(patientId, ownPurpose),
    rowsOf: (treatment) => treatment.side_effects ?? [],
    isSame: isSameReport,
    madeAt: (row) => row.reported_at,
    create: (sent: Report) =>
      callAppRpc('onco_side_effect_report', { ...sent, p_note: noteOf({ ...waiting, report: sent }) }),
    memory,
  })(waiting.report);
  told.set(id, (alerts ?? 0) > 0);
  void rereadOncology(currentHolders(), patientId);
}

const reports = outbox<WaitingReport>(name, {
  idOf: ({ client_id }) => client_id,
  groupOf: ({ _patient }) => _patient,
  async send([waiting]) {
    await submitSideEffectReport(waiting);
    return [];
  },
});

export const writtenReport = (report: Report, isGrave: boolean): WaitingReport => ({
  client_id: crypto.randomUUID(),
  _patient: report.p_patient,
  report,
  isGrave,
  ...datedNow(),
});

/** So long the page waits for an answer before it says that the report will be sent later. */
const longestWait = 15_000;

export const SideEffectOutbox = {
  ...reports,

  /** A phone without room for it sends it at once. */
  keep: (written: WaitingReport): Promise<void> =>
    reports.add(written).catch(() => submitSideEffectReport(written)),

  /** Sends what was kept before: whether it has told somebody of the care team, or null while it is still here. */
  async sendNow(id: string): Promise<boolean | null> {
    await withTimeLimit(reports.flush(), longestWait).catch(() => {});
    const isHere = (await reports.read()).some(({ client_id }) => client_id === id);
    return isHere ? null : (told.get(id) ?? false);
  },
};
