/**
 * Whether the service refuses a mail only because the same person has just got one, which is still good. With the same
 * code it says that nobody gets mails for now.
 */
export const hasJustGotMail = (refusal: unknown): boolean =>
  refusal instanceof Error && refusal.message.includes('only request this after');
