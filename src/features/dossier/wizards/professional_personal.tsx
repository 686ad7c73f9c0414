/*
 * Lists the questions on a professional's identity and phone numbers, in the order they are asked.
 * The list is the same for every profession, and only the birthday limits are worked out, from the
 * current day.
 */
import type { FormItem } from '../../../core/form/form_item';
import { nationalityOptions } from '../../../core/reference/nationalities';
import { formatIsoDate } from '../../../core/text/dates';

const youngest = 16;

/** Who the professional is. */
export const personalItems: FormItem[] = [
  {
    kind: 'photo',
    isPortrait: true,
    name: 'photo',
    label: ['Votre photo', 'Your photo'],
    tag: 'registration_photo',
    note: ['Photo professionnelle (facultative)', 'Professional photo (optional)'],
  },
  { kind: 'capitals', name: 'last_name', label: ['Nom', 'Last name'], required: true },
  { kind: 'capitals', name: 'middle_name', label: ['Postnom', 'Middle name (postnom)'] },
  { kind: 'names', name: 'first_name', label: ['Prénom', 'First name'], required: true },
  {
    kind: 'birthday',
    name: 'date_of_birth',
    label: ['Date de naissance', 'Date of birth'],
    required: true,
    // Being a function of today, the limit moves on with the calendar. On 15 March 2030 the last
    // accepted birthday is 2014-03-15, so someone who turns 16 that very day may apply.
    range: (today) => ({
      first: '1930-01-01',
      last: formatIsoDate(new Date(today.getFullYear() - youngest, today.getMonth(), today.getDate())),
    }),
  },
  {
    kind: 'select',
    name: 'sex',
    label: ['Sexe à la naissance', 'Sex at birth'],
    required: true,
    options: { FEMALE: ['Féminin', 'Female'], MALE: ['Masculin', 'Male'] },
  },
  {
    kind: 'select',
    name: 'nationality',
    label: ['Nationalité', 'Nationality'],
    options: nationalityOptions,
    assumed: 'CD',
  },
  { kind: 'phone', name: 'phone', label: ['Numéro de téléphone', 'Phone number'], required: true },
  { kind: 'phone', name: 'phone2', label: ['Téléphone secondaire', 'Secondary phone'] },
];
