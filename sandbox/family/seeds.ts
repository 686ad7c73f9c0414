import { openAccount } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { nextRecordNumber } from '../profile/record_number';

/** Nathan has two parents on Tuvela, so that one can hear what the other decides. */
export function seedOtherParent(world: World): void {
  const { tables, clock } = world;
  const createdAt = clock.now({ days: -230 });
  const names: [string, string, string] = ['Ilunga', 'Mwamba', 'Christian'];
  const fullName = names.join(' ');
  const userId = seedId('user parent Christian');
  const account = { email: 'christian@tuvela.test', kind: 'PATIENT', names, fullName } as const;
  openAccount(world, account, userId, '+243990000021');
  tables.patients.insert({
    id: seedId('patient Christian'),
    userId,
    recordNumber: nextRecordNumber(tables),
    fullName,
    dateOfBirth: clock.today({ years: -37, days: -20 }),
    sex: 'MALE',
    zoneCode: 'CD-KN-GOM',
    addressDetail: null,
    addressLine: null,
    emergencyContact: null,
    heightCm: null,
    bloodGroup: null,
    bloodGroupVerifiedAt: null,
    createdAt,
  });
  tables.guardianships.insert({
    id: seedId('guardianship Nathan Christian'),
    guardianUserId: userId,
    patientId: seedId('patient Nathan'),
    relationship: 'PARENT',
    status: 'VERIFIED',
    rejectionReason: null,
    proofPath: null,
    createdAt,
  });
}
