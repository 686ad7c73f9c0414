/*
 * Keeps a patient's side-effect reports on the phone and sends them to the care team. A written
 * report becomes a waiting entry; the outbox passes it to the sending function, which compares it
 * with the reports already in the treatment view, so that a lost answer doesn't lead to a second
 * one. Notes about attempts are kept both in memory and in the stored queue.
 */
import { longestEffectNote, type SideEffectReportRow } from '../../../../contract/oncology/record';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce, type OpenTries } from '../../../core/backend/create_once';
import { noteOfWaiting, withoutTrueTime } from '../../../core/form/observation_note';
import { answeredOutbox, type WaitingReport } from '../../../core/offline/answered_outbox';
import { keptQueue } from '../../../core/offline/kept_queue';
import { datedNow, proveClock } from '../../../core/offline/written_moment';
import { oncologyTreatmentViewProvider, ownPurpose } from '../../../core/patient/treatments';
import { pickLocalized } from '../../../core/text/language';
import { rereadOncology } from './oncology_record';

/**
 * The fields are spread straight into the backend call, so their names are those of its
 * parameters.
 */
export interface Report {
  p_patient: string;
  p_effects: Record<string, number>;
  p_note: string | null;
  p_plan: string | null;
}

/** What a patient feels, on this phone until the backend knows it. */
export interface WaitingEffects extends WaitingReport {
  report: Report;
  tries?: OpenTries<SideEffectReportRow, Report> | null;
}

/**
 * Shared by the queue and the outbox, so that notes about attempts land on the entries the outbox
 * sends.
 */
const name = 'tuvela.side_effect_outbox.v1';
const queue = keptQueue<WaitingEffects>(name);

const hasSameEffects = (one: Record<string, number>, other: Record<string, number>): boolean => {
  // The names of both sides, so an extra effect on either counts: { FEVER: 3 } against { FEVER: 3,
  // NAUSEA: 1 } compares undefined with 1 and differs.
  const names = Object.keys({ ...one, ...other });
  return names.every((each) => one[each] === other[each]);
};

const isSameReport = ({ effects, note }: SideEffectReportRow, sent: Report): boolean =>
  withoutTrueTime(note ?? '') === (sent.p_note ?? '') && hasSameEffects(effects ?? {}, sent.p_effects);

/** The tries of this tab: a full phone can't note them, and sends the report all the same. */
const triesHere = new Map<string, WaitingEffects['tries']>();

/** Answers whether it has reached somebody of the care team. */
async function submitSideEffectReport(waiting: WaitingEffects): Promise<boolean> {
  const { client_id: id, _patient: patientId } = waiting;
  // The map is filled first and read first, so a retry in this tab knows its earlier attempts even
  // when the queue can't be written; that failure is swallowed and sending goes on.
  const memory = {
    read: () => triesHere.get(id) ?? waiting.tries ?? null,
    async write(tries: WaitingEffects['tries']) {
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
      callAppRpc('onco_side_effect_report', {
        ...sent,
        p_note: noteOfWaiting(pickLocalized, waiting, sent.p_note ?? '', longestEffectNote) || null,
      }),
    memory,
  })(waiting.report);
  // Not awaited: the answer to the patient doesn't wait for the screens to be renewed.
  void rereadOncology(currentHolders(), patientId);
  // A missing count is 0 and gives false: sent, but nobody alerted.
  return (alerts ?? 0) > 0;
}

/**
 * The id is made once, here, and identifies the entry through every later attempt.
 */
export const writtenReport = (report: Report, isGrave: boolean): WaitingEffects => ({
  client_id: crypto.randomUUID(),
  _patient: report.p_patient,
  report,
  isGrave,
  ...datedNow(),
});

export const SideEffectOutbox = answeredOutbox(name, submitSideEffectReport);
