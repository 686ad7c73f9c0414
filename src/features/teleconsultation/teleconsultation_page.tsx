import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useOnboardingState } from '../../core/account/onboarding';
import { useRepresentedNames } from '../../core/account/represented_names';
import { useBackGuard, usePage, useWhileOpen } from '../../core/navigation/page_context';
import { keepOpen, popOrGo } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { ScreenRecordingGuard } from '../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { askToHangUp } from '../calls/ask_to_hang_up';
import { isAtPractice } from './held_appointment';
import { Meeting } from './meeting';
import { PatientName } from './patient_name';
import { createTeleconsultation } from './teleconsultation';
import { upcomingConsultationsProvider } from './upcoming_consultations';

/** How often a patient who waits learns whether the doctor is there, in milliseconds. */
const lookedForDoctorAfter = 10_000;

/** Where a patient's side and a professional meet: consent to a transcript, the call, and its end. */
export function TeleconsultationPage({ appointmentId }: { appointmentId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const page = usePage();
  const [consultation] = useState(() => createTeleconsultation(appointmentId, holders));
  useWhileOpen(consultation.open);
  useWhileOpen(() =>
    keepOpen(page, (leave) => (consultation.presence.getState().room ? void askToHangUp(leave) : leave())),
  );
  const { data, error, ...read } = useQuery(consultation.transcriptionStateProvider);
  const held = useQuery(consultation.appointmentProvider);
  const isTalking = consultation.presence(({ room }) => room != null);
  const upcoming = useQuery({
    ...upcomingConsultationsProvider,
    refetchInterval: data?.isPractitioner === false && !isTalking && lookedForDoctorAfter,
  });
  const { other, hasStarted = false } = upcoming.data?.find(({ id }) => id === appointmentId) ?? {};
  const ownId = useOnboardingState()?.patientId;
  const patientId = held.data?.patient_id ?? '';
  // A mother may have a consultation of her own on the same day.
  const isForChild = data?.isPractitioner === false && patientId !== '' && patientId !== ownId;
  const childName = useRepresentedNames(isForChild).get(patientId);
  // Where they meet decides what is offered; a line that fails doesn't keep them from the call.
  const isPlaceKnown = held.isFetched || held.failureCount > 0;
  // A swipe from the edge of the screen mustn't end what somebody has waited for all day.
  useBackGuard(() => {
    if (isTalking) void askToHangUp(() => popOrGo(page, '/'));
    return isTalking;
  });

  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={
          isAtPractice(held.data) ? 'Consultation' : pickLocalized('Téléconsultation', 'Teleconsultation')
        }
        subtitle={
          [isForChild && childName, other].filter(Boolean).join(' · ') ||
          (data?.isPractitioner && held.data && <PatientName patientId={held.data.patient_id} />)
        }
        automaticNavigation={!isTalking}
        wide={data?.isPractitioner}
      >
        {/* It is read every few seconds: a read that fails now and then is nothing to tell. */}
        <AsyncContent of={{ ...read, data: isPlaceKnown ? data : undefined, error: data ? null : error }}>
          {(state) => (
            <Meeting
              appointmentId={appointmentId}
              consultation={consultation}
              state={state}
              appointment={held.data}
              other={other}
              hasStarted={hasStarted}
            />
          )}
        </AsyncContent>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}
