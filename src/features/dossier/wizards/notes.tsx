/*
 * Bilingual advice that the step definitions place among their questions, each text giving the
 * French wording first and the English one second. The notes are plain form items without a
 * `name`, so they ask for nothing and leave no answer behind. Some serve both wizards: the note on
 * the searched place follows the zone question for organisations and for professionals alike.
 */
import IcOutlineInfo from '~icons/ic/outline-info';
import type { Note } from '../../../core/form/form_item';

export const numberCheckedNote: Note = {
  kind: 'note',
  text: [
    "Ce numéro sera vérifié auprès de l'ordre ou de l'autorité compétente avant toute activation.",
    'This number will be checked with the professional council or competent authority before any activation.',
  ],
};

/** With its province alone nobody finds a pharmacy from her own commune. */
export const searchedPlaceNote: Note = {
  kind: 'note',
  text: [
    'Choisissez aussi la ville et la commune : les patients cherchent par lieu.',
    'Choose the city and the commune too: patients search by place.',
  ],
};

export const availableServicesNote: Note = {
  kind: 'note',
  text: [
    'Ne cochez que les services réellement disponibles : ils seront vérifiés.',
    'Only tick services that are really available: they will be checked.',
  ],
};

/**
 * Added by `scheduleItems` for doctors, right below the days and hours it speaks of. The
 * consultation modes it mentions are likewise asked of doctors alone.
 */
export const bookableTimesNote: Note = {
  kind: 'note',
  text: [
    'Les patients pourront demander un rendez-vous à ces jours et ces heures : écrivez un début et une fin, et choisissez au moins un mode de consultation.',
    'Patients will be able to ask for an appointment on these days and at these times: write a start and an end, and choose at least one consultation mode.',
  ],
};

/**
 * Opens the documents step on its own, before the section that holds the captures.
 */
export const legibleDocumentsNote: Note = {
  kind: 'note',
  icon: <IcOutlineInfo />,
  text: [
    "Prenez en photo chaque document, bien lisible et en entier. Les documents sont chiffrés et vus seulement par l'équipe de vérification.",
    'Photograph each document, fully and legibly. Documents are encrypted and seen only by the verification team.',
  ],
};
