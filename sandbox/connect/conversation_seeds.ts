import { seedUserId } from '../account/seeds';
import type { AccountKind } from '../account/tables';
import { seedDoctorId } from '../care_team/seeds';
import type { Shift } from '../engine/clock';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import type { Conversation } from './tables';

export const seedConversationId = (name: string): string => seedId(`conversation ${name}`);

type Line = [senderUserId: string, when: Shift, body: string];

/** What people have written to each other lately. */
export function seedConversations({ tables, clock }: World): void {
  const conversation = (
    name: string,
    details: Pick<Conversation, 'context' | 'subject'> & Partial<Pick<Conversation, 'patientId'>>,
    /** The oldest first; all members take part in it. */
    lines: Line[],
    /** How many of the last lines only their sender has seen. */
    unseen = 0,
  ) => {
    const id = seedConversationId(name);
    const memberIds = [...new Set(lines.map(([senderUserId]) => senderUserId))];
    const createdAt = clock.now(lines[0]?.[1]);
    tables.conversations.insert({ patientId: null, ...details, id, status: 'OPEN', createdAt });
    for (const userId of memberIds) {
      tables.conversationMembers.insert({
        id: seedId(`member ${name} ${userId}`),
        conversationId: id,
        userId,
        joinedAt: createdAt,
      });
    }
    for (const [index, [senderUserId, when, body]] of lines.entries()) {
      const others = memberIds.filter((userId) => userId !== senderUserId);
      tables.messages.insert({
        id: seedId(`message ${name} ${index}`),
        conversationId: id,
        senderUserId,
        type: 'TEXT',
        body,
        clientMessageId: null,
        deliveredTo: others,
        readBy: index < lines.length - unseen ? others : [],
        createdAt: clock.now(when),
        editedAt: null,
        deletedAt: null,
      });
    }
  };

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
}
