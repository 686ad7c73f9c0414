import type { NotificationProcedures } from '../../contract/connect/notifications';
import type { Implementation } from '../engine/implementation';
import type { Tables } from '../tables';

const unreadNotifications = (tables: Tables, userId: string) =>
  tables.notifications.where((each) => each.userId === userId && each.readAt === null);

export const notificationProcedures: Implementation<NotificationProcedures> = {
  unread_notification_count: (_params, caller, tables) =>
    unreadNotifications(tables, caller.mustBeSignedIn()).length,

  mark_notification_read({ p_id }, caller, tables, { clock }) {
    const notification = tables.notifications.mustGet(p_id);
    caller.must(notification.userId === caller.userId);
    if (!notification.readAt) tables.notifications.update(p_id, { readAt: clock.now() });
    return null;
  },

  mark_all_notifications_read(_params, caller, tables, { clock }) {
    for (const { id } of unreadNotifications(tables, caller.mustBeSignedIn())) {
      tables.notifications.update(id, { readAt: clock.now() });
    }
    return null;
  },

  my_notification_display(_params, caller, tables) {
    const display = tables.notificationDisplays.get(caller.mustBeSignedIn());
    return { show_message_preview: display?.showsMessagePreview ?? false };
  },

  set_notification_display({ p_preview: showsMessagePreview }, caller, tables) {
    const id = caller.mustBeSignedIn();
    if (tables.notificationDisplays.get(id)) tables.notificationDisplays.update(id, { showsMessagePreview });
    else tables.notificationDisplays.insert({ id, showsMessagePreview });
    return null;
  },
};
