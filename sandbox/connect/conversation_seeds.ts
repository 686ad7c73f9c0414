import type { AccountKind } from '../../contract/account';
import type { CallType } from '../../contract/calls';
import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import type { Shift } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { messageInstant } from './conversations';
import type { Conversation } from './tables';
import { toneOf } from './tone';

export const seedConversationId = (name: string): string => seedId(`conversation ${name}`);

const seedMemberId = (name: string, userId: string) => seedId(`member ${name} ${userId}`);
const seedMessageId = (name: string, index: number) => seedId(`message ${name} ${index}`);

export type Line = [senderUserId: string, when: Shift, body: string];

type Details = Pick<Conversation, 'context' | 'subject'> &
  Partial<Pick<Conversation, 'patientId' | 'status'>>;

/** The oldest line first; all who have written take part. Only their senders have seen the last `unseen` lines. */
export function seedConversation(
  { tables, clock }: World,
  name: string,
  details: Details,
  lines: Line[],
  unseen = 0,
): string {
  const id = seedConversationId(name);
  const memberIds = [...new Set(lines.map(([senderUserId]) => senderUserId))];
  const createdAt = clock.now(lines[0]?.[1]);
  tables.conversations.insert({ patientId: null, status: 'OPEN', ...details, id, createdAt });
  for (const userId of memberIds) {
    tables.conversationMembers.insert({
      id: seedMemberId(name, userId),
      conversationId: id,
      userId,
      joinedAt: createdAt,
      leftAt: null,
    });
  }
  for (const [index, [senderUserId, when, body]] of lines.entries()) {
    const others = memberIds.filter((userId) => userId !== senderUserId);
    tables.messages.insert({
      id: seedMessageId(name, index),
      conversationId: id,
      senderUserId,
      type: 'TEXT',
      body,
      clientMessageId: null,
      deliveredTo: others,
      readBy: index < lines.length - unseen ? others : [],
      createdAt: messageInstant(tables, clock.now(when)),
      editedAt: null,
      deletedAt: null,
    });
  }
  return id;
}

/** A call that is long over; without a length nobody has answered it. */
export function seedCall(
  { tables, clock }: World,
  conversationId: string,
  callerUserId: string,
  when: Shift,
  type: CallType,
  seconds: number | null,
): void {
  const startedAt = clock.now(when);
  tables.calls.insert({
    id: seedId(`call ${conversationId} ${JSON.stringify(when)}`),
    conversationId,
    callerUserId,
    type,
    status: seconds === null ? 'MISSED' : 'ENDED',
    clientCallId: null,
    startedAt,
    acceptedAt: seconds === null ? null : startedAt,
    seconds,
    endReason: null,
  });
}

/** What people have written to each other lately. */
export function seedConversations(world: World): void {
  const { tables, clock } = world;
  const conversation = (name: string, details: Details, lines: Line[], unseen?: number) =>
    seedConversation(world, name, details, lines, unseen);

  const by = (sender: AccountKind, when: Shift, body: string): Line => [seedUserId(sender), when, body];
  const joséphine = seedDoctorId('Joséphine');

  conversation(
    'PATIENT DOCTOR',
    { context: 'PATIENT_CARE', subject: 'Suivi de la tension', patientId: seedId('patient PATIENT') },
    [
      by('PATIENT', { days: -2 }, 'Bonjour docteur, ma tension était à 13/8 ce matin.'),
      by('DOCTOR', { days: -2, minutes: 25 }, 'Bonjour Grâce. C’est mieux : continuez ainsi.'),
      by('PATIENT', { days: -2, minutes: 31 }, 'Merci docteur !'),
      by('DOCTOR', { minutes: -18 }, 'Pour tout à l’heure, gardez votre tensiomètre près de vous.'),
    ],
    1,
  );
  conversation(
    'PATIENT PHARMACY',
    { context: 'PHARMACY', subject: 'Ma commande' },
    [
      by('PATIENT', { hours: -6 }, 'Bonjour, ma commande est-elle arrivée ?'),
      by('PHARMACY', { hours: -5 }, 'Bonjour, oui. Vous pouvez passer la prendre jusqu’à 19 h.'),
    ],
    1,
  );
  conversation(
    'DOCTOR NURSE',
    { context: 'FACILITY_STAFF', subject: 'Médecine interne' },
    [
      by('DOCTOR', { days: -1 }, 'Qui est de garde cette nuit ?'),
      by('NURSE', { days: -1, minutes: 12 }, 'C’est moi, docteur.'),
      by('NURSE', { minutes: -35 }, 'Le patient du lit 4 a de la fièvre depuis midi. Pouvez-vous passer ?'),
    ],
    1,
  );
  conversation(
    'MIDWIFE Joséphine',
    { context: 'PROFESSIONAL_ADVICE', subject: 'Visite prénatale d’Astrid' },
    [
      by('MIDWIFE', { hours: -9 }, 'Puis-je vous appeler si j’ai un doute pendant la visite ?'),
      [joséphine, { hours: -8 }, 'Bien sûr, à toute heure.'],
    ],
    1,
  );

  conversation(
    'PATIENT LABORATORY',
    { context: 'LABORATORY', subject: 'Analyses du mois dernier', status: 'CLOSED' },
    [
      by('PATIENT', { days: -31 }, 'Bonjour, faut-il être à jeun ?'),
      by('LABORATORY', { days: -31, hours: 1 }, 'Oui, depuis la veille au soir.'),
    ],
  );
  conversation(
    'PATIENT DOCTOR Nathan',
    { context: 'PRIVATE_DOCTOR', subject: 'Suivi de Nathan', patientId: seedId('patient Nathan') },
    [
      by('PATIENT', { days: -70 }, 'Nathan tousse encore un peu.'),
      by('DOCTOR', { days: -70, hours: 3 }, 'Revenez me voir s’il a de la fièvre.'),
    ],
  );
  const doctorsPart = seedMemberId('PATIENT DOCTOR Nathan', seedUserId('DOCTOR'));
  tables.conversationMembers.update(doctorsPart, { leftAt: clock.now({ days: -40 }) });

  const sarah = seedDoctorId('Sarah');
  const withSarah = conversation(
    'PATIENT Sarah',
    { context: 'PATIENT_CARE', subject: 'Cardiologie', patientId: seedId('patient PATIENT') },
    [
      by('PATIENT', { days: -4 }, 'Docteur, j’ai encore des palpitations le soir.'),
      [sarah, { days: -4, minutes: 40 }, ''],
      [sarah, { days: -3 }, ''],
      [sarah, { days: -3, minutes: 2 }, ''],
    ],
  );
  const voice = (index: number, scanned: Shift, isMalware = false) => {
    const messageId = seedMessageId('PATIENT Sarah', index);
    const path = `${withSarah}/${messageId}.m4a`;
    const createdAt = clock.now({ days: -4 });
    const file = { bucket: 'connect-attachments', path, ownerId: sarah, createdAt } as const;
    world.files.add({ ...file, contentType: 'audio/wav', cacheControl: 'max-age=3600' }, toneOf(2));
    tables.messages.update(messageId, { type: 'VOICE' });
    tables.messageAttachments.insert({
      id: seedId(`voice ${messageId}`),
      messageId,
      kind: 'VOICE',
      path,
      durationMs: 2_000,
      scannedAt: clock.now(scanned),
      isMalware,
    });
  };
  voice(1, { days: -4 });
  voice(2, { days: -3 }, true);
  voice(3, { days: 1 });

  seedCall(world, withSarah, sarah, { days: -3, hours: -2 }, 'AUDIO', null);
  seedCall(world, withSarah, seedUserId('PATIENT'), { days: -3, hours: 1 }, 'VIDEO', 187);
  tables.callAvailabilities.insert({ id: joséphine, isAvailable: null });
  tables.callAvailabilities.insert({ id: sarah, isAvailable: false });
}
