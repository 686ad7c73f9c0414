import { seedUserId } from '../account/seeds';
import { openProfessional } from '../dossier/seeds/open_professional';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { letIntoRecord } from '../permissions/care_relations';
import type { CareRelation } from '../permissions/tables';

/** By the first name of a doctor who isn't among the ten accounts. */
export const seedDoctorId = (firstName: string): string => seedId(`user doctor ${firstName}`);

/** More doctors, and who else lets whom into their record. */
export function seedCareTeams(world: World): void {
  const { tables, clock } = world;

  const doctor = (
    names: [last: string, middle: string, first: string],
    specialtyCode: string,
    licenseNumber: string,
    phone: string,
  ) => {
    openProfessional(world, {
      id: seedDoctorId(names[2]),
      kind: 'DOCTOR',
      names,
      phone,
      daysAgo: 200,
      licenseNumber,
      licensingBody: "Conseil national de l'Ordre des médecins (CNOM)",
      specialtyCode,
      worksAt: [{ organisationId: seedId('organisation HOSPITAL'), initiatedBy: 'PROFESSIONAL' }],
    });
  };
  doctor(['Mukendi', 'Ilunga', 'Sarah'], 'CARDIOLOGY', 'CNOM-13907', '+243820000001');
  doctor(
    ['Kasongo wa Mulumba', 'Tshibangu', 'Joséphine'],
    'GYNECOLOGY_OBSTETRICS',
    'CNOM-08214',
    '+243820000002',
  );
  doctor(['Lukusa', 'Mwamba', 'Annie'], 'PEDIATRICS', 'CNOM-11562', '+243820000003');
  doctor(['Bope', 'Mwadi', 'Félicien'], 'PEDIATRICS', 'CNOM-09871', '+243820000004');

  const care = (patient: string, userId: string, role: CareRelation['role'], more = {}) =>
    letIntoRecord(world, {
      id: seedId(`care ${userId} ${patient}`),
      patientId: seedId(`patient ${patient}`),
      userId,
      role,
      since: clock.now({ days: -90 }),
      ...more,
    });
  care('PATIENT', seedDoctorId('Sarah'), 'SPECIALIST');
  care('PATIENT', seedDoctorId('Joséphine'), 'HOSPITAL_DOCTOR', {
    purpose: 'Hospitalisation et ses suites',
    until: clock.now({ days: 60 }),
  });
  care('PATIENT', seedUserId('NURSE'), 'NURSE');
  care('Astrid', seedUserId('MIDWIFE'), 'MIDWIFE');

  tables.followRequests.insert({
    id: seedId('follow request NURSE'),
    patientId: seedId('patient NURSE'),
    doctorUserId: seedUserId('DOCTOR'),
    kind: 'GENERAL',
    status: 'PENDING',
    message: 'Suivi de ma tension',
    referredByUserId: null,
    reason: null,
    createdAt: clock.now({ days: -1 }),
  });
}
