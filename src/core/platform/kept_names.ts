/**
 * Everything that is kept on this phone under a name of its own, and what the end of a session does with it. What isn't
 * listed here can't be stored.
 */
export const keptNames = {
  'tuvela.onboarding': 'copy',
  'tuvela.home_summary': 'copy',
  'tuvela.workspace': 'copy',
  'tuvela.second_factor_key.v1': 'copy',
  'tuvela.sent_phone_code.v1': 'copy',

  'tuvela.connect_outbox.v1': 'unsent',
  'tuvela.picture_outbox.v1': 'unsent',
  'tuvela.photo_outbox.v1': 'unsent',
  'tuvela.measurement_outbox.v1': 'unsent',
  'tuvela.side_effect_outbox.v1': 'unsent',
  'tuvela.adverse_event_outbox.v1': 'unsent',
  'tuvela.dose_outbox.v1': 'unsent',
  /** Only its own page sends it. */
  'tuvela.emergency_alert.v1': 'unsent',
  /** Never sent, and nowhere else. Its text is a date; whose it is stands under the name with ":owner". */
  'tuvela.maternity.lmp': 'unsent',

  /** Of patients, whom it mustn't cost anything that a nurse signs out. */
  'tuvela.bedside_outbox.v1': 'unfinished',
  'tuvela.smart_session_outbox.v1': 'unfinished',
  'tuvela.connect_drafts.v1': 'unfinished',
  'tuvela.unsaved_answers.v1': 'unfinished',
  'tuvela.handoff_draft.v1': 'unfinished',
  'tuvela.unfinished_sign_up.v1': 'unfinished',
  'tuvela.unfinished_profile.v1': 'unfinished',
  'tuvela.unfinished_application.v1': 'unfinished',
  'tuvela.registration_draft.v2': 'unfinished',
  'tuvela.registration_wizard.v1': 'unfinished',
  'tuvela.unsent_registration_photos.v1': 'unfinished',
  /** Readings that were refused, or mean something, while nobody was looking. */
  'tuvela.refused_readings.v1': 'unfinished',
  /** Doses that somebody has recorded here, and the backend hasn't kept. */
  'tuvela.refused_doses.v1': 'unfinished',
  /** What she has seen of the check of her identity and of private doctors, which name she has asked for, and whose link is being checked: nothing else tells her the end. */
  'tuvela.seen_identity.v1': 'unfinished',
  'tuvela.asked_name.v1': 'unfinished',
  'tuvela.seen_links.v1': 'unfinished',
  /** Which agreements of her organisations she knows to have ended. */
  'tuvela.seen_agreements.v1': 'unfinished',
  'tuvela.seen_lapses.v1': 'unfinished',
  /** The names of doctors with whom she has an appointment, which holds none. */
  'tuvela.asked_doctors.v1': 'unfinished',
  /** Of invoices that aren't sent yet. */
  'tuvela.invoice_drafts.v1': 'unfinished',
  /** There is no other code as long as that payment waits. */
  'tuvela.agent_payment.v1': 'unfinished',

  'tuvela.device_id': 'phone',
  'tuvela.lock': 'phone',
  'tuvela.biometrics': 'phone',
  'tuvela.file_store_key.v1': 'phone',
  'tuvela.autostart.confirmed.v1': 'phone',
} as const satisfies Record<`tuvela.${string}`, KeptRule>;

/**
 * copy: the backend has it; it goes with every end of a session.
 * unsent: only this phone has it; it goes when its owner signs out, who is told so, and waits for her otherwise.
 * unfinished: it always waits for its owner.
 * phone: it belongs to the phone, whoever uses it.
 */
export type KeptRule = 'copy' | 'unsent' | 'unfinished' | 'phone';

export type KeptName = keyof typeof keptNames;

/** What waits there is sent by itself, and whoever comes home is told of it. */
export type OutboxName = Extract<KeptName, `${string}_outbox.v1`>;

/** What waits there goes with a sign-out, which says so first. */
export type LostOutboxName = {
  [Name in OutboxName]: (typeof keptNames)[Name] extends 'unsent' ? Name : never;
}[OutboxName];

export const namesWithRule = (rule: KeptRule): KeptName[] =>
  Object.entries(keptNames).flatMap(([name, own]) => (own === rule ? (name as KeptName) : []));

/** One of these names, or one that begins with it, such as that of what another person has left there. */
export type StorageName = KeptName | `${KeptName}${'.' | ':'}${string}`;
