import type { Provenance } from '../../../../contract/measurements/smart_health';
import { vocabulary } from '../../../core/text/vocabulary';

/** Where a value comes from. */
export const provenanceCategories = vocabulary<Provenance['category']>(
  {
    A_DEVICE: ['Appareil', 'Device', 'teal'],
    B_PHONE_SENSOR: ['Capteur du téléphone', 'Phone sensor', 'blue'],
    C_ESTIMATE: ['Estimation', 'Estimate', 'orange'],
    D_IMPORTED: ['Importée', 'Imported', 'violet'],
    E_MANUAL: ['Saisie', 'Entered', 'grey'],
  },
  ['—', '—', 'grey'],
);

/** Who vouches for a value. */
export const provenanceValidations = vocabulary<Provenance['validation']>(
  {
    VALIDATED_MEDICAL_DEVICE: ['Dispositif médical validé', 'Validated medical device'],
    DEVICE_NOT_MEDICALLY_VALIDATED: ['Appareil non validé médicalement', 'Device not medically validated'],
    PHONE_SENSOR_NOT_VALIDATED: ['Capteur non validé médicalement', 'Sensor not medically validated'],
    ESTIMATE_NOT_VALIDATED: ['Estimation, non validée médicalement', 'Estimate, not medically validated'],
    IMPORTED_UNVERIFIED: ['Importée, non vérifiée', 'Imported, unverified'],
    PROFESSIONAL_ENTRY: ['Saisie par un professionnel', 'Entered by a professional'],
    PATIENT_REPORTED: ['Déclarée par le patient', 'Patient-reported'],
  },
  ['', ''],
);
