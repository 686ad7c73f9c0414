import { type QueryClient, queryOptions } from '@tanstack/react-query';
import { type AppointmentRow, closesAfter } from '../../../contract/appointments';
import { readBackendClient } from '../../core/backend/backend';
import { fieldsOf, type JsonMap } from '../../core/backend/json_map';
import type { SelectQuestion } from '../../core/form/form_item';
import { serverNow } from '../../core/state/server_clock';
import { parseDateText } from '../../core/text/dates';
import type { Format } from '../../core/text/use_format';
import { vocabulary } from '../../core/text/vocabulary';
import { consultationModeWords } from '../teleconsultation/consultation_modes';
import { upcomingConsultationsProvider } from '../teleconsultation/upcoming_consultations';

export interface Appointment {
  id: string;
  /** "requested", "pending", "accepted", "confirmed", "cancelled", "completed" or "no_show". */
  status: string;
  /** "VIDEO", "AUDIO" or "IN_PERSON". */
  mode: string;
  startsAt: Date;
  patientId: string;
  practitionerUserId: string;
  reason: string | null;
  /** Asked for at once instead of booked. */
  immediate: boolean;
}

export function parseAppointment(row: JsonMap): Appointment {
  const { requiredText, text, flag } = fieldsOf<AppointmentRow>(row);
  const startsAt = parseDateText(requiredText('starts_at'));
  if (!startsAt) throw new TypeError('"starts_at" is no instant');
  return {
    id: requiredText('id'),
    status: requiredText('status'),
    mode: requiredText('mode'),
    startsAt,
    patientId: requiredText('patient_id'),
    practitionerUserId: requiredText('practitioner_user_id'),
    reason: text('reason'),
    immediate: flag('immediate'),
  };
}

/** Whether its hour has come. A request for right now has none: it waits for its answer. */
export const hasBegun = ({ startsAt, status, immediate }: Appointment): boolean =>
  startsAt <= serverNow() && !(immediate && status === 'requested');

export const isOver = ({ status }: Appointment): boolean =>
  status === 'cancelled' || status === 'completed' || status === 'no_show';

/** Whether the professional sees somebody else at that hour. Patients are offered free ones alone, she may name any. */
export const isTaken = (
  start: Date,
  { id, practitionerUserId }: Appointment,
  known: readonly Appointment[],
): boolean =>
  known.some(
    (other) =>
      other.id !== id &&
      other.practitionerUserId === practitionerUserId &&
      !isOver(other) &&
      Number(other.startsAt) === Number(start),
  );

/** Whether it takes place only if the patient confirms it. */
export const awaitsPatient = ({ status }: Appointment): boolean =>
  status === 'pending' || status === 'accepted';

/** What the other side has done its part for; a request for right now first, as it ends after minutes. */
export const awaitingAnswerOf = (
  userId: string | null,
  appointments: readonly Appointment[],
): Appointment[] =>
  appointments
    .filter((each) =>
      each.practitionerUserId === userId ? each.status === 'requested' : awaitsPatient(each),
    )
    .filter(({ startsAt }) => Number(serverNow()) - Number(startsAt) < closesAfter * 60_000)
    .sort(
      (one, other) =>
        Number(other.immediate) - Number(one.immediate) || Number(one.startsAt) - Number(other.startsAt),
    );

const day = 86_400_000;
const rowsPerRead = 100;

export const AppointmentsRepository = {
  /**
   * From yesterday at this time on, the latest start first; a professional's own when they are named. It is read to its
   * end, where a busy professional has today's.
   */
  async listAppointments(practitionerUserId: string | null = null): Promise<Appointment[]> {
    const { rest } = await readBackendClient();
    const yesterday = new Date(serverNow().getTime() - day).toISOString();
    // By their id, as one that comes in between moves the others into the next read.
    const found = new Map<string, Appointment>();
    for (let first = 0; ; first += rowsPerRead) {
      let rows = rest.from('appointments').select('*').gte('starts_at', yesterday);
      if (practitionerUserId != null) rows = rows.eq('practitioner_user_id', practitionerUserId);
      const { data } = await rows
        .order('starts_at', { ascending: false, nullsFirst: false })
        .order('id')
        .range(first, first + rowsPerRead - 1)
        .throwOnError();
      for (const row of data) found.set(row.id, parseAppointment({ ...row }));
      if (data.length < rowsPerRead) return [...found.values()];
    }
  },
};

/** The person's appointments; those in which a professional sees patients when their user id is given. */
export const myAppointmentsProvider = (practitionerUserId: string | null) =>
  queryOptions({
    queryKey: ['appointments', practitionerUserId],
    queryFn: () => AppointmentsRepository.listAppointments(practitionerUserId),
    // The other side answers in the meantime, so each look at the list asks again.
    staleTime: 0,
    refetchOnWindowFocus: true,
  });

/** Reads again whatever shows appointments, on every page. */
export async function renewAppointments(holders: QueryClient): Promise<void> {
  await Promise.all(
    [['appointments'], upcomingConsultationsProvider.queryKey].map((queryKey) =>
      holders.invalidateQueries({ queryKey }),
    ),
  );
}

const { VIDEO, AUDIO } = consultationModeWords.options;

/** For a consultation right now, which nobody travels to. */
export const remoteModeQuestion = {
  kind: 'select',
  look: 'segments',
  name: 'mode',
  label: ['Mode de consultation', 'Consultation mode'],
  options: { VIDEO, AUDIO },
  assumed: 'VIDEO',
} as const satisfies SelectQuestion;

const appointmentStatuses = vocabulary(
  {
    requested: ['Demandé', 'Requested'],
    pending: ['À confirmer (horaire modifié)', 'To confirm (time changed)'],
    accepted: ['Accepté — à confirmer', 'Accepted — please confirm'],
    confirmed: ['Confirmé', 'Confirmed'],
    cancelled: ['Annulé', 'Cancelled'],
    completed: ['Terminé', 'Completed'],
    no_show: ['Absence', 'No-show'],
  },
  'no_show',
);

export const appointmentStatusLabel = appointmentStatuses.label;

/** Who goes to a practice and who waits there may live by two clocks, so the hour names the phone's zone. */
export const zoneAtPractice = (format: Format, mode: string, startsAt: Date): string =>
  mode === 'IN_PERSON' ? format.zone(startsAt) : '';
