import IcOutlineBloodtype from '~icons/ic/outline-bloodtype';
import IcOutlineContactEmergency from '~icons/ic/outline-contact-emergency';
import IcOutlineLocationOn from '~icons/ic/outline-location-on';
import IcOutlinePhone from '~icons/ic/outline-phone';
import { canBe, measurementTypes, unitOf } from '../../../contract/measurements/measurement_types';
import type { FormItem, TextQuestion } from '../../core/form/form_item';
import { contactRelationOptions } from '../../core/reference/contact_relations';
import { nationalityOptions } from '../../core/reference/nationalities';
import { parseDecimalField } from '../../core/text/numbers';
import type { Wording } from '../../core/text/wording';
import { otherNationality } from './personal_information';

const invalid: Wording = ['Valeur invalide', 'Invalid value'];

/** Of a grown person, who weighs more than a newborn. */
const bodyMeasurement = (name: string, type: 'HEIGHT' | 'BODY_WEIGHT', lowest: number): TextQuestion => {
  const unit = unitOf(type);
  return {
    kind: 'decimal',
    name,
    label: measurementTypes[type].name,
    unit,
    check(text) {
      const value = parseDecimalField(text);
      return value !== null && value >= lowest && canBe(type, value, unit) ? null : invalid;
    },
  };
};

const bloodGroups = ['A+', 'A-', 'B+', 'B-', 'AB+', 'AB-', 'O+', 'O-'];

/** What somebody can change of herself. The record's own questions are only asked of who has one. */
export const personalItems = (hasRecord: boolean, isBloodGroupVerified: boolean): FormItem[] => [
  {
    kind: 'section',
    icon: <IcOutlinePhone />,
    title: ['Coordonnées', 'Contact details'],
    items: [
      { kind: 'phone', name: 'phone', label: ['Numéro de téléphone', 'Phone number'], required: true },
      {
        kind: 'select',
        name: 'nationality',
        label: ['Nationalité', 'Nationality'],
        options: { ...nationalityOptions, [otherNationality]: ['Autre nationalité', 'Other nationality'] },
      },
    ],
  },
  ...(hasRecord ? recordItems(isBloodGroupVerified) : []),
];

const recordItems = (isBloodGroupVerified: boolean): FormItem[] => [
  {
    kind: 'section',
    icon: <IcOutlineLocationOn />,
    title: ['Adresse de résidence', 'Home address'],
    items: [
      { kind: 'zone', name: 'zone_code' },
      { kind: 'text', name: 'address_detail', label: ['Quartier / Avenue', 'Neighbourhood / Avenue'] },
      { kind: 'text', name: 'address_line', label: ['Adresse complète', 'Full address'], required: true },
    ],
  },
  {
    kind: 'section',
    icon: <IcOutlineContactEmergency />,
    title: ['Personne à contacter', 'Contact person'],
    items: [
      { kind: 'text', name: 'contact_name', label: ['Nom complet', 'Full name'], required: true },
      {
        kind: 'select',
        name: 'contact_relation',
        label: ['Lien avec vous', 'Relationship to you'],
        options: contactRelationOptions,
        required: true,
      },
      {
        kind: 'phone',
        name: 'contact_phone',
        label: ['Téléphone de la personne à contacter', "Contact person's phone"],
        required: true,
      },
      {
        kind: 'text',
        name: 'contact_address',
        label: ['Adresse de la personne à contacter', "Contact person's address"],
      },
    ],
  },
  {
    kind: 'section',
    icon: <IcOutlineBloodtype />,
    title: ['Mensurations et groupe sanguin', 'Body measurements and blood group'],
    items: [
      bodyMeasurement('height', 'HEIGHT', 30),
      bodyMeasurement('weight', 'BODY_WEIGHT', 1),
      {
        kind: 'select',
        name: 'blood_group',
        label: ['Groupe sanguin', 'Blood group'],
        options: Object.fromEntries(bloodGroups.map((group) => [group, group])),
        ...(isBloodGroupVerified
          ? {
              locked: [
                'Vérifié par un soignant : ne peut plus être modifié ici',
                'Verified by a clinician: cannot be changed here',
              ] as const,
            }
          : {}),
      },
      ...(isBloodGroupVerified
        ? []
        : [{ kind: 'note', text: ['déclaré, non vérifié', 'reported, not verified'] } as const]),
    ],
  },
];
