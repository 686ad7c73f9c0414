import { queryOptions } from '@tanstack/react-query';
import type { PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { findBegunForm } from '../../../core/form/begun_form';
import { readUnsavedPages } from '../../../core/form/unsaved_answers';
import { vocabulary } from '../../../core/text/vocabulary';
import { pregnancyPage } from '../../workspace/nursing/bedside_notes';

/** What can be written about pregnancies, by the titles of the forms. */
export const pregnancyForms = vocabulary({
  open: ['Ouvrir le dossier de grossesse', 'Open pregnancy record'],
  prenatal: ['Consultation prénatale', 'Prenatal visit'],
  labour: ['Surveillance du travail', 'Labour monitoring'],
  delivery: ['Accouchement', 'Delivery'],
  postnatal: ['Consultation postnatale', 'Postnatal visit'],
});

export type PregnancyForm = keyof typeof pregnancyForms.options;

/** What can be written about a pregnancy, by how it stands. */
export function formsFor(status: string | null): PregnancyForm[] {
  if (status === 'ONGOING') return ['prenatal', 'labour', 'delivery'];
  return status === 'DELIVERED' ? ['postnatal'] : [];
}

export interface FormProps {
  patientId: string;
  /** What she is called. */
  label: string;
  /** Under these two a form is kept on the phone until it is saved. */
  name: string;
  about: string;
}

export interface FormOfPregnancyProps extends FormProps {
  pregnancy: PregnancySummary;
}

/** A form as it lies on the phone. */
export interface WaitingForm {
  form: PregnancyForm;
  pregnancyId: string;
  /** When it was opened, in milliseconds; 0 for those of which there is only one. */
  openedAt: number;
}

const keptNameOf = (patientId: string, { form, pregnancyId, openedAt }: WaitingForm): string =>
  pregnancyPage(patientId, `${form} ${pregnancyId} ${openedAt}`);

/** The same in the two parts by which a form is asked for. */
export const keptAs = (patientId: string, waiting: WaitingForm) => {
  const [name = '', ...about] = keptNameOf(patientId, waiting).split(' ');
  return { name, about: about.join(' ') };
};

/** What was written about a patient's pregnancies on this phone, and isn't saved yet. */
export const waitingFormsProvider = (patientId: string) =>
  queryOptions({
    queryKey: ['waiting_pregnancy_forms', patientId],
    queryFn: async (): Promise<WaitingForm[]> => {
      const start = pregnancyPage(patientId, '');
      return [...(await readUnsavedPages()).keys()].flatMap((page) => {
        const [form, pregnancyId = '', openedAt] = page.slice(start.length).split(' ');
        if (!page.startsWith(start) || !pregnancyForms.has(form)) return [];
        return { form, pregnancyId, openedAt: Number(openedAt) };
      });
    },
    staleTime: 0,
  });

/** Labour goes on while an observation can't be sent. */
export async function nextObservation(
  patientId: string,
  pregnancyId: string,
  waiting: readonly WaitingForm[],
): Promise<WaitingForm> {
  const ofLabour = waiting.filter((each) => each.form === 'labour' && each.pregnancyId === pregnancyId);
  const begun = await findBegunForm(ofLabour, (each) => keptNameOf(patientId, each));
  return begun ?? { form: 'labour', pregnancyId, openedAt: Date.now() };
}

/** Whether anything was seen: an empty visit would pass for one that took place, and nobody would miss it. */
export const saysSomething = (answers: object): boolean =>
  Object.values(answers).some((answer) => answer !== null && answer !== false && answer !== '');
