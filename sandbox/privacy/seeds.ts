import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';

/** What stands in the patient's privacy centre beside her professionals. */
export function seedPrivacy({ tables, clock }: World): void {
  const patientId = seedId('patient PATIENT');
  tables.consents.insert({
    id: seedId('consent HOSPITAL'),
    patientId,
    granteeUserId: seedUserId('HOSPITAL'),
    scopes: ['MEDICAL_RECORDS'],
    purpose: 'Dossier des soins reçus sur place',
    legalBasis: 'MEDICAL_RECORD_KEEPING',
    createdAt: clock.now({ days: -90 }),
    expiresAt: null,
    revokedAt: null,
  });
  tables.caregivers.insert({
    id: seedId('caregiver Christian'),
    patientId,
    name: 'Ilunga Mwamba Christian',
    revokedAt: null,
  });
  tables.privacyRequests.insert({
    id: seedId('privacy request RECTIFY'),
    patientId,
    kind: 'RECTIFY',
    status: 'COMPLETED',
    details: 'Mon adresse a changé.',
    response: 'Votre adresse a été corrigée.',
    legalBasis: null,
    createdAt: clock.now({ days: -50 }),
    dueAt: clock.now({ days: -20 }),
  });
}
