import type { NotificationTables } from '../../contract/connect/notifications';
import type { Views } from '../engine/implementation';

export const notificationViews: Views<NotificationTables> = {
  notifications: (caller, tables) =>
    tables.notifications
      .where((notification) => notification.userId === caller.userId)
      .map(({ id, category, priority, titleKey, payload, createdAt, readAt }) => ({
        id,
        category,
        priority,
        title_key: titleKey,
        payload,
        created_at: createdAt,
        read_at: readAt,
      })),
};
