/**
 * What is kept on this phone for one person, and what a sign-out that she asks for does with it. It stands here
 * as plain names because most capabilities haven't been loaded by then; each adds its own. A session that ended by
 * itself removes nothing, and encrypted files always go with a sign-out.
 */
export const keptNames = {
  'tuvela.onboarding': 'removed',
  'tuvela.home_summary': 'removed',
  'tuvela.second_factor_key.v1': 'removed',
  'tuvela.sent_phone_code.v1': 'removed',
  'tuvela.connect_outbox.v1': 'removed',
  'tuvela.connect_drafts.v1': 'removed',
  'tuvela.measurement_outbox.v1': 'removed',
  'tuvela.photo_outbox.v1': 'removed',
  /** Measurements can't be made once more; they are sent when their owner is back. */
  'tuvela.smart_session_outbox.v1': 'waits',
  'tuvela.maternity.lmp': 'removed',
  'tuvela.emergency_alert.v1': 'removed',
  /** There is no other code as long as that payment waits; nobody but its owner sees it. */
  'tuvela.agent_payment.v1': 'waits',
} as const satisfies Record<`tuvela.${string}`, 'removed' | 'waits'>;

export type KeptName = keyof typeof keptNames;
