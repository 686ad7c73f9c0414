import { dueAfter, longestPregnancy } from '../../contract/maternity/pregnancies';
import { situationsAt } from '../../contract/measurements/judgement';
import type { TreatmentModality } from '../../contract/oncology/record';
import { addDays } from '../engine/days';
import type { World } from '../engine/world';

/** A title such as "FOLFOX" tells only an oncologist what it is, and "Sein gauche" nobody that it is ill. */
const named = (kind: string, title: string): string =>
  title.toLowerCase().includes(kind.toLowerCase()) ? title : `${kind} : ${title}`;

/** What is followed in a record of its own, and whoever helps in an emergency has to know all the same. */
export const followedConditions = ({ tables, clock }: World, patientId: string) => [
  ...tables.oncologySheets
    .where((sheet) => sheet.patientId === patientId && sheet.status === 'ACTIVE')
    .map(({ cancerSite, diagnosedOn }) => ({ label: named('Cancer', cancerSite), since: diagnosedOn })),
  ...tables.pregnancies
    .where((pregnancy) => pregnancy.patientId === patientId && pregnancy.status === 'ONGOING')
    .flatMap(({ lmpDate, dueDate }) => {
      const due = dueDate ?? (lmpDate && addDays(lmpDate, dueAfter));
      if (due === null) return { label: 'Grossesse en cours', since: null };
      // Whoever has given birth elsewhere still has an open record.
      if (addDays(due, longestPregnancy - dueAfter) < clock.today()) return [];
      return {
        label: `Grossesse en cours, terme prévu le ${due.split('-').reverse().join('/')}`,
        since: lmpDate,
      };
    }),
];

const modalities: Readonly<Record<TreatmentModality, string>> = {
  CHEMOTHERAPY: 'Chimiothérapie',
  RADIOTHERAPY: 'Radiothérapie',
  SURGERY: 'Chirurgie',
  IMMUNOTHERAPY: 'Immunothérapie',
  HORMONE_THERAPY: 'Hormonothérapie',
  TARGETED_THERAPY: 'Thérapie ciblée',
  PALLIATIVE_CARE: 'Soins palliatifs',
  OTHER: '',
};

/** The treatments against a cancer that go on, or still weaken the defences. */
export const cancerTreatments = ({ tables, clock }: World, patientId: string): string[] =>
  tables.treatmentPlans
    .where((plan) => plan.patientId === patientId)
    .filter((plan) => {
      const sessions = tables.treatmentSessions.where(({ planId }) => planId === plan.id);
      return plan.status === 'ACTIVE' || situationsAt(clock.now(), [], [{ ...plan, sessions }]).length > 0;
    })
    .map(({ title, modality }) => named(modalities[modality as TreatmentModality] ?? '', title));
