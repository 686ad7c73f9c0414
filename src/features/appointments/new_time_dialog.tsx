import { useQueryClient } from '@tanstack/react-query';
import type { ConsultationMode } from '../../../contract/appointments';
import { callAppRpc } from '../../core/backend/backend';
import type { JsonMap } from '../../core/backend/json_map';
import { Refusal, refusalSentences } from '../../core/errors/refusal';
import { dayOf } from '../../core/form/day_answer';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { textOf } from '../../core/form/text_answer';
import { localNow, serverNow } from '../../core/state/server_clock';
import { dayFrom, formatIsoDate, parseDateText } from '../../core/text/dates';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { keepDayInRange } from '../../core/ui/fields/date_range';
import { consultationModeWords } from '../teleconsultation/consultation_modes';
import type { ActionsProps } from './appointment_actions';
import { explainAppointmentChange, useAppointmentChange } from './appointment_changes';
import { isTaken, myAppointmentsProvider } from './appointments';

const furthest = 90;

const rangeFrom = (today: Date) => ({
  first: formatIsoDate(today),
  last: formatIsoDate(dayFrom(today, furthest)),
});

const isPast = (time: string, { day }: JsonMap): boolean =>
  Number(parseDateText(`${dayOf(textOf(day))}T${time}`)) <= serverNow().getTime();

const questions = [
  { kind: 'date', name: 'day', label: 'Date', required: true, range: rangeFrom },
  {
    kind: 'time',
    name: 'time',
    label: ['Heure', 'Time'],
    required: true,
    check: (time, values) =>
      isPast(time, values) ? ['Cette heure est déjà passée.', 'This time has already passed.'] : null,
  },
  {
    kind: 'select',
    name: 'mode',
    label: ['Mode de consultation', 'Consultation mode'],
    options: consultationModeWords.options,
    required: true,
  },
  {
    kind: 'text',
    name: 'reason',
    label: ['Motif pour le patient', 'Reason for the patient'],
    required: true,
  },
] as const satisfies Questions;

const explain = refusalSentences(
  {
    SLOT_ALREADY_TAKEN: [
      'Vous avez déjà un autre rendez-vous à cette heure.',
      'You already have another appointment at this time.',
    ],
  },
  explainAppointmentChange,
);

/** Suggests another day, time and mode to the patient, who then accepts or declines. */
export function NewTimeDialog({ appointment, about }: ActionsProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { change } = useAppointmentChange();
  const { id, startsAt, mode, practitionerUserId } = appointment;
  const holders = useQueryClient();
  const now = localNow();
  const day = formatIsoDate(startsAt > now ? startsAt : dayFrom(now, 1));
  return (
    <FormDialog
      name="new time"
      about={id}
      title={pickLocalized('Proposer une autre date', 'Suggest another date')}
      subject={about}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      questions={questions}
      start={{
        day: keepDayInRange(day, rangeFrom(now)),
        time: format.time(startsAt),
        mode: mode as ConsultationMode,
      }}
      isReady={({ reason }) => reason !== ''}
      explain={explain}
      save={async ({ day, time, mode, reason }) => {
        const newStart = new Date(`${day}T${time}`);
        const known = [practitionerUserId, null].flatMap(
          (of) => holders.getQueryData(myAppointmentsProvider(of).queryKey) ?? [],
        );
        if (isTaken(newStart, appointment, known)) throw new Refusal('SLOT_ALREADY_TAKEN');
        return change(
          () =>
            callAppRpc('propose_appointment_change', {
              p_appt: id,
              p_new_start: newStart.toISOString(),
              p_mode: mode,
              p_reason: reason,
            }),
          ['Date proposée : le patient répondra.', 'Date suggested: the patient will answer.'],
          {
            appointment,
            leadsTo: { status: 'pending', startsAt: newStart },
            text: pickLocalized(
              `Autre date proposée, ${format.fullMoment(newStart)} : ${reason}`,
              `Another time suggested, ${format.fullMoment(newStart)}: ${reason}`,
            ),
          },
        );
      }}
    />
  );
}
