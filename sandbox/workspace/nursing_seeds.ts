import { openProfessional } from '../dossier/seeds/open_professional';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { letIntoRecord } from '../permissions/care_relations';
import { seedHospitalId, seedWardId } from './ward_seeds';

const patientId = seedId('patient PATIENT');

/** Who takes over from the seeded nurse: "clarisse@tuvela.test". */
export const secondNurseId = seedId('user nurse Clarisse');

function seedSecondNurse(world: World): void {
  openProfessional(world, {
    id: secondNurseId,
    kind: 'NURSE',
    names: ['Kabongo', 'Mutombo', 'Clarisse'],
    phone: '+243820000011',
    daysAgo: 150,
    licenseNumber: 'ONIC-20418',
    licensingBody: 'Ordre national des infirmiers du Congo (ONIC)',
    worksAt: [{ organisationId: seedHospitalId, departmentId: seedWardId, functionTitle: 'Infirmière' }],
  });
  const since = world.clock.now({ days: -90 });
  letIntoRecord(world, { patientId, userId: secondNurseId, role: 'NURSE', since });
}

export const seedNursing = [seedSecondNurse];
