import type { Decision } from '../engine/implementation';

export const maternityDecisions: Record<string, Decision> = {
  end_pregnancy: {
    title: 'End a pregnancy without a birth',
    subjects: ({ pregnancies, patients }) =>
      pregnancies
        .where(({ status }) => status === 'ONGOING')
        .map(({ id, patientId }) => ({ id, label: patients.mustGet(patientId).fullName })),
    decide: (id, { tables }) => tables.pregnancies.update(id, { status: 'ENDED' }),
  },
  name_newborn: {
    title: 'Enter the name of a newborn',
    subjects: ({ newborns, patients }) =>
      newborns.all().map(({ id }) => ({ id, label: patients.mustGet(id).fullName })),
    fields: { name: 'Full name' },
    decide(id, { tables }, { name }) {
      const fullName = name?.trim();
      if (fullName) tables.patients.update(id, { fullName });
    },
  },
};
