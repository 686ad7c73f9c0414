import { seedUserId } from '../account/seeds';
import { seedId } from '../engine/seed_id';
import type { World } from '../engine/world';
import { secondNurseId } from './nursing_seeds';
import type { CareTask } from './tables';
import { seedWardId, wardDoctorId, wardPatientId } from './ward_seeds';

type Asked = Pick<CareTask, 'category'> &
  Partial<
    Pick<CareTask, 'priority' | 'priorityBasis' | 'status' | 'details' | 'outcomeNote' | 'notDoneReason'>
  > & {
    patient?: string;
    by: string;
    /** One person; without one it is for the whole ward. */
    to?: string;
    /** From now on. */
    dueInHours?: number;
  };

/** Tasks between the doctor and the nurses of the ward, in every state. */
export function seedTasks({ tables, clock }: World): void {
  const task = (title: string, { patient, by, to, dueInHours, ...asked }: Asked) => {
    const createdAt = clock.now({ hours: -9 });
    const { id, status, dueAt, outcomeNote, notDoneReason } = tables.careTasks.insert({
      details: '',
      priority: 'ROUTINE',
      priorityBasis: '',
      status: 'PLANNED',
      outcomeNote: null,
      notDoneReason: null,
      ...asked,
      id: seedId(`task ${title}`),
      title,
      patientId: patient ? wardPatientId(patient) : null,
      dueAt: dueInHours === undefined ? null : clock.now({ hours: dueInHours }),
      assignedUserId: to ?? null,
      assignedDepartmentId: to ? null : seedWardId,
      createdByUserId: by,
      createdAt,
    });
    const event = { taskId: id, toStatus: null, note: null };
    tables.careTaskEvents.insert({ ...event, action: 'CREATED', userId: by, at: createdAt });
    // Both sides were told of it long ago.
    if (dueAt && dueAt < clock.now()) {
      tables.careTaskEvents.insert({ ...event, action: 'OVERDUE_NOTIFIED', userId: null, at: dueAt });
      tables.careTaskEvents.insert({ ...event, action: 'ESCALATED', userId: null, at: clock.now() });
    }
    if (status !== 'PLANNED') {
      tables.careTaskEvents.insert({
        ...event,
        action: 'STATUS',
        userId: status === 'CANCELLED' ? by : (to ?? null),
        toStatus: status,
        note: outcomeNote ?? notDoneReason,
        at: clock.now({ hours: -4 }),
      });
    }
  };

  const [doctor, nurse] = [wardDoctorId, seedUserId('NURSE')];
  task('Refaire le pansement du pied', {
    category: 'CARE',
    patient: 'Godelieve',
    by: doctor,
    to: nurse,
    priority: 'URGENT',
    priorityBasis: 'Protocole pied diabétique',
    details: 'Sérum physiologique, compresses stériles. Noter la taille de la plaie.',
    dueInHours: 1,
  });
  task('Contrôler la glycémie avant le repas', {
    category: 'VITALS',
    patient: 'Godelieve',
    by: doctor,
    priority: 'PRIORITY',
    priorityBasis: 'Insuline modifiée ce matin',
    dueInHours: 3,
  });
  task('Commander des compresses', { category: 'ADMIN', by: nurse, to: nurse });
  task('Revoir la dose de diurétique', {
    category: 'MEDICATION',
    patient: 'Albertine',
    by: nurse,
    to: doctor,
    priority: 'PRIORITY',
    dueInHours: -1,
  });
  task('Mobiliser au fauteuil', {
    category: 'CARE',
    patient: 'Hubert',
    by: doctor,
    to: secondNurseId,
    status: 'IN_PROGRESS',
    dueInHours: 2,
  });
  task('Prélever une hémoculture', {
    category: 'LAB',
    patient: 'Jérémie',
    by: doctor,
    to: secondNurseId,
    status: 'DONE',
    outcomeNote: 'Deux flacons, bras gauche',
  });
  task('Accompagner au scanner', {
    category: 'TRANSPORT',
    patient: 'Hubert',
    by: doctor,
    to: nurse,
    status: 'NOT_DONE',
    notDoneReason: 'Appareil en panne',
  });
  task('Appeler la famille', {
    category: 'FOLLOW_UP',
    patient: 'Octave',
    by: nurse,
    to: secondNurseId,
    status: 'CANCELLED',
    notDoneReason: 'La famille est venue',
  });
}
