import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { toAppError } from '../../../core/errors/app_error';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { SwitchRow } from '../../../core/ui/fields/switch_row';
import { Card } from '../../../core/ui/lists/card';
import { messagePreviewProvider } from './notification_service';

export function MessagePreviewSetting() {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const holders = useQueryClient();
  const { data: isShown, error } = useQuery(messagePreviewProvider);
  const show = (preview: boolean) => holders.setQueryData(messagePreviewProvider.queryKey, preview);
  const { mutate: setMessagePreview } = useMutation({
    mutationFn: (preview: boolean) => callAppRpc('set_notification_display', { p_preview: preview }),
    // One after the other, so that the last choice is the one that holds.
    scope: { id: 'set_notification_display' },
    onMutate: show,
    onError: (_failure, preview) => show(!preview),
  });

  return (
    <Card>
      <SwitchRow
        label={pickLocalized(
          'Afficher le texte des messages dans les notifications',
          'Show message text in notifications',
        )}
        description={pickLocalized(
          'Désactivé : seulement « Nouveau message de … ». Activé, toute personne qui voit votre téléphone peut lire le texte. Les boutons Répondre, Appel audio et Appel vidéo sont toujours là.',
          'Off: only "New message from …". Anyone looking at your phone could read the text. Reply, Call and Video buttons are always there.',
        )}
        checked={isShown ?? false}
        disabled={isShown === undefined}
        onChange={setMessagePreview}
        error={isShown === undefined && error ? toAppError(error).messageIn(language) : null}
      />
    </Card>
  );
}
