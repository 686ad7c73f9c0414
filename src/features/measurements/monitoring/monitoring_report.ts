import type { AppProcedures, ParamsOf } from '../../../../contract/backend';
import { currentHolders } from '../../../core/account/holders';
import { callAppRpc } from '../../../core/backend/backend';
import { createOnce } from '../../../core/backend/create_once';
import { medicalDocumentsProvider } from '../../record/documents/medical_documents';
import { lastThirtyDays } from './follow_up_summary';

/** Where the report then stands, also on a page below. */
const holdersOfRecord: readonly unknown[] = ['my_medical_documents', 'patient_timeline'];

/** Has the readings of a time written up in the patient's record, for her and her care team. */
export async function writeMonitoringReport(
  asked: ParamsOf<AppProcedures['generate_monitoring_report']>,
): Promise<void> {
  await callAppRpc('generate_monitoring_report', asked);
  void currentHolders().invalidateQueries({
    predicate: ({ queryKey: [name] }) => holdersOfRecord.includes(name),
  });
}

/** For so long, in milliseconds, another tap asks for no other report. */
const sameReport = 60_000;

type Writer = () => Promise<void>;

function reportOfMonth(patientId: string): Writer {
  const write = createOnce({
    holders: currentHolders(),
    list: medicalDocumentsProvider(patientId),
    rowsOf: (rows) => rows,
    madeAt: ({ created_at }) => created_at,
    // Whatever somebody has imported meanwhile is a report too.
    isSame: ({ title }, _sent: null) => /surveillance|monitoring/i.test(title),
    create: () => writeMonitoringReport({ p_patient: patientId, ...lastThirtyDays() }),
  });
  /** On its way, or just written. */
  let latest: Promise<void> | null = null;
  const forget = () => {
    latest = null;
  };
  return () => {
    latest ??= write(null).then(
      () => void setTimeout(forget, sameReport),
      (failure) => {
        forget();
        throw failure;
      },
    );
    return latest;
  };
}

/** The same for the last 30 days, once however often it is pressed, also after a lost answer or on another visit. */
export async function writeReportOfMonth(patientId: string): Promise<void> {
  const write = currentHolders().setQueryData<Writer>(
    ['report_of_month', patientId],
    (known) => known ?? reportOfMonth(patientId),
  );
  await write?.();
}
