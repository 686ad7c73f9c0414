import type { MyMedicineProcedures } from '../../../../contract/pharmacy/my_medicines';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { noteOfWaiting } from '../../../core/form/observation_note';
import { answeredOutbox, type WaitingReport } from '../../../core/offline/answered_outbox';
import { keptQueue } from '../../../core/offline/kept_queue';
import { datedNow, momentOf } from '../../../core/offline/written_moment';
import { serverNow } from '../../../core/state/server_clock';
import { pickLocalized } from '../../../core/text/language';
import { renewMedicines } from './my_medicines';

type Report = MyMedicineProcedures['report_adverse_event']['params'];

/** What a medicine has done to a patient, on this phone until the backend knows it. */
export interface WaitingAdverseEvent extends WaitingReport {
  report: Report;
  /** With these words it may have arrived: the same ones again are taken for the same report. */
  sent?: string;
}

const name = 'tuvela.adverse_event_outbox.v1';

/** Longer no description can be. */
export const longestReport = 2000;

/** For so long the same words are the same report, in milliseconds. Later ones have to say when it was. */
const sameReport = 3_600_000;

async function submitAdverseEvent({ report, sent, ...waiting }: WaitingAdverseEvent): Promise<string> {
  // Where nothing gets through this fails first, and the report surely hasn't arrived.
  await callAppRpc('current_user_id');
  const age = serverNow().getTime() - momentOf(waiting.at, waiting).getTime();
  const p_description =
    (age < sameReport && sent) || noteOfWaiting(pickLocalized, waiting, report.p_description, longestReport);
  const isThis = ({ client_id }: WaitingAdverseEvent) => client_id === waiting.client_id;
  await keptQueue<WaitingAdverseEvent>(name)
    .change((mine) => mine.map((each) => (isThis(each) ? { ...each, sent: p_description } : each)))
    .catch(() => {});
  const { advice_key } = await callAppRpc('report_adverse_event', { ...report, p_description });
  // A medicine that has harmed her is no longer to be taken.
  void renewMedicines(currentHolders(), report.p_patient);
  return advice_key;
}

export const writtenAdverseEvent = (report: Report): WaitingAdverseEvent => ({
  client_id: crypto.randomUUID(),
  _patient: report.p_patient,
  report,
  isGrave: report.p_severity === 'SEVERE',
  ...datedNow(),
});

/** Answers the key of the advice. */
export const AdverseEventOutbox = answeredOutbox(name, submitAdverseEvent);
