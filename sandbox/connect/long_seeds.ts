import { seedUserId } from '../account/seeds';
import { seedDoctorId } from '../care_team/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { letIntoRecord } from '../permissions/care_relations';
import { type Line, seedCall, seedConversation } from './conversation_seeds';

const questions = [
  'La moto part à 14 h avec les vaccins.',
  'Combien de consultations ce matin ?',
  'Il reste douze boîtes d’amoxicilline ici. La prochaine livraison vient mardi, si la route est ouverte.',
  'Astrid est bien arrivée ?',
];
const answers = [
  'Bien reçu.',
  'Neuf, dont deux enfants.',
  'Merci, je préviens le centre.',
  'Oui, avec sa sœur.',
];

const lastNames = [
  'Kabongo',
  'Mbayo',
  'Lukusa',
  'Ngoy',
  'Mwamba',
  'Ilunga',
  'Kalonji',
  'Tshibola',
  'Banza',
  'Kyungu',
];
const firstNames = [
  'Aline',
  'Benoît',
  'Chantal',
  'Dieudonné',
  'Espérance',
  'Fiston',
  'Gloire',
  'Héritier',
  'Irène',
  'Jérémie',
  'Kevin',
  'Laetitia',
  'Merveille',
  'Naomie',
  'Odette',
  'Plamedi',
  'Rachel',
  'Samuel',
  'Trésor',
  'Ursule',
  'Victorine',
  'Yannick',
  'Zacharie',
];

/** Lists as long as they get after years: a conversation of 1,000 messages, a doctor with 230 patients. */
export function seedLongLists(world: World): void {
  const { tables, clock } = world;
  const [nurse, midwife] = [seedUserId('NURSE'), seedUserId('MIDWIFE')];
  const lines = Array.from({ length: 1_000 }, (_, index): Line => {
    const words = index % 2 === 0 ? questions : answers;
    const when = { minutes: -90 * (1_000 - index) };
    return [index % 2 === 0 ? nurse : midwife, when, `${words[(index >> 1) % 4]} (${index + 1})`];
  });
  const conversationId = seedConversation(
    world,
    'NURSE MIDWIFE',
    { context: 'FACILITY_STAFF', subject: 'Entre les deux villages' },
    lines,
  );
  for (const days of [-60, -30, -1]) {
    const caller = days === -30 ? nurse : midwife;
    seedCall(world, conversationId, caller, { days }, 'AUDIO', days === -1 ? null : 65);
  }

  for (const [index, name] of lastNames
    .flatMap((last) => firstNames.map((first) => `${last} ${first}`))
    .entries()) {
    const patientId = seedId(`patient ${name}`);
    const createdAt = clock.now({ days: -200 });
    tables.patients.insert({
      id: patientId,
      userId: null,
      recordNumber: `TVL-${20_000_000 + index}`,
      fullName: name,
      dateOfBirth: clock.today({ years: -20 - (index % 50), days: -index }),
      sex: 'UNDISCLOSED',
      zoneCode: 'CD-KN-GOM',
      addressDetail: null,
      addressLine: null,
      emergencyContact: null,
      heightCm: null,
      bloodGroup: null,
      bloodGroupVerifiedAt: null,
      createdAt,
    });
    letIntoRecord(world, {
      id: seedId(`care Joséphine ${name}`),
      patientId,
      userId: seedDoctorId('Joséphine'),
      role: 'HOSPITAL_DOCTOR',
      since: createdAt,
    });
  }
}
