import { seedUserId } from '../account/seeds';
import { staffOf } from '../engine/at_work';
import type { Decision } from '../engine/implementation';
import { seedId } from '../engine/seed_id';
import { isInHospital } from '../permissions/care_of_stays';
import type { Tables } from '../tables';
import { raiseClinicalAlert } from './alerts';
import { seedWardId, wardDoctorId } from './ward_seeds';

const patientsWho = (tables: Tables, matches: (patientId: string) => boolean) =>
  tables.patients.where(({ id }) => matches(id)).map(({ id, fullName }) => ({ id, label: fullName }));

/** What others do from whom the ward hears. */
export const wardDecisions: Record<string, Decision> = {
  request_transfer: {
    title: 'Ask the ward of internal medicine to take a patient',
    subjects: (tables) => patientsWho(tables, (id) => !isInHospital(tables, id)),
    decide(patientId, world) {
      const { tables, clock } = world;
      tables.transferRequests.insert({
        patientId,
        fromOrganisationId: null,
        toOrganisationId: seedId('organisation HOSPITAL'),
        toDepartmentId: seedWardId,
        requestedByUserId: seedUserId('MIDWIFE'),
        reason: 'Surveillance rapprochée',
        status: 'REQUESTED',
        note: null,
        createdAt: clock.now(),
      });
      for (const userId of staffOf(world, seedWardId)) {
        world.notify(userId, {
          category: 'TRANSFER_REQUESTED',
          titleKey: 'notifTransferRequested',
          priority: 'urgent',
        });
      }
    },
  },
  refer_inpatient: {
    title: 'Ask the maternity of Tshikula to take over an inpatient',
    subjects: (tables) => patientsWho(tables, (id) => isInHospital(tables, id)),
    decide(patientId, { tables, clock }) {
      const toOrganisationId = seedId('organisation Centre de santé de Tshikula');
      tables.transferRequests.insert({
        patientId,
        fromOrganisationId: seedId('organisation HOSPITAL'),
        toOrganisationId,
        toDepartmentId: seedId(`department ${toOrganisationId} MATERNITY`),
        requestedByUserId: wardDoctorId,
        reason: 'Suite des soins près de la famille',
        status: 'REQUESTED',
        note: null,
        createdAt: clock.now(),
      });
    },
  },
  raise_clinical_alert: {
    title: 'Let a clinical rule find something in a patient who is cared for',
    subjects: (tables) =>
      patientsWho(tables, (id) =>
        tables.careRelations.all().some(({ patientId, endedAt }) => patientId === id && endedAt === null),
      ),
    decide: (patientId, world) =>
      void raiseClinicalAlert(world, {
        patientId,
        severity: 'URGENT',
        why: 'Tension très basse et pouls rapide',
      }),
  },
  alert_responder: {
    title: 'Bring a professional an emergency nearby, and one that she has taken',
    subjects: ({ professionals, profiles }) =>
      professionals
        .where(({ status }) => status === 'VERIFIED')
        .map(({ id }) => ({ id, label: profiles.get(id)?.fullName ?? id })),
    decide(userId, { tables, clock }) {
      for (const status of ['OPEN', 'ACCEPTED'] as const) {
        const isOpen = status === 'OPEN';
        const { id: emergencyId } = tables.emergencies.insert({
          requesterUserId: seedUserId('PATIENT'),
          clientEventId: crypto.randomUUID(),
          patientId: isOpen ? null : seedId('patient PATIENT'),
          category: 'MEDICAL',
          status,
          position: null,
          zoneCode: 'CD-KN-GOM',
          wave: 1,
          waveStartedAt: clock.now(),
          zonesExhausted: false,
          responderUserId: isOpen ? null : userId,
          organisationId: null,
          createdAt: clock.now(),
        });
        tables.emergencyAlerts.insert({ emergencyId, userId, distanceKm: 1.4, wave: 1, hasDeclined: false });
      }
    },
  },
};
