import { useQuery } from '@tanstack/react-query';
import { WithKeptAnswers } from '../../../core/form/kept_answers';
import { usePickLocalized } from '../../../core/text/language';
import { ScreenRecordingGuard } from '../../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { useReadAtOpening } from '../../../core/ui/pages/use_read_at_opening';
import { ConsultationRecordsRepository } from '../consultation_records_repository';
import { heldAppointmentProvider, isAtPractice } from '../held_appointment';
import { RefusableContent } from '../refusable_content';
import { myReportsProvider } from './my_reports';
import { ReportForm } from './report_form';

/** Where a professional writes and signs the report of one consultation. */
export function ConsultationReportEditor({ appointmentId }: { appointmentId: string }) {
  const pickLocalized = usePickLocalized();
  const draft = useReadAtOpening('start_report_draft', () =>
    ConsultationRecordsRepository.startReportDraft(appointmentId),
  );
  // The draft itself doesn't say whose it is.
  const { data: reports } = useQuery({ ...myReportsProvider, enabled: draft.isSuccess });
  const patient = reports?.find(({ appointment_id }) => appointment_id === appointmentId)?.patient;
  const { data: appointment } = useQuery(heldAppointmentProvider(appointmentId));
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={pickLocalized('Rapport de consultation', 'Consultation report')}
        subtitle={patient}
        wide
      >
        <RefusableContent of={draft}>
          {(known) => (
            <WithKeptAnswers
              of={`report ${appointmentId}`}
              waiting={<Spinner label={pickLocalized('Chargement…', 'Loading…')} />}
            >
              {(answers) => (
                <ReportForm
                  key={draft.dataUpdatedAt}
                  appointmentId={appointmentId}
                  patientId={appointment?.patient_id ?? null}
                  draft={known}
                  isTranscribed={!isAtPractice(appointment)}
                  readAgain={draft.refetch}
                  {...answers}
                />
              )}
            </WithKeptAnswers>
          )}
        </RefusableContent>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}
