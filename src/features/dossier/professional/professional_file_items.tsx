/*
 * Builds the questions of a professional's file as three sections: training, registration and
 * practice. The role is first turned into an application profession, which then selects extra
 * questions from two tables and decides what is required. Questions shared with the wizards are
 * picked out by name instead of being written again. When the file is locked, the finished list
 * goes through lockQuestions. The career is not asked here: its row opens an editor elsewhere and
 * shows what is still missing.
 */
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
import { type ApplicationProfession, applicationProfession } from '../vocabulary/application_profession';
import { bookableTimesNote, numberCheckedNote, searchedPlaceNote } from '../wizards/notes';
import { personalItems } from '../wizards/professional_personal';
import { practiceItems } from '../wizards/professional_practice';
import { diplomaLevelQuestion, dispatchPhoneQuestion } from '../wizards/shared_questions';

/** What the team checks: it stays as it is, while it is checked and once it has been approved. */
export const checkedOfProfessional = ['license_number', 'licensing_body', 'diploma_level'];

interface FileState {
  /** What is checked stays as it is, while it is checked and once it has been approved. */
  isLocked: boolean;
  /** Older files don't know it, and can't be sent without. */
  lacksBirthday: boolean;
  /**
   * Called when the career row is pressed; the screen decides whether the editor may open yet.
   */
  openProfessionalProfileEditor: () => void;
}

/** Some are asked as they were when she applied. */
const known = (items: readonly FormItem[], name: string): FormItem[] =>
  questionsIn(items).filter((item) => 'name' in item && item.name === name);

/**
 * Professions without an entry get no extra training question: for DOCTOR the lookup gives
 * undefined, and the empty list at the point of use stands in for it. The names are the keys under
 * which the answers are kept in the file's details.
 */
const trainingQuestions: Partial<Record<ApplicationProfession, FormItem[]>> = {
  NURSE: [
    diplomaLevelQuestion,
    { kind: 'text', name: 'competences', label: ['Domaines / compétences', 'Fields / skills'], lines: 2 },
  ],
  PARAMEDIC: [
    {
      kind: 'text',
      name: 'first_aid_training',
      label: [
        'Formation secourisme / ambulancier (attestations)',
        'First-aid / paramedic training (certificates)',
      ],
      lines: 2,
    },
    {
      kind: 'text',
      name: 'driving_license_category',
      label: ['Permis de conduire : catégorie', 'Driving licence: category'],
    },
    {
      kind: 'text',
      name: 'driving_license_number',
      label: ['Permis de conduire : numéro', 'Driving licence: number'],
    },
  ],
};

/**
 * Built once, when the module loads, and it calls known straight away, so known has to stay
 * declared above it. A name that known doesn't find gives an empty list, and the question is then
 * left out without an error; keep the names in step with those in practiceItems. The doctor's
 * populations are one line of text here, though they are saved as a list.
 */
const practiceQuestions: Partial<Record<ApplicationProfession, FormItem[]>> = {
  PARAMEDIC: [
    dispatchPhoneQuestion,
    { kind: 'text', name: 'vehicle_type', label: ['Type de véhicule', 'Vehicle type'] },
    { kind: 'text', name: 'vehicle_plate', label: ['Immatriculation du véhicule', 'Vehicle registration'] },
    {
      kind: 'text',
      name: 'capabilities',
      label: [
        'Capacités (assis/couché, brancard, oxygène, équipage)',
        'Capabilities (seated/lying, stretcher, oxygen, crew)',
      ],
      lines: 2,
    },
  ],
  DOCTOR: [
    ...known(practiceItems('DOCTOR'), 'consultation_modes'),
    {
      kind: 'text',
      name: 'populations',
      label: ['Populations prises en charge', 'Populations cared for'],
      hint: ['ex. adultes, enfants, femmes enceintes', 'e.g. adults, children, pregnant women'],
    },
    {
      kind: 'text',
      name: 'schedule',
      label: ['Jours et horaires de consultation', 'Consultation days and hours'],
      hint: '08:00 – 16:00',
      lines: 2,
    },
    ...known(practiceItems('DOCTOR'), 'indicative_fee'),
  ],
};

/** The file of a professional. What else she told when she applied goes back with it as it was. */
export function professionalFileItems(
  role: string,
  { isLocked, lacksBirthday, openProfessionalProfileEditor }: FileState,
): FormItem[] {
  // All lookups and conditions below use this profession, not the role: several roles can share
  // one, as PHARMACIST files under OTHER.
  const profession = applicationProfession(role);
  // Conditional questions are spread in, so a condition that fails adds nothing. A doctor gets a
  // required number with the CNOM hint, a nurse a required number without it, and a paramedic may
  // leave it empty. The birthday is asked only where the saved file lacks it. A doctor's practice
  // section ends with the bookable days and their note, after the questions of the table and the
  // languages.
  const items: FormItem[] = [
    {
      kind: 'section',
      icon: <IcOutlineBadge />,
      title: ['Profession et formation', 'Profession and training'],
      items: [
        { kind: 'own', view: <CareerRow onPress={openProfessionalProfileEditor} /> },
        ...(trainingQuestions[profession] ?? []),
        ...(lacksBirthday ? known(personalItems, 'date_of_birth') : []),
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
          required: profession === 'DOCTOR' || profession === 'NURSE',
          ...(profession === 'DOCTOR' && {
            hint: ["Numéro d'inscription au Tableau du CNOM", 'Registration number on the CNOM roll'],
          }),
        },
        {
          kind: 'text',
          name: 'licensing_body',
          label: ["Ordre / autorité d'inscription", 'Council / registering authority'],
        },
        numberCheckedNote,
      ],
    },
    {
      kind: 'section',
      icon: <IcOutlinePlace />,
      title: ['Exercice', 'Practice'],
      items: [
        { kind: 'zone', name: 'zone_code' },
        searchedPlaceNote,
        ...(practiceQuestions[profession] ?? []),
        ...known(practiceItems(profession), 'languages'),
        // Without them nobody could ask for an appointment.
        ...(profession === 'DOCTOR'
          ? [...known(practiceItems(profession), 'schedule_days'), bookableTimesNote]
          : []),
      ],
    },
  ];
  // Locking comes last, over the whole list, so that it also reaches questions that came from the
  // tables. The names are exported because the screen uses the same ones to hold back kept
  // answers; a name added there affects both.
  return isLocked ? lockQuestions(items, checkedOfProfessional) : items;
}

/**
 * This row asks nothing itself. It reads the fields affiliation and education for their errors
 * alone, so problems the form is given under these names have somewhere to appear. It has to be
 * drawn inside the form for that.
 */
function CareerRow({ onPress }: { onPress: () => void }) {
  const pickLocalized = usePickLocalized();
  const errors = {
    affiliation: useFormField('affiliation').error,
    education: useFormField('education').error,
  };
  // Only the names with an error are kept: with one on education and none on affiliation this
  // gives ['education'], and the note below speaks of that alone. With no errors the list is empty
  // and no note is drawn.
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
