import { entriesOf, listOf } from '../../../core/form/answer_list';
import { useFormField } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { missingAnswer } from '../../../core/form/form_problems';
import { textOf } from '../../../core/form/text_answer';
import type { Wording } from '../../../core/text/wording';
import { EducationEntriesField } from './education_entries_field';
import type { EducationEntry } from './education_entry';
import { practiceStartProblem } from './practice_start';
import { PracticeStartField } from './practice_start_field';
import { primarySpecialtyCode, type SpecialtyEntry } from './specialties';
import { SpecialtiesField } from './specialties_field';
import { mainWorkplaceName, removedWorkplaces, type Workplace } from './workplaces';
import { WorkplacesField } from './workplaces_field';

/** What a form asks about a professional's career, when she applies and later in her dossier. */

/** Kept under "workplaces", beside "removed_workplaces"; the name of the main one stands under "affiliation". */
export const workplacesQuestion = (isParamedic: boolean): FormItem => ({
  kind: 'own',
  view: <WorkplacesQuestion isParamedic={isParamedic} />,
  problems: ({ workplaces }) => missingUnless(entriesOf(workplaces).length > 0, 'workplaces'),
});

/** Kept under "specialties"; the code of the main one stands under "specialty". */
export const specialtiesQuestion = (lockedMain: string | null = null): FormItem => ({
  kind: 'own',
  view: <SpecialtiesQuestion lockedMain={lockedMain} />,
  problems: ({ specialties }) =>
    missingUnless(primarySpecialtyCode(entriesOf(specialties)) != null, 'specialties'),
});

/** Kept under "education"; a new entry begins with the given field of study. */
export const educationQuestion = (defaultField: string | null, required: boolean): FormItem => ({
  kind: 'own',
  view: <EducationQuestion defaultField={defaultField} required={required} />,
  problems: ({ education }) => missingUnless(!required || entriesOf(education).length > 0, 'education'),
});

/** Kept under "practice_start_date" or "practice_start_year". */
export const practiceStartQuestion: FormItem = {
  kind: 'own',
  view: <PracticeStartQuestion />,
  problems({ practice_start_date }): Problems {
    const problem = practiceStartProblem(textOf(practice_start_date) || null);
    return problem ? { practice_start_date: problem } : {};
  },
};

/** The last day on which a driving licence is valid. */
export const DrivingLicenceExpiryField = (label: Wording): FormItem => ({
  kind: 'expiry',
  name: 'driving_license_expiry',
  label,
});

const missingUnless = (isThere: boolean, name: string): Problems =>
  isThere ? {} : { [name]: missingAnswer };

function WorkplacesQuestion({ isParamedic }: { isParamedic: boolean }) {
  const { value, error, changeAll } = useFormField('workplaces');
  const { value: removed } = useFormField('removed_workplaces');
  const before = entriesOf<Workplace>(value);
  return (
    <WorkplacesField
      workplaces={before}
      showsMissing={error != null}
      isParamedic={isParamedic}
      onChange={(workplaces) =>
        changeAll({
          workplaces,
          removed_workplaces: removedWorkplaces(before, workplaces, listOf(removed)),
          affiliation: mainWorkplaceName(workplaces),
        })
      }
    />
  );
}

function SpecialtiesQuestion({ lockedMain }: { lockedMain: string | null }) {
  const { value, error, changeAll } = useFormField('specialties');
  return (
    <SpecialtiesField
      entries={entriesOf<SpecialtyEntry>(value)}
      showsMissing={error != null}
      lockedMain={lockedMain}
      onChange={(specialties) => changeAll({ specialties, specialty: primarySpecialtyCode(specialties) })}
    />
  );
}

function EducationQuestion({ defaultField, required }: { defaultField: string | null; required: boolean }) {
  const { value, error, change } = useFormField('education');
  return (
    <EducationEntriesField
      entries={entriesOf<EducationEntry>(value)}
      defaultField={defaultField}
      required={required}
      showsMissing={error != null}
      onChange={change}
    />
  );
}

function PracticeStartQuestion() {
  const { value: day, changeAll } = useFormField('practice_start_date');
  const { value: year } = useFormField('practice_start_year');
  return (
    <PracticeStartField
      day={textOf(day) || null}
      year={typeof year === 'number' ? year : null}
      onChange={(newDay, newYear) => changeAll({ practice_start_date: newDay, practice_start_year: newYear })}
    />
  );
}
