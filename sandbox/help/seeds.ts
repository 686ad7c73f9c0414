import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';

/** In whose name the support team writes. */
export const supportUserId = seedId('user SUPPORT');

/** Nobody signs in as the support team: its answers are written on the operator's page. */
export function seedSupport({ tables, clock }: World): void {
  tables.profiles.insert({
    id: supportUserId,
    kind: 'PATIENT',
    status: 'ACTIVE',
    fullName: 'Support Tuvela',
    lastName: null,
    middleName: null,
    firstName: null,
    locale: 'fr',
    phone: null,
    phoneVerifiedAt: null,
    nationalityCode: null,
    photoPath: null,
    identityStatus: 'VERIFIED',
    createdAt: clock.now({ days: -240 }),
  });
}
