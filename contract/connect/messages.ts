export interface MessageProcedures {
  /** The unread messages of all conversations. */
  my_unread_total: { answer: number | null };
}
