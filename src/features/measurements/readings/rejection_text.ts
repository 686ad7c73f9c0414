import { userErrorWording } from '../../../core/errors/app_error_sentences';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';

const notRegistered = [
  "Cet appareil n'est pas enregistré pour cette mesure.",
  'This device is not registered for this reading.',
] as const;

const rejections = vocabulary({
  PHONE_CANNOT_MEASURE_BLOOD_PRESSURE: [
    'Le téléphone ne peut pas mesurer la tension : utilisez un tensiomètre.',
    'The phone cannot measure blood pressure: use a blood pressure monitor.',
  ],
  UNIT_NOT_ALLOWED_FOR_TYPE: ['Unité non acceptée.', 'Unit not accepted.'],
  VALUE_OUT_OF_PLAUSIBLE_RANGE: [
    'Valeur impossible : vérifiez la saisie.',
    'Impossible value: please check your entry.',
  ],
  SECONDARY_VALUE_INVALID: [
    'Le chiffre du bas doit être inférieur au chiffre du haut.',
    'The bottom number must be lower than the top number.',
  ],
  MEASURED_AT_OUT_OF_RANGE: ['Date de mesure impossible.', 'Impossible reading date.'],
  PHONE_ESTIMATE_NOT_ALLOWED_FOR_TYPE: [
    'Le téléphone ne peut pas mesurer cette valeur : utilisez un appareil.',
    'The phone cannot measure this value: use a device.',
  ],
  DEVICE_NOT_REGISTERED_FOR_PATIENT: notRegistered,
  DEVICE_DOES_NOT_MEASURE_THIS_TYPE: notRegistered,
});

/** Why the backend has refused a reading. */
export const measurementRejectionText = (reason: string | null): Wording =>
  rejections.has(reason) ? rejections.wording(reason) : userErrorWording('generic');
