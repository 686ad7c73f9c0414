import type { MeasurementSource } from '../../../../contract/measurements/readings';
import { vocabulary } from '../../../core/text/vocabulary';

export const measurementSources = vocabulary<MeasurementSource>({
  VALIDATED_MEDICAL_DEVICE: ['Appareil médical validé', 'Validated medical device'],
  CONSUMER_DEVICE: ['Appareil grand public', 'Consumer device'],
  MANUAL_ENTRY: ['Saisie manuelle', 'Manual entry'],
  PROFESSIONAL_ENTRY: ['Saisie par un soignant', 'Entered by a professional'],
  ESTIMATE: ['Estimation (non médicale)', 'Estimate (not medical)'],
  IMPORTED: ["Importée d'une autre application", 'Imported from another app'],
  PHONE_SENSOR: ['Capteur du téléphone', 'Phone sensor'],
});
