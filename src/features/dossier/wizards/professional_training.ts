import type { FormItem } from '../../../core/form/form_item';
import {
  DrivingLicenceExpiryField,
  educationQuestion,
  specialtiesQuestion,
} from '../career/career_questions';
import type { ApplicationProfession } from '../vocabulary/application_profession';
import { diplomaLevelQuestion } from './shared_questions';

const licensingBody: FormItem = {
  kind: 'choice',
  name: 'licensing_body',
  label: ["Ordre / autorité d'inscription", 'Council / registering authority'],
  options: [
    ["Conseil national de l'Ordre des médecins (CNOM)", 'National Council of the Order of Physicians (CNOM)'],
    ['Ordre national des infirmiers du Congo (ONIC)', 'National Order of Nurses of Congo (ONIC)'],
  ],
  other: true,
};

/** What each profession has learned, and by whom it is registered. */
export const trainingItems: Record<ApplicationProfession, FormItem[]> = {
  DOCTOR: [
    specialtiesQuestion(),
    educationQuestion('MEDICINE', true),
    {
      kind: 'text',
      name: 'license_number',
      label: ["Numéro d'inscription à l'ordre", 'Professional registration number'],
      hint: ["Numéro d'inscription au Tableau du CNOM", 'Registration number on the CNOM roll'],
      required: true,
    },
    licensingBody,
  ],
  NURSE: [
    diplomaLevelQuestion,
    educationQuestion('NURSING', true),
    {
      kind: 'multiChoice',
      name: 'competences',
      label: ['Domaines / compétences', 'Fields / skills'],
      options: [
        ['Soins généraux', 'General care'],
        ['Pédiatrie', 'Paediatrics'],
        ['Maternité / obstétrique', 'Maternity / obstetrics'],
        ['Urgences', 'Emergency'],
        ['Bloc opératoire', 'Operating theatre'],
        ['Soins intensifs', 'Intensive care'],
        ['Anesthésie', 'Anaesthesia'],
        'Vaccination',
        ['Santé communautaire', 'Community health'],
        ['Santé mentale', 'Mental health'],
      ],
      other: true,
    },
    {
      kind: 'text',
      name: 'license_number',
      label: [
        "Numéro d'inscription à l'Ordre des infirmiers (ONIC)",
        'Nursing Council (ONIC) registration number',
      ],
      required: true,
    },
    licensingBody,
  ],
  MIDWIFE: [
    educationQuestion('MIDWIFERY', true),
    {
      kind: 'text',
      name: 'license_number',
      label: [
        "Numéro d'ordre / d'autorisation (si applicable)",
        'Registration / authorisation number (if any)',
      ],
    },
    licensingBody,
  ],
  PARAMEDIC: [
    {
      kind: 'multiChoice',
      name: 'first_aid_training',
      label: [
        'Formation secourisme / ambulancier (attestations)',
        'First-aid / paramedic training (certificates)',
      ],
      options: [
        ['Premiers secours (base)', 'Basic first aid'],
        ['Secourisme avancé', 'Advanced first aid'],
        ['Réanimation cardio-pulmonaire (RCP)', 'Cardiopulmonary resuscitation (CPR)'],
        ['Prise en charge des traumatismes', 'Trauma care'],
        ['Transport sanitaire', 'Patient transport'],
      ],
      other: true,
    },
    {
      kind: 'choice',
      name: 'driving_license_category',
      label: ['Permis de conduire : catégorie', 'Driving licence: category'],
      options: ['A', 'B', 'C', 'D', 'E'],
      other: true,
    },
    {
      kind: 'text',
      name: 'driving_license_number',
      label: ['Permis de conduire : numéro', 'Driving licence: number'],
    },
    DrivingLicenceExpiryField(["Permis de conduire : date d'expiration", 'Driving licence: expiry date']),
    educationQuestion(null, false),
  ],
  OTHER: [licensingBody],
};
