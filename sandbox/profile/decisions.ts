import { hasOrganisationType } from '../../contract/account';
import type { Decision } from '../engine/implementation';

const waiting: Decision['subjects'] = ({ nameChangeRequests, profiles }) =>
  nameChangeRequests
    .where(({ status }) => status === 'PENDING')
    .map(({ id, userId, lastName, middleName, firstName }) => ({
      id,
      label: `${profiles.get(userId)?.fullName}: ${[lastName, middleName, firstName].filter(Boolean).join(' ')}`,
    }));

export const profileDecisions: Record<string, Decision> = {
  accept_name_change: {
    title: 'Change a name',
    subjects: waiting,
    decide(id, { tables }) {
      const { userId, lastName, middleName, firstName } = tables.nameChangeRequests.update(id, {
        status: 'ACCEPTED',
      });
      const names = { lastName, middleName, firstName };
      const fullName = [lastName, middleName, firstName].filter(Boolean).join(' ');
      // An organisation keeps its own name; whoever runs it is ill under hers.
      const isOrganisation = hasOrganisationType(tables.profiles.mustGet(userId).kind);
      tables.profiles.update(userId, isOrganisation ? names : { ...names, fullName });
      const patient = tables.patients.find((each) => each.userId === userId);
      if (patient) tables.patients.update(patient.id, { fullName });
    },
  },
  refuse_name_change: {
    title: 'Refuse to change a name',
    subjects: waiting,
    decide: (id, { tables }) => tables.nameChangeRequests.update(id, { status: 'REJECTED' }),
  },
};
