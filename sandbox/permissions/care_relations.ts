import type { PrivacyScope } from '../../contract/privacy';
import { isInForce } from '../engine/in_force';
import type { World } from '../engine/world';
import type { Tables } from '../tables';
import { legalBases } from './legal_bases';
import { logDecision } from './record_access';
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

type NewRelation = Omit<CareRelation, 'id' | 'endedAt'> & {
  id?: string;
  purpose?: string;
  until?: string;
  /** Otherwise the patient reads that Tuvela has done it. */
  isGivenByHer?: boolean;
};

/** Lets a professional into a patient's record: a relation, and the consent that she can withdraw at any time. */
export function letIntoRecord(world: World, relation: NewRelation): void {
  const { id, patientId, userId, role, since, purpose = 'Suivi médical', until: expiresAt = null } = relation;
  const { isGivenByHer = true } = relation;
  const { tables } = world;
  // Whoever has lost her consent, but not her patient, gets it back.
  if (openRelations(tables, patientId, userId).length === 0) {
    tables.careRelations.insert({ ...(id && { id }), patientId, userId, role, since, endedAt: null });
  }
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
  for (const { id: memberId } of careMemberships(tables, patientId, userId)) {
    tables.conversationMembers.update(memberId, { leftAt: null });
  }
  const guardian = tables.guardianships.find((link) => link.patientId === patientId);
  const ofHerSide = tables.patients.get(patientId)?.userId ?? guardian?.guardianUserId ?? null;
  logDecision(world, isGivenByHer ? ofHerSide : null, {
    patientId,
    action: 'PRIVACY_CONSENT_GRANTED',
    at: since,
  });
}

export const openRelations = ({ careRelations }: Tables, patientId: string, userId: string) =>
  careRelations.where(
    (relation) => relation.patientId === patientId && relation.userId === userId && relation.endedAt === null,
  );

/** Ends a relation, with every consent that can be withdrawn; false when there was none. */
export function endCare({ tables, clock }: World, patientId: string, userId: string): boolean {
  const { careRelations, consents, conversationMembers } = tables;
  const relations = openRelations(tables, patientId, userId);
  if (relations.length === 0) return false;
  const now = clock.now();
  for (const { id } of relations) careRelations.update(id, { endedAt: now });
  const given = consents.where(
    (consent) =>
      consent.patientId === patientId &&
      consent.granteeUserId === userId &&
      legalBases[consent.legalBasis].revocable &&
      isInForce(consent, clock),
  );
  for (const { id } of given) consents.update(id, { revokedAt: now });
  for (const { id } of careMemberships(tables, patientId, userId)) {
    conversationMembers.update(id, { leftAt: now });
  }
  return true;
}

/** Her part in what is written about the care of a patient, which she reads only while she cares for her. */
const careMemberships = ({ conversations, conversationMembers }: Tables, patientId: string, userId: string) =>
  conversationMembers.where((member) => {
    if (member.userId !== userId) return false;
    const conversation = conversations.get(member.conversationId);
    return conversation?.context === 'PATIENT_CARE' && conversation.patientId === patientId;
  });
