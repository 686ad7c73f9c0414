import { queryOptions, useQuery } from '@tanstack/react-query';
import IcRoundNotificationsActive from '~icons/ic/round-notifications-active';
import { answeredWithin } from '../../../contract/appointments';
import { sessionProvider } from '../../core/account/session';
import { readBackendClient } from '../../core/backend/backend';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { type Appointment, parseAppointment } from '../../features/appointments/appointments';
import { PromptCard } from './prompt_card';

/** The patients who have asked a doctor for a consultation right now, and wait for her answer. */
const waitingPatientsProvider = (userId: string) =>
  queryOptions({
    queryKey: ['appointments', 'waiting', userId],
    queryFn: async () => {
      const { rest } = await readBackendClient();
      const { data } = await rest
        .from('appointments')
        .select('*')
        .eq('practitioner_user_id', userId)
        .eq('immediate', true)
        .eq('status', 'requested')
        .order('starts_at')
        .throwOnError();
      return data.map((row) => parseAppointment({ ...row }));
    },
    refetchInterval: 30_000,
    refetchOnWindowFocus: 'always',
    staleTime: 0,
  });

/** Somebody who asks for a doctor right now stands above everything else. */
export function WaitingPatients() {
  const userId = sessionProvider((session) => session.userId) ?? '';
  const { data: requests = [] } = useQuery(waitingPatientsProvider(userId));
  return requests.map((request) => <WaitingPatient key={request.id} {...request} />);
}

function WaitingPatient({ startsAt, reason }: Appointment) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const until = format.time(new Date(startsAt.getTime() + answeredWithin * 60_000));
  const answer = pickLocalized(`Répondez avant ${until}`, `Answer before ${until}`);
  return (
    <PromptCard
      icon={<IcRoundNotificationsActive />}
      tone="red"
      urgent
      title={pickLocalized('Un patient veut vous voir maintenant', 'A patient wants to see you now')}
      subtitle={[answer, reason].filter(Boolean).join(' • ')}
      onPress={() => push('/pro/agenda')}
    />
  );
}
