import { seedUserId } from '../account/seeds';
import type { Decision } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { seedInsurers } from './insurer_seeds';

export const seedProgrammeId = seedId('employer programme Transports Mbila');

/** A company whose manager is the doctor; one of its employees has left. */
export function seedEmployers({ tables, clock }: World): void {
  tables.employerProgrammes.insert({
    id: seedProgrammeId,
    organisationId: seedInsurers.tosalisana,
    employerName: 'Transports Mbila',
    premiumTerms: 'Prime payée le 5 de chaque mois, 70 % par l’entreprise',
    managerUserId: seedUserId('DOCTOR'),
    status: 'ACTIVE',
    createdAt: clock.now({ days: -80 }),
  });
  const employee = (
    ref: string,
    fullName: string,
    dependants: number,
    membership: string | null,
    status: 'ACTIVE' | 'LEFT' = 'ACTIVE',
  ) =>
    tables.programmeEmployees.insert({
      id: seedId(`employee ${ref}`),
      programmeId: seedProgrammeId,
      ref,
      fullName,
      dependants,
      status,
      addedOn: clock.today({ days: -80 }),
      leftOn: status === 'LEFT' ? clock.today({ days: -20 }) : null,
      membershipId: membership && seedId(`membership ${membership}`),
    });
  employee('MB-014', 'Nsimba Makiese Grâce', 2, 'PATIENT 48210377');
  employee('MB-022', 'Kapinga Mbombo Astrid', 0, 'Astrid TOS-2016-0031');
  employee('MB-031', 'Ngalula Mbuyi Béatrice', 1, 'NURSE 55820146', 'LEFT');
}

/** What insurers and companies settle without the application. */
export const employerDecisions: Record<string, Decision> = {
  designate_company_manager: {
    title: 'Name, as an insurer, who manages a company’s programme',
    subjects: (tables) =>
      tables.employerProgrammes.all().map(({ id, employerName }) => ({ id, label: employerName })),
    fields: { email: 'E-mail address of her account' },
    decide(id, world, { email = '' }) {
      const { tables } = world;
      const manager = tables.users.find((user) => user.email === email.trim().toLowerCase());
      if (!manager) throw new Refusal('FIELDS_MISSING');
      tables.employerProgrammes.update(id, { managerUserId: manager.id });
      world.notify(manager.id, { category: 'EMPLOYER_PROGRAM', titleKey: 'notifEmployerProgram' });
    },
  },
};
