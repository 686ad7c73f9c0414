import { beingHelped } from '../../contract/emergency';
import { fullAge } from '../../contract/family';
import type { PrivacyScope } from '../../contract/privacy';
import type { Row, Tables } from '../tables';
import { isAtWork, isEngaged, mayWork } from './at_work';
import { isLive } from './auth/sessions';
import type { Clock } from './clock';
import { isInForce } from './in_force';
import { Refusal } from './refusal';

/** Whether the patient lets that professional into that part of her record now. */
export function isLetIn(
  tables: Tables,
  clock: Clock,
  userId: string | null,
  patientId: string,
  scope: PrivacyScope = 'MEDICAL_RECORDS',
): boolean {
  return (
    mayWork(tables, userId) &&
    tables.careRelations.find(
      (relation) =>
        relation.patientId === patientId && relation.userId === userId && relation.endedAt === null,
    ) !== undefined &&
    tables.consents.find(
      (consent) =>
        consent.patientId === patientId &&
        consent.granteeUserId === userId &&
        consent.scopes.includes(scope) &&
        isInForce(consent, clock),
    ) !== undefined
  );
}

/** Who asks, and what they may do. The questions serve views, their `must` forms stop everybody else. */
export class Caller {
  /** None for a visitor and for a session that has been ended. */
  readonly userId: string | null;

  constructor(
    private readonly tables: Tables,
    private readonly clock: Clock,
    /** Given whenever a valid token came along, also after its session has ended. */
    readonly sessionId: string | null = null,
    readonly hasSecondFactor = false,
  ) {
    const session = tables.sessions.get(sessionId);
    this.userId = session && isLive(tables, session) ? session.userId : null;
  }

  mustBeSignedIn(): string {
    if (!this.userId) throw new Refusal('AUTH_REQUIRED');
    return this.userId;
  }

  /** For their own record, a child's or a represented person's. */
  actsFor(patientId: string): boolean {
    const patient = this.tables.patients.get(patientId);
    if (!patient || this.userId === null) return false;
    if (patient.userId === this.userId) return true;
    const link = this.tables.guardianships.find(
      (each) => each.patientId === patientId && each.guardianUserId === this.userId,
    );
    return link?.status === 'VERIFIED' && this.clock.ageOf(patient.dateOfBirth) < fullAge;
  }

  /** As a professional whom the patient has let into their record, and into that part of it. */
  caresFor(patientId: string, scope?: PrivacyScope): boolean {
    return isLetIn(this.tables, this.clock, this.userId, patientId, scope);
  }

  /** Has taken an emergency of hers that isn't over, and sees for so long what whoever helps has to know. */
  helps(patientId: string): boolean {
    const isHers = (each: Row<'emergencies'>) =>
      each.patientId === patientId &&
      each.responderUserId === this.userId &&
      beingHelped.includes(each.status);
    return this.userId !== null && this.tables.emergencies.find(isHers) !== undefined;
  }

  /** Was let in at some time between the two instants, though a discharge may have ended that. */
  caredFor(patientId: string, from: string, until: string, scope?: PrivacyScope): boolean {
    const { consents } = this.tables;
    const isOpen = ({ createdAt, expiresAt, revokedAt }: Row<'consents'>) =>
      createdAt <= until && [expiresAt, revokedAt].every((end) => end === null || end >= from);
    return (
      this.isVerifiedProfessional() &&
      consents.find(
        (consent) =>
          consent.patientId === patientId &&
          consent.granteeUserId === this.userId &&
          consent.scopes.includes(scope ?? 'MEDICAL_RECORDS') &&
          isOpen(consent),
      ) !== undefined
    );
  }

  isVerifiedProfessional(): boolean {
    return this.tables.professionals.get(this.userId)?.status === 'VERIFIED';
  }

  /** Has a right beyond the profession, such as "MEDICAL_ADMIN". */
  hasRole(role: string): boolean {
    return (
      this.isVerifiedProfessional() &&
      this.tables.professionals.get(this.userId)?.roles.includes(role) === true
    );
  }

  /** Owns or manages the organisation. */
  manages(organisationId: string): boolean {
    return (
      this.ownsOrganisation(organisationId) ||
      (this.isVerifiedProfessional() &&
        this.isAffiliated(organisationId, (each) => each.isManager && isEngaged(this.tables, each)))
    );
  }

  /** Works for the organisation, in whatever function. */
  worksAt(organisationId: string): boolean {
    return (
      this.manages(organisationId) ||
      this.isAffiliated(organisationId, (each) => isAtWork({ tables: this.tables, clock: this.clock }, each))
    );
  }

  /** Can read and write there: whoever's relation or consent has ended can't. */
  takesPartIn(conversationId: string): boolean {
    return this.tables.conversationMembers.find(this.isMembership(conversationId))?.leftAt === null;
  }

  /** Takes part, or did so once. */
  hasTakenPartIn(conversationId: string): boolean {
    return this.tables.conversationMembers.find(this.isMembership(conversationId)) !== undefined;
  }

  mustActFor(patientId: string): void {
    this.must(this.actsFor(patientId));
  }

  /** For what both the patient's side and their professionals may do. */
  mustActOrCareFor(patientId: string, scope?: PrivacyScope): void {
    this.must(this.actsFor(patientId) || this.caresFor(patientId, scope));
  }

  mustCareFor(patientId: string): void {
    this.must(this.caresFor(patientId));
  }

  mustManage(organisationId: string): void {
    this.must(this.manages(organisationId));
  }

  mustWorkAt(organisationId: string): void {
    this.must(this.worksAt(organisationId));
  }

  /** For any rule that has no form of its own. */
  must(isAllowed: boolean): void {
    this.mustBeSignedIn();
    if (!isAllowed) throw new Refusal('FORBIDDEN');
  }

  private readonly isMembership = (conversationId: string) => (member: Row<'conversationMembers'>) =>
    member.conversationId === conversationId && member.userId === this.userId;

  private ownsOrganisation(organisationId: string): boolean {
    return this.userId !== null && this.tables.organisations.get(organisationId)?.ownerUserId === this.userId;
  }

  private isAffiliated(organisationId: string, matches: (row: Row<'affiliations'>) => boolean): boolean {
    const found = this.tables.affiliations.find(
      (each) => each.organisationId === organisationId && each.userId === this.userId && matches(each),
    );
    return found !== undefined;
  }
}
