export interface NotificationProcedures {
  unread_notification_count: { answer: number };
  mark_notification_read: { params: { p_id: string }; answer: null };
  mark_all_notifications_read: { answer: null };
  my_notification_display: { answer: { show_message_preview: boolean | null } };
  set_notification_display: { params: { p_preview: boolean }; answer: null };
}

export interface NotificationTables {
  notifications: NotificationTableRow;
}

export interface NotificationTableRow {
  id: string;
  category: string;
  /** "normal", "urgent" or "critical". */
  priority: string | null;
  title_key: string;
  payload: Record<string, unknown> | null;
  /** An instant, with all the digits by which two rows can differ. */
  created_at: string;
  read_at: string | null;
}
