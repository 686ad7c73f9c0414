import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import type { SupportRequestRow } from '../../../../contract/oncology/support';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { mySupportRequestsProvider } from './support';
import { supportHelpTypeLabel, supportRequestStatusLabel, supportStatuses } from './support_words';

/** What a patient has asked organisations for, and what they have answered. */
export function MySupportRequestsTab({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <AsyncContent
      of={useQuery(mySupportRequestsProvider(patientId))}
      isEmpty={(rows) => rows.length === 0}
      empty={pickLocalized('Aucune demande.', 'No request.')}
      emptyHint={pickLocalized(
        'Choisissez une organisation et demandez son aide : sa réponse apparaît ici.',
        'Choose an organization and ask for its help: its answer appears here.',
      )}
    >
      {(rows) => rows.map((row) => <Request key={row.id} request={row} patientId={patientId} />)}
    </AsyncContent>
  );
}

const explain = refusalSentences({
  ALREADY_DECIDED: [
    "L'organisation a répondu entre-temps : voyez où en est votre demande.",
    'The organization has answered meanwhile: see where your request stands.',
  ],
});

function Request({ request, patientId }: { request: SupportRequestRow; patientId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const holders = useQueryClient();
  const cancelSupportRequest = useMutation({
    mutationFn: () => callAppRpc('onco_support_cancel', { p_id: request.id }),
    onError: (failure) => showMessageSnack(text(explain(failure))),
    onSettled: () => holders.invalidateQueries(mySupportRequestsProvider(patientId)),
  });
  const { org, help_type, created_at, response_note, status } = request;
  return (
    <ListRow
      title={org}
      subtitle={[supportHelpTypeLabel(pickLocalized, help_type), format.date(created_at), response_note]
        .filter(Boolean)
        .join(' · ')}
      trailing={
        <StatusChip
          label={supportRequestStatusLabel(pickLocalized, status)}
          tone={supportStatuses.tone(status)}
        />
      }
      action={
        (status === 'SUBMITTED' || status === 'ACCEPTED') && (
          <TextButton
            danger
            label={pickLocalized('Annuler', 'Cancel')}
            busy={cancelSupportRequest.isPending}
            onPress={() => cancelSupportRequest.mutate()}
          />
        )
      }
    />
  );
}
