/*
 * Puts together the single services section for organisations of every type. The groups for care
 * facilities, pharmacies, laboratories, ambulances and insurers are all in the list, each under a
 * condition, and the questions on opening days, hours and payment follow for everyone. The list is
 * a constant and knows nothing of the account kind, so a question without a condition is asked of
 * every organisation.
 */
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import type { FormItem } from '../../../core/form/form_item';
import { FacilityService } from '../vocabulary/facility_vocabulary';
import { availableServicesNote } from './notes';
import {
  capabilitiesQuestion,
  dispatchPhoneQuestion,
  serviceAreaQuestion,
  workingDays,
} from './shared_questions';
import { askedIf, isCareFacility, isInsurer, isLaboratory, isOfType } from './type_conditions';

/**
 * The same condition decides whether a medical director is asked for among the managers. The label
 * of the chips is hidden because the section already bears the title "Services". None of these
 * answers is required.
 */
const ofCareFacilities = askedIf(isCareFacility, [
  {
    kind: 'chips',
    name: 'services',
    label: 'Services',
    isLabelHidden: true,
    options: FacilityService,
  },
  { kind: 'digits', name: 'beds', label: ['Nombre de lits', 'Number of beds'] },
  {
    kind: 'choice',
    name: 'on_call',
    label: ['Garde (jours, horaires)', 'On-call (days, hours)'],
    options: [
      ['24 h/24, 7 j/7', '24/7'],
      ['Garde de nuit', 'Night on-call'],
      ['Week-end et jours fériés', 'Weekends and public holidays'],
      ['Pas de garde', 'No on-call service'],
    ],
    other: true,
  },
]);

/**
 * Both lists are closed: unlike the on-call question of care facilities, they take no answer of
 * one's own. Neither has to be answered.
 */
const ofPharmacies = askedIf(isOfType('PHARMACY'), [
  {
    kind: 'choice',
    name: 'on_duty',
    label: ['Pharmacie de garde (jours)', 'On-duty pharmacy (days)'],
    options: [
      ['Oui, 24 h/24', 'Yes, 24/7'],
      ['Oui, par rotation', 'Yes, on a rota'],
      ['Non', 'No'],
    ],
  },
  {
    kind: 'choice',
    name: 'delivery',
    label: ['Livraison (si autorisée)', 'Delivery (if authorised)'],
    options: [
      ['Oui', 'Yes'],
      ['Sur demande', 'On request'],
      ['Non', 'No'],
    ],
  },
]);

/**
 * The first two questions store their answer under the same name, `analyses`. That works because
 * an organisation has one type at a time, so they never appear together, and because the type
 * question clears `analyses` when the type changes. The conditions differ from item to item, so
 * they are written on each instead of around the whole group. In the turnaround options a pair
 * holds the French and English wordings, while a plain text such as "24 h" serves both languages.
 */
const ofLaboratories: FormItem[] = [
  {
    when: isOfType('IMAGING_CENTER'),
    kind: 'multiChoice',
    name: 'analyses',
    label: ["Examens d'imagerie proposés", 'Imaging examinations offered'],
    options: [
      ['Radiographie', 'X-ray'],
      ['Échographie', 'Ultrasound'],
      ['Scanner', 'CT scan'],
      ['IRM', 'MRI'],
      ['Mammographie', 'Mammography'],
      ['Électrocardiogramme', 'Electrocardiogram'],
    ],
    other: true,
  },
  {
    when: isOfType('LABORATORY'),
    kind: 'multiChoice',
    name: 'analyses',
    label: ['Analyses / examens proposés', 'Tests / examinations offered'],
    options: [
      ['Hématologie', 'Haematology'],
      ['Biochimie', 'Biochemistry'],
      ['Parasitologie', 'Parasitology'],
      ['Microbiologie / bactériologie', 'Microbiology / bacteriology'],
      ['Sérologie / immunologie', 'Serology / immunology'],
      ['Hormonologie', 'Endocrinology tests'],
      ['Anatomie pathologique', 'Pathology'],
      ['Biologie moléculaire (PCR)', 'Molecular biology (PCR)'],
    ],
    other: true,
  },
  {
    when: isLaboratory,
    kind: 'choice',
    name: 'turnaround',
    label: ['Délais de rendu des résultats', 'Result turnaround times'],
    options: [['Le jour même', 'Same day'], '24 h', '48 h', '72 h', ['Plus de 72 h', 'More than 72 h']],
    other: true,
  },
];

/**
 * The dispatch phone, service area and capabilities are the very questions that paramedics get in
 * their own application, so a change to one of them reaches both wizards. Vehicles differ: here
 * one free text of two lines has room for a whole fleet, while a paramedic gives a type and a
 * registration separately.
 */
const ofAmbulances = askedIf(isOfType('AMBULANCE_SERVICE'), [
  dispatchPhoneQuestion,
  {
    kind: 'text',
    name: 'vehicles',
    label: ['Véhicules (type, immatriculation)', 'Vehicles (type, registration)'],
    lines: 2,
  },
  serviceAreaQuestion,
  capabilitiesQuestion,
]);

/**
 * The claims contact is the only answer in this group that an insurer can't leave out.
 */
const ofInsurers = askedIf(isInsurer, [
  {
    kind: 'text',
    name: 'claims_contact',
    label: ['Contact prise en charge (téléphone, e-mail)', 'Claims contact (phone, email)'],
    required: true,
  },
  {
    kind: 'text',
    name: 'products',
    label: ['Produits / plans de couverture', 'Products / coverage plans'],
    lines: 2,
  },
  {
    kind: 'text',
    name: 'claims_procedure',
    label: ['Procédure de prise en charge et délais', 'Claims procedure and timelines'],
    lines: 2,
  },
  {
    kind: 'text',
    name: 'network',
    label: ['Structures conventionnées', 'Contracted facilities'],
    lines: 2,
  },
]);

/** What the organisation offers, and when. */
export const serviceItems: FormItem[] = [
  {
    kind: 'section',
    icon: <IcOutlineMedicalServices />,
    title: 'Services',
    items: [
      ...ofCareFacilities,
      ...ofPharmacies,
      ...ofLaboratories,
      ...ofAmbulances,
      ...ofInsurers,
      {
        kind: 'multiChoice',
        name: 'opening_days',
        label: ["Jours d'ouverture", 'Opening days'],
        options: workingDays,
      },
      { kind: 'text', name: 'opening_hours', label: ['Horaires', 'Hours'], hint: '08:00 – 17:00' },
      {
        kind: 'multiChoice',
        name: 'payment_methods',
        label: ['Modes de paiement / assurances acceptées', 'Payment methods / insurance accepted'],
        options: [
          ['Espèces', 'Cash'],
          'M-Pesa',
          'Orange Money',
          'Airtel Money',
          'Afrimoney',
          ['Carte bancaire', 'Bank card'],
          ['Virement bancaire', 'Bank transfer'],
          ['Assurance / mutuelle', 'Insurance / mutual'],
        ],
        other: true,
      },
      availableServicesNote,
    ],
  },
];
