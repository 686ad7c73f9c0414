import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineGavel from '~icons/ic/outline-gavel';
import IcOutlinePlace from '~icons/ic/outline-place';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { useFormField } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { MissingNote } from '../career/missing_note';
import { applicationSubmitMessage } from '../filing/application_submit_message';
import { lockQuestions, questionsIn } from '../frame/dossier_questions';
import { applicationProfession } from '../vocabulary/application_profession';
import { numberCheckedNote } from '../wizards/notes';
import { personalItems } from '../wizards/professional_personal';
import { practiceItems } from '../wizards/professional_practice';
import { licensingBody, trainingItems } from '../wizards/professional_training';

/** What the wizard asks of somebody's career stands on a page of its own. */
const questionsOfFile = (items: FormItem[]) => questionsIn(items).filter(({ kind }) => kind !== 'own');

const isNamed =
  (...names: string[]) =>
  (item: FormItem) =>
    'name' in item && names.includes(item.name ?? '');
const registration = ['license_number', 'licensing_body'];
const isRegistration = isNamed(...registration);

/** What the team checks: it stays as it is, while it is checked and once it has been approved. */
export const checkedOfProfessional = [...registration, 'diploma_level'];

interface FileState {
  /** What is checked stays as it is, while it is checked and once it has been approved. */
  isLocked: boolean;
  /** Older files don't know it, and can't be sent without. */
  lacksBirthday: boolean;
  openProfessionalProfileEditor: () => void;
}

/** The file of a professional, in the words of the wizard in which she applied. */
export function professionalFileItems(
  role: string,
  { isLocked, lacksBirthday, openProfessionalProfileEditor }: FileState,
): FormItem[] {
  const profession = applicationProfession(role);
  const isListed = profession === 'DOCTOR' || profession === 'NURSE';
  const items: FormItem[] = [
    {
      kind: 'section',
      icon: <IcOutlineBadge />,
      title: ['Profession et formation', 'Profession and training'],
      items: [
        { kind: 'own', view: <CareerRow onPress={openProfessionalProfileEditor} /> },
        ...(lacksBirthday ? personalItems.filter(isNamed('date_of_birth')) : []),
        ...questionsOfFile(trainingItems[profession]).filter((item) => !isRegistration(item)),
      ],
    },
    {
      kind: 'section',
      icon: <IcOutlineGavel />,
      title: ['Inscription et autorisation', 'Registration and authorisation'],
      items: [
        {
          kind: 'text',
          name: 'license_number',
          label: ["Numéro d'inscription à l'ordre", 'Professional registration number'],
          required: isListed,
          ...(profession === 'DOCTOR' && {
            hint: ["Numéro d'inscription au Tableau du CNOM", 'Registration number on the CNOM roll'],
          }),
        },
        licensingBody,
        numberCheckedNote,
      ],
    },
    {
      kind: 'section',
      icon: <IcOutlinePlace />,
      title: ['Exercice', 'Practice'],
      items: questionsOfFile(practiceItems(profession)),
    },
  ];
  return isLocked ? lockQuestions(items, checkedOfProfessional) : items;
}

function CareerRow({ onPress }: { onPress: () => void }) {
  const pickLocalized = usePickLocalized();
  const errors = {
    affiliation: useFormField('affiliation').error,
    education: useFormField('education').error,
  };
  const missing = Object.entries(errors).flatMap(([name, error]) => (error ? [name] : []));
  return (
    <>
      <ListRow
        title={pickLocalized(
          'Spécialités, formation, établissements et expérience',
          'Specialties, education, facilities and experience',
        )}
        subtitle={pickLocalized(
          "Identifiant Tuvela, établissement principal, diplômes, début d'exercice",
          'Tuvela ID, main facility, diplomas, practice start date',
        )}
        trailing={<IcRoundChevronRight aria-hidden="true" />}
        onPress={onPress}
      />
      {missing.length > 0 && (
        <MissingNote>
          {applicationSubmitMessage(pickLocalized, { reason: 'FIELDS_MISSING', missing })}
        </MissingNote>
      )}
    </>
  );
}
