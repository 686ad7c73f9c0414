import type { FormItem } from '../../../core/form/form_item';
import { weekdays } from '../../../core/text/weekdays';
import type { Wording } from '../../../core/text/wording';

/** What several applications and files ask alike. */

export const functionTitles: Wording[] = [
  ['Gérant', 'Manager'],
  ['Directeur général', 'Managing director'],
  ['Administrateur', 'Administrator'],
  ['Directeur administratif et financier', 'Administrative and finance director'],
  ['Médecin directeur', 'Medical director'],
  ['Pharmacien titulaire', 'Pharmacist in charge'],
  ['Responsable des ressources humaines', 'HR manager'],
  ['Responsable qualité', 'Quality manager'],
  ['Secrétaire', 'Secretary'],
  ['Réceptionniste', 'Receptionist'],
];

export const workingDays: Wording[] = [...weekdays, ['Jours fériés', 'Public holidays'], ['24 h/24', '24/7']];

export const diplomaLevelQuestion: FormItem = {
  kind: 'select',
  name: 'diploma_level',
  label: ['Niveau du diplôme', 'Degree level'],
  required: true,
  options: { A3: 'A3', A2: 'A2', A1: 'A1', L2: 'L2', OTHER: ['Autre', 'Other'] },
};

export const dispatchPhoneQuestion: FormItem = {
  kind: 'phone',
  name: 'dispatch_phone',
  label: ['Téléphone de régulation (dispatch)', 'Dispatch phone'],
  required: true,
};

export const serviceAreaQuestion: FormItem = {
  kind: 'text',
  name: 'service_area',
  label: ['Zone desservie', 'Service area'],
};

export const capabilitiesQuestion: FormItem = {
  kind: 'multiChoice',
  name: 'capabilities',
  label: [
    'Capacités (assis/couché, brancard, oxygène, équipage)',
    'Capabilities (seated/lying, stretcher, oxygen, crew)',
  ],
  options: [
    ['Oxygène', 'Oxygen'],
    ['Défibrillateur', 'Defibrillator'],
    ['Brancard', 'Stretcher'],
    ["Matériel d'immobilisation", 'Immobilisation equipment'],
    ['Aspirateur de mucosités', 'Suction unit'],
    ['Moniteur de signes vitaux', 'Vital signs monitor'],
    ["Kit d'accouchement", 'Delivery kit'],
    ['Équipe médicale à bord', 'Medical team on board'],
  ],
  other: true,
};
