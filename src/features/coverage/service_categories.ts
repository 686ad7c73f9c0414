import type { ServiceCategory } from '../../../contract/coverage/plans';
import { vocabulary } from '../../core/text/vocabulary';

/** The kinds of care, in the order in which every list and menu has them. */
export const serviceCategories = vocabulary<ServiceCategory>(
  {
    CONSULTATION: 'Consultation',
    TELECONSULTATION: ['Téléconsultation', 'Teleconsultation'],
    PHARMACY: ['Pharmacie', 'Pharmacy'],
    LAB: ['Analyses', 'Lab tests'],
    IMAGING: ['Imagerie', 'Imaging'],
    HOSPITALIZATION: ['Hospitalisation', 'Hospitalisation'],
    EMERGENCY: ['Urgences', 'Emergency'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);
