import { useQueryClient } from '@tanstack/react-query';
import { Activity, useEffect, useState } from 'react';
import { useStore } from 'zustand';
import type { DirectoryRow } from '../../../contract/care_team';
import { isSureRefusal } from '../../core/errors/refusal';
import { type KeptAnswers, WithKeptAnswers } from '../../core/form/kept_answers';
import { useAnswersOfVisit } from '../../core/form/unsaved_answers';
import { usePage, usePageStep } from '../../core/navigation/page_context';
import { isPageOpen, popOrGo, pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { firstTwoLetters } from '../../core/text/names';
import { useWording } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { ItemCard } from '../../core/ui/lists/item_card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { Spinner } from '../../core/ui/pages/spinner';
import { useStepHeading } from '../../core/ui/pages/use_step_heading';
import { aboutDoctor } from '../care_team/doctor_row';
import { rememberAskedDoctor } from './asked_doctors';
import { BookingDoctorSearch } from './booking_doctor_search';
import { type ChosenDoctor, useChosenDoctor } from './chosen_doctor';
import { createBooking } from './create_booking';
import { FailedRequest } from './failed_request';
import { ForWhom, type ForWhomChosen } from './for_whom';
import { SlotChoice } from './slot_choice';
import { type ChosenSlot, SlotRequestDialog } from './slot_request_dialog';

interface AppointmentBookingPageProps {
  /** For whom somebody books, where the address says so. */
  patientId: string | null;
  /** A doctor who has been chosen already. */
  preselected: ChosenDoctor | null;
}

/** What is still there when the phone has lost the page. */
interface BookingChoice {
  doctor?: DirectoryRow | null;
  reason?: string;
}

const title = ['Prendre rendez-vous', 'Book an appointment'] as const;

/** Chooses a doctor, then one of her free slots, and asks her for it. */
export function AppointmentBookingPage({ patientId: named, preselected }: AppointmentBookingPageProps) {
  return (
    <ForWhom named={named} at="/appointment-book" title={title}>
      {(chosen) => <AppointmentBookingFor key={chosen.patientId} {...chosen} preselected={preselected} />}
    </ForWhom>
  );
}

function AppointmentBookingFor({
  preselected,
  ...forWhom
}: ForWhomChosen & Pick<AppointmentBookingPageProps, 'preselected'>) {
  const text = useWording();
  const doctor = useChosenDoctor(preselected);
  if (doctor === undefined)
    return (
      <SimplePage title={text(title)}>
        <Spinner />
      </SimplePage>
    );
  return (
    <WithKeptAnswers of={`appointment ${forWhom.patientId}`}>
      {(answers) => <AppointmentBooking {...forWhom} preselected={doctor} {...answers} />}
    </WithKeptAnswers>
  );
}

interface AppointmentBookingProps extends ForWhomChosen, KeptAnswers {
  preselected: DirectoryRow | null;
}

function AppointmentBooking({ patientId, childName, preselected, keptAs, kept }: AppointmentBookingProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const [book] = useState(() => createBooking(holders));

  const form = useAnswersOfVisit(kept, keptAs);
  const { doctor: chosen = null }: BookingChoice = useStore(form.state, ({ values }) => values);
  const [first, setFirst] = useState(preselected);
  const [firstStep] = useState(chosen && !preselected ? 1 : 0);
  const [step, show] = usePageStep(firstStep);
  const doctor = step > 0 ? chosen : first;
  useEffect(() => {
    if (step === 0) form.change({ doctor: first });
  }, [form, step, first]);
  const heading = useStepHeading<HTMLDivElement>(doctor ? 1 : 0);
  const [failure, setFailure] = useState<unknown>(null);

  async function sendBookingRequest(slot: ChosenSlot) {
    setFailure(null);
    const send = async (reason: string | null) => {
      try {
        await book({ ...slot, patientId, reason });
        return null;
      } catch (refusal) {
        // Where only the answer was lost the slot may be hers: then the dialog stays, and asks for the same one again.
        if (!isSureRefusal(refusal) || !isPageOpen(page)) throw refusal;
        return refusal;
      }
    };
    const answer = await pushView<unknown>(
      <SlotRequestDialog slot={slot} childName={childName} form={form} send={send} />,
      'dialog',
    );
    if (answer !== true) {
      setFailure(answer ?? null);
      return;
    }
    if (doctor) void rememberAskedDoctor(doctor).catch(() => {});
    popOrGo(page, '/appointments', true);
    showMessageSnack(
      pickLocalized(
        "Demande envoyée. Le médecin doit l'accepter.",
        'Request sent. The doctor must accept it.',
      ),
    );
  }

  return (
    <SimplePage
      title={text(title)}
      subtitle={childName && pickLocalized(`Pour ${childName}`, `For ${childName}`)}
      wide={!doctor}
    >
      {failure !== null && <FailedRequest failure={failure} />}
      <div ref={heading} tabIndex={-1}>
        <SectionTitle
          title={
            doctor
              ? pickLocalized("2. Choisissez le jour et l'heure", '2. Choose the day and time')
              : pickLocalized('1. Choisissez le médecin', '1. Choose the doctor')
          }
        />
      </div>
      {/* What she has searched for is still there when she comes back. */}
      <Activity mode={doctor ? 'hidden' : 'visible'}>
        <BookingDoctorSearch
          onChoose={(found) => {
            form.change({ doctor: found });
            setFailure(null);
            show(1);
          }}
        />
      </Activity>
      {doctor && (
        <>
          <ItemCard {...aboutDoctor(doctor, firstTwoLetters(doctor.name.trim().toUpperCase()))}>
            <TextButton
              label={pickLocalized('Changer', 'Change')}
              onPress={() => {
                setFirst(null);
                show(0);
              }}
            />
          </ItemCard>
          <SlotChoice key={doctor.user_id} doctor={doctor} onChoose={sendBookingRequest} />
        </>
      )}
    </SimplePage>
  );
}
