import type { Affiliation, Professional } from '../../account/provider_tables';
import { openAccount, type Person } from '../../account/seeds';
import { seedId } from '../../engine/seed_id';
import type { World } from '../../engine/world';

type Work = Pick<Affiliation, 'organisationId'> &
  Partial<Pick<Affiliation, 'departmentId' | 'functionTitle' | 'isManager' | 'initiatedBy'>>;

type Known = Pick<Professional, 'licenseNumber'> &
  Partial<Pick<Professional, 'licensingBody' | 'specialtyCode' | 'zoneCode' | 'languages'>>;

interface NewProfessional extends Pick<Person, 'kind'> {
  id: string;
  /** The last one, in small letters, is the first part of her address: "clarisse@tuvela.test". */
  names: [last: string, middle: string, first: string];
  phone: string;
  /** Since when she has her account. */
  daysAgo: number;
  worksAt: Work[];
}

/** A seeded professional beside the ten accounts: verified, and at work. */
export function openProfessional(world: World, professional: NewProfessional & Known): void {
  const { id, kind, names, phone, daysAgo, worksAt, ...known } = professional;
  const { tables, clock } = world;
  const createdAt = clock.now({ days: -daysAgo });
  const email = `${names[2].toLowerCase()}@tuvela.test`;
  openAccount(world, { email, kind, names, fullName: names.join(' ') }, id, phone);
  tables.professionals.insert({
    licensingBody: null,
    specialtyCode: null,
    zoneCode: 'CD-KN-GOM',
    languages: ['fr', 'ln'],
    ...known,
    id,
    profession: kind,
    status: 'VERIFIED',
    rejectionReason: null,
    details: {},
    roles: [],
    availableForEmergencies: false,
    createdAt,
  });
  for (const work of worksAt) {
    tables.affiliations.insert({
      departmentId: null,
      functionTitle: null,
      isManager: false,
      initiatedBy: 'ORGANIZATION',
      ...work,
      id: seedId(`affiliation ${id} ${work.organisationId}`),
      userId: id,
      status: 'CONFIRMED',
      createdAt,
    });
  }
}
