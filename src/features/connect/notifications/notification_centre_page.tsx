import { useInfiniteQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundDoneAll from '~icons/ic/round-done-all';
import IcRoundNotificationsOff from '~icons/ic/round-notifications-off';
import { useWhileOpen } from '../../../core/navigation/page_context';
import { pushStatusProvider } from '../../../core/push/push_status';
import { keepNewestPage } from '../../../core/state/newest_page';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Card } from '../../../core/ui/lists/card';
import { MoreRows } from '../../../core/ui/lists/more_rows';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { MessagePreviewSetting } from './message_preview_setting';
import { notificationsProvider, useNotificationActions } from './notification_centre';
import { NotificationLine } from './notification_line';
import { messagePreviewProvider } from './notification_service';

export function NotificationCentrePage() {
  const pickLocalized = usePickLocalized();
  const pushStatus = pushStatusProvider(({ status }) => status);
  const notifications = useInfiniteQuery(notificationsProvider);
  const holders = useQueryClient();
  const { markRead, markAllNotificationsRead } = useNotificationActions();
  const forgetOlder = () => keepNewestPage(holders, notificationsProvider.queryKey);
  useWhileOpen(() => forgetOlder);

  const { data, error, isFetching, isFetchingNextPage, isFetchNextPageError, refetch } = notifications;
  const rows = data?.pages.flat();
  const loadNotificationCentre = () => {
    forgetOlder();
    return Promise.all([refetch(), holders.invalidateQueries(messagePreviewProvider)]);
  };

  return (
    <SimplePage
      title="Notifications"
      icons={
        rows?.some((row) => !row.read) && (
          <IconButton
            label={pickLocalized('Tout marquer comme lu', 'Mark all as read')}
            icon={<IcRoundDoneAll />}
            disabled={markAllNotificationsRead.isPending}
            onPress={markAllNotificationsRead.mutate}
          />
        )
      }
      onRefresh={loadNotificationCentre}
    >
      {pushStatus === 'active' ? (
        <MessagePreviewSetting />
      ) : (
        <PhoneAlertsNote isDenied={pushStatus === 'permissionDenied'} />
      )}
      <AsyncContent
        of={{
          data: rows,
          // What concerns only the older ones stands at the end of the list.
          error: isFetchNextPageError ? null : error,
          isFetching: isFetching && !isFetchingNextPage,
          refetch: loadNotificationCentre,
        }}
        isEmpty={(all) => all.length === 0}
        empty={pickLocalized('Aucune notification.', 'No notifications.')}
        emptyHint={pickLocalized(
          'Vos messages, rendez-vous et résultats sont annoncés ici.',
          'Your messages, appointments and results are announced here.',
        )}
      >
        {(all) => (
          <>
            <Card>
              {all.map((row) => (
                <NotificationLine key={row.id} row={row} markRead={markRead} />
              ))}
            </Card>
            <MoreRows of={notifications} />
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function PhoneAlertsNote({ isDenied }: { isDenied: boolean }) {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcRoundNotificationsOff />} tone="amber">
      {isDenied
        ? pickLocalized(
            "Notifications du téléphone refusées : autorisez-les dans les réglages pour être prévenu hors de l'application.",
            'Phone notifications denied: allow them in the settings to be alerted outside the app.',
          )
        : pickLocalized(
            "Les notifications n'arrivent que dans cette boîte : les alertes sur le téléphone ne sont pas encore actives.",
            'Notifications only arrive in this inbox: phone alerts are not active yet.',
          )}
    </InfoNote>
  );
}
