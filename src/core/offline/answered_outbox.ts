import type { OutboxName } from '../platform/kept_names';
import { withTimeLimit } from '../platform/time_limit';
import { outbox } from './outbox';
import type { DatedMoment } from './written_moment';

/** What a patient tells, on this phone until the backend knows it. */
export interface WaitingReport extends DatedMoment {
  client_id: string;
  _patient: string;
  /** Somebody has to see her now. */
  isGrave: boolean;
}

/** So long a page waits for an answer before it says that the report will be sent later. */
const longestWait = 15_000;

export type AnsweredOutbox<Report extends WaitingReport> = ReturnType<typeof answeredOutbox<Report, unknown>>;

/** An outbox for reports whose answer tells what to do next. Whoever waits for it learns it, or that none has come. */
export function answeredOutbox<Report extends WaitingReport, Answer>(
  name: OutboxName,
  submit: (report: Report) => Promise<Answer>,
) {
  const answers = new Map<string, Answer>();
  const send = async (report: Report): Promise<void> => {
    answers.set(report.client_id, await submit(report));
  };
  const reports = outbox<Report>(name, {
    idOf: ({ client_id }) => client_id,
    groupOf: ({ _patient }) => _patient,
    async send([report]) {
      await send(report);
      return [];
    },
  });
  return {
    name,
    ...reports,

    /** A phone without room for it sends it at once. */
    keep: (written: Report): Promise<void> => reports.add(written).catch(() => send(written)),

    /** Sends what was kept before: what was answered, undefined where another tab has heard it, null while it is here. */
    async sendNow(id: string, wait = longestWait): Promise<Answer | null | undefined> {
      await withTimeLimit(reports.flush(), wait).catch(() => {});
      const isHere = (await reports.read()).some(({ client_id }) => client_id === id);
      return isHere ? null : answers.get(id);
    },
  };
}
