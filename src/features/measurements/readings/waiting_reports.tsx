import { queryOptions, useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import { failureSentence } from '../../../core/errors/refusal';
import { showErrorSnack } from '../../../core/navigation/snack';
import type { AnsweredOutbox, WaitingReport } from '../../../core/offline/answered_outbox';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { DangerNote } from './danger_note';

const waitingProvider = <Report extends WaitingReport>(
  reports: AnsweredOutbox<Report>,
  patientId: string | null,
) =>
  queryOptions({
    queryKey: [reports.name, patientId],
    queryFn: async () => (await reports.read()).filter(({ _patient }) => _patient === patientId).reverse(),
    staleTime: 0,
  });

interface WaitingReportsProps<Report extends WaitingReport> {
  of: AnsweredOutbox<Report>;
  patientId: string | null;
  /** What she has told, line by line. */
  told: (report: Report) => (string | null)[];
}

/** What a patient has told, and nobody knows yet. */
export function WaitingReports<Report extends WaitingReport>({
  of: reports,
  patientId,
  told,
}: WaitingReportsProps<Report>) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const holders = useQueryClient();
  const { data: waiting = [] } = useQuery(waitingProvider(reports, patientId));
  useEffect(
    () => reports.onChange(() => void holders.invalidateQueries(waitingProvider(reports, patientId))),
    [holders, reports, patientId],
  );
  const send = useMutation({
    mutationFn: (id: string) => reports.retry(({ client_id }) => client_id === id),
    onSettled: () => holders.invalidateQueries(waitingProvider(reports, patientId)),
    onError: showErrorSnack,
  });
  const remove = async (id: string, about: string) => {
    const isSure = await confirmAction({
      title: pickLocalized('Supprimer cette déclaration ?', 'Delete this report?'),
      about,
      text: pickLocalized("Votre équipe soignante n'en saura rien.", 'Your care team will never hear of it.'),
      confirmLabel: pickLocalized('Supprimer', 'Delete'),
      danger: true,
    });
    if (isSure) await reports.discard(id).catch(showErrorSnack);
  };
  return waiting.map((entry) => {
    const { client_id: id, at, isGrave, rejected_code } = entry;
    return (
      <ItemCard
        key={id}
        leading={<IcRoundCloudOff />}
        tone={isGrave || rejected_code ? 'red' : 'orange'}
        alarming={isGrave}
        title={pickLocalized("Pas encore envoyé : personne n'est prévenu", 'Not sent yet: nobody knows')}
        subtitle={[format.moment(at), ...told(entry)].filter(Boolean).join('\n')}
      >
        {isGrave && (
          <DangerNote
            text={pickLocalized(
              "N'attendez pas le réseau : appelez votre équipe soignante, ou allez à l'hôpital maintenant.",
              "Don't wait for the network: call your care team, or go to the hospital now.",
            )}
          />
        )}
        <p>
          {rejected_code
            ? text(failureSentence(reports.failureOf(entry)))
            : pickLocalized(
                'Sera envoyé dès que le réseau revient.',
                'Will be sent once there is a network.',
              )}
        </p>
        <TextButton
          label={pickLocalized('Envoyer maintenant', 'Send now')}
          busy={send.isPending && send.variables === id}
          onPress={() => send.mutate(id)}
        />
        <TextButton
          label={pickLocalized('Supprimer', 'Delete')}
          onPress={() => remove(id, format.moment(at))}
        />
      </ItemCard>
    );
  });
}
