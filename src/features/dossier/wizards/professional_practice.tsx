/*
 * Builds the step on where a professional works and what she offers there, in two sections that
 * vary with the profession. Paramedics get the ambulance questions at the end of the first, and
 * doctors get the consultation questions at the start of the second; the other professions see
 * only the common ones. `practiceItems` may use the lists declared below it because it reads them
 * when it is called, after the module has loaded. As a constant in the same place it would throw.
 */
import IcOutlineCalendarMonth from '~icons/ic/outline-calendar-month';
import IcOutlinePlace from '~icons/ic/outline-place';
import type { FormItem } from '../../../core/form/form_item';
import { practiceStartQuestion, workplacesQuestion } from '../career/career_questions';
import type { ApplicationProfession } from '../vocabulary/application_profession';
import { bookableTimesNote, searchedPlaceNote } from './notes';
import {
  capabilitiesQuestion,
  dispatchPhoneQuestion,
  functionTitles,
  serviceAreaQuestion,
  workingDays,
} from './shared_questions';

/** Where the professional works, what she offers there, and when. */
export const practiceItems = (profession: ApplicationProfession): FormItem[] => [
  {
    kind: 'section',
    icon: <IcOutlinePlace />,
    title: ['Exercice', 'Practice'],
    items: [
      { kind: 'zone', name: 'zone_code', label: ["Lieu d'exercice", 'Place of practice'], required: true },
      searchedPlaceNote,
      workplacesQuestion(profession === 'PARAMEDIC'),
      practiceStartQuestion,
      {
        kind: 'choice',
        name: 'service_function',
        label: ['Service et fonction', 'Department and position'],
        options: functionTitles,
        other: true,
      },
      ...(profession === 'PARAMEDIC' ? ambulanceItems : []),
    ],
  },
  {
    kind: 'section',
    icon: <IcOutlineCalendarMonth />,
    title: ['Services et capacités', 'Services and capacity'],
    items: [...(profession === 'DOCTOR' ? consultationItems : []), ...scheduleItems(profession)],
  },
];

/**
 * Asked of paramedics only. The dispatch phone, service area and capabilities are shared with the
 * ambulance services among the organisations.
 */
const ambulanceItems: FormItem[] = [
  dispatchPhoneQuestion,
  serviceAreaQuestion,
  {
    kind: 'choice',
    name: 'vehicle_type',
    label: ['Type de véhicule', 'Vehicle type'],
    options: [
      ['Ambulance de transport', 'Transport ambulance'],
      ['Ambulance médicalisée', 'Medically equipped ambulance'],
      ['Moto-ambulance', 'Motorbike ambulance'],
      ["Véhicule léger d'intervention", 'Rapid response vehicle'],
      ['Ambulance fluviale', 'River ambulance'],
    ],
    other: true,
  },
  { kind: 'text', name: 'vehicle_plate', label: ['Immatriculation du véhicule', 'Vehicle registration'] },
  capabilitiesQuestion,
];

/**
 * Asked of doctors only. The consultation modes are the ones that `bookableTimesNote` tells her to
 * choose from, further down in the same section.
 */
const consultationItems: FormItem[] = [
  {
    kind: 'chips',
    name: 'consultation_modes',
    label: ['Modes de consultation', 'Consultation modes'],
    isLabelHidden: true,
    options: {
      IN_PERSON: ['Au cabinet', 'In person'],
      TELECONSULTATION: ['Téléconsultation', 'Teleconsultation'],
    },
  },
  {
    kind: 'multiChoice',
    name: 'populations',
    label: ['Populations prises en charge', 'Populations cared for'],
    options: [
      ['Adultes', 'Adults'],
      ['Enfants', 'Children'],
      ['Nouveau-nés', 'Newborns'],
      ['Femmes enceintes', 'Pregnant women'],
      ['Personnes âgées', 'Older people'],
    ],
    other: true,
  },
  {
    kind: 'text',
    name: 'indicative_fee',
    label: ['Tarif indicatif de consultation', 'Indicative consultation fee'],
  },
];

/**
 * Everyone gets the days, hours and languages. For doctors the note on bookable times comes
 * between the hours and the languages, right after the two answers it explains. French is assumed
 * as a consultation language, in a list because several can be chosen.
 */
const scheduleItems = (profession: ApplicationProfession): FormItem[] => [
  {
    kind: 'multiChoice',
    name: 'schedule_days',
    label: ['Jours de travail', 'Working days'],
    options: workingDays,
  },
  { kind: 'text', name: 'schedule', label: ['Horaires', 'Hours'], hint: '08:00 – 16:00' },
  ...(profession === 'DOCTOR' ? [bookableTimesNote] : []),
  {
    kind: 'chips',
    name: 'languages',
    label: ['Langues de consultation', 'Consultation languages'],
    options: {
      fr: 'Français',
      ln: 'Lingala',
      sw: 'Swahili',
      kg: 'Kikongo',
      lu: 'Tshiluba',
      en: 'English',
    },
    assumed: ['fr'],
  },
];
