import type { PrivacyScope } from '../../contract/privacy';
import type { World } from '../engine/world';
import { logDecision } from '../record/record_access';
import type { CareRelation } from './tables';

/** What whoever follows a patient needs to see of her. */
const careScopes: PrivacyScope[] = [
  'SUMMARY',
  'MEDICAL_RECORDS',
  'PRESCRIPTIONS',
  'MEASUREMENTS',
  'LAB_RESULTS',
  'MEDICATION_ADHERENCE',
  'DERMATOLOGY_IMAGES',
  'AI_ANALYSIS',
];

type NewRelation = Omit<CareRelation, 'id' | 'endedAt'> & { id?: string; purpose?: string; until?: string };

/** Lets a professional into a patient's record: a relation, and the consent that she can withdraw at any time. */
export function letIntoRecord(world: World, relation: NewRelation): void {
  const { id, patientId, userId, role, since, purpose = 'Suivi médical', until: expiresAt = null } = relation;
  const { tables } = world;
  tables.careRelations.insert({ ...(id && { id }), patientId, userId, role, since, endedAt: null });
  tables.consents.insert({
    patientId,
    granteeUserId: userId,
    scopes: careScopes,
    purpose,
    legalBasis: 'CARE_RELATIONSHIP',
    createdAt: since,
    expiresAt,
    revokedAt: null,
  });
  const guardian = tables.guardianships.find((link) => link.patientId === patientId);
  const decidedBy = tables.patients.get(patientId)?.userId ?? guardian?.guardianUserId ?? null;
  logDecision(world, decidedBy, { patientId, action: 'PRIVACY_CONSENT_GRANTED', at: since });
}
