import { openAccount, seedUserId } from '../account/seeds';
import { letIntoRecord } from '../care_team/care_relations';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';

const patientId = seedId('patient PATIENT');

/** Who takes over from the seeded nurse: "clarisse@tuvela.test". */
export const secondNurseId = seedId('user nurse Clarisse');

function seedSecondNurse(world: World): void {
  const { tables, clock } = world;
  const createdAt = clock.now({ days: -150 });
  const names: [string, string, string] = ['Kabongo', 'Mutombo', 'Clarisse'];
  const person = { email: 'clarisse@tuvela.test', kind: 'NURSE', names, fullName: names.join(' ') } as const;
  openAccount(world, person, secondNurseId, '+243820000011');
  tables.professionals.insert({
    id: secondNurseId,
    profession: 'NURSE',
    status: 'VERIFIED',
    rejectionReason: null,
    licenseNumber: 'ONIC-20418',
    licensingBody: 'Ordre national des infirmiers du Congo (ONIC)',
    specialtyCode: null,
    zoneCode: 'CD-KN-GOM',
    languages: ['fr', 'ln'],
    details: {},
    roles: [],
    availableForEmergencies: false,
    createdAt,
  });
  const ward = tables.affiliations.find(({ userId }) => userId === seedUserId('NURSE'));
  if (ward) {
    const functionTitle = 'Infirmière';
    const id = seedId(`affiliation ${secondNurseId}`);
    tables.affiliations.insert({ ...ward, id, userId: secondNurseId, functionTitle, createdAt });
  }
  letIntoRecord(world, { patientId, userId: secondNurseId, role: 'NURSE', since: clock.now({ days: -90 }) });
}

export const seedNursing = [seedSecondNurse];
