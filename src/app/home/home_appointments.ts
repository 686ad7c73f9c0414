import { queryOptions } from '@tanstack/react-query';
import { closesAfter } from '../../../contract/appointments';
import { readBackendClient } from '../../core/backend/backend';
import { realTime, serverNow } from '../../core/state/server_clock';
import { dayFrom, formatIsoDate } from '../../core/text/dates';
import { type Appointment, parseAppointment } from '../../features/appointments/appointments';

interface Wanted {
  from: Date;
  until?: Date;
  limit?: number;
}

/**
 * The appointments that still stand, in order of time: those that a professional has with patients, or those that she
 * and her children go to. The common list begins with the latest ones and ends after a hundred, where a busy practice
 * would miss today's.
 */
async function readStanding(
  userId: string,
  isPractice: boolean,
  { from, until, limit = 100 }: Wanted,
): Promise<Appointment[]> {
  const { rest } = await readBackendClient();
  let rows = rest
    .from('appointments')
    .select('*')
    .gte('starts_at', from.toISOString())
    .notIn('status', ['cancelled', 'completed', 'no_show']);
  rows = isPractice ? rows.eq('practitioner_user_id', userId) : rows.neq('practitioner_user_id', userId);
  if (until) rows = rows.lt('starts_at', until.toISOString());
  const { data, error } = await rows.order('starts_at').limit(limit);
  if (error) throw error;
  return data.map((row) => parseAppointment({ ...row }));
}

/** Other pages change appointments, so each look at the home page asks again. */
const readAtEachShowing = { staleTime: 0 };

/** How many patients have asked a professional for an hour and wait for her answer; those of right now stand apart. */
export const askedAppointmentsProvider = (userId: string) =>
  queryOptions({
    queryKey: ['appointments', 'asked', userId],
    async queryFn() {
      const { rest } = await readBackendClient();
      const { data } = await rest
        .from('appointments')
        .select('id')
        .eq('practitioner_user_id', userId)
        .eq('status', 'requested')
        .eq('immediate', false)
        .gte('starts_at', serverNow().toISOString())
        .throwOnError();
      return data.length;
    },
    ...readAtEachShowing,
  });

/** Those that she and her children go to next. Whoever hasn't confirmed at the hour can still do so. */
export const familyAppointmentsProvider = (userId: string) =>
  queryOptions({
    queryKey: ['appointments', 'family', userId],
    queryFn: () =>
      readStanding(userId, false, {
        from: new Date(serverNow().getTime() - closesAfter * 60_000),
        limit: 20,
      }),
    ...readAtEachShowing,
  });

/** The patient's own next one; null without any. */
export const nextAppointmentProvider = (userId: string, patientId: string) =>
  queryOptions({
    ...familyAppointmentsProvider(userId),
    select: (appointments) =>
      appointments.find((each) => each.patientId === patientId && each.startsAt > serverNow()) ?? null,
  });

/** Whom a professional sees on a day of the phone's own calendar. */
export const agendaProvider = (userId: string, day: Date) =>
  queryOptions({
    queryKey: ['appointments', 'agenda', userId, formatIsoDate(day)],
    queryFn: () => {
      const from = realTime(dayFrom(day, 0));
      const until = realTime(dayFrom(day, 1));
      return readStanding(userId, true, { from, until });
    },
    ...readAtEachShowing,
  });
