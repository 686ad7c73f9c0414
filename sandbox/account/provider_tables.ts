import type { OrganisationType } from '../../contract/dossier/organisation';
import type { VerificationStatus } from '../../contract/dossier/verification';
import { Table } from '../engine/table';

/** A health professional, from the first save of the application on; the id is the user's. */
export interface Professional {
  id: string;
  profession: string;
  status: VerificationStatus;
  rejectionReason: string | null;
  licenseNumber: string | null;
  licensingBody: string | null;
  specialtyCode: string | null;
  zoneCode: string | null;
  languages: string[];
  details: Record<string, unknown>;
  /** Rights beyond the profession, such as "MEDICAL_ADMIN" for who regulates emergencies. */
  roles: string[];
  availableForEmergencies: boolean;
  createdAt: string;
}

export interface Organisation {
  id: string;
  /** Whose account speaks for it. */
  ownerUserId: string | null;
  type: OrganisationType;
  status: VerificationStatus;
  rejectionReason: string | null;
  legalName: string;
  registrationNumber: string | null;
  zoneCode: string | null;
  address: string | null;
  phone: string | null;
  details: Record<string, unknown>;
  createdAt: string;
}

/** A service of a facility, with its own staff and beds. */
export interface Department {
  id: string;
  organisationId: string;
  kind: string;
  name: string;
  status: 'ACTIVE' | 'TEMPORARILY_CLOSED' | 'IN_PREPARATION' | 'UNAVAILABLE';
  /** Why it isn't active. */
  statusNote: string | null;
  headUserId: string | null;
  openingHours: string | null;
  internalContact: string | null;
  /** What the facility announces; its registered beds are rows of their own. */
  declaredBeds: number | null;
  declaredRooms: number | null;
  updatedAt: string;
}

/** That a professional works for an organisation, once both sides have said so. */
export interface Affiliation {
  id: string;
  organisationId: string;
  userId: string;
  departmentId: string | null;
  /** What somebody called the department who declared the work. */
  service?: string | null;
  functionTitle: string | null;
  /** May decide for the organisation like its owner. */
  isManager: boolean;
  status: 'PENDING' | 'CONFIRMED' | 'DECLINED' | 'ENDED';
  initiatedBy: 'ORGANIZATION' | 'PROFESSIONAL';
  /** The facility's declaration, where one decides over what the work opens. */
  declarationId?: string | null;
  createdAt: string;
}

export const createProviderTables = () => ({
  professionals: new Table<Professional>(),
  organisations: new Table<Organisation>(),
  departments: new Table<Department>(),
  affiliations: new Table<Affiliation>(),
});
