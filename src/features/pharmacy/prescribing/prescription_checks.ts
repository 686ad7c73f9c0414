import type { PrescriptionFindingRow } from '../../../../contract/pharmacy/prescribing';
import type { RefusalCode } from '../../../../contract/refusal_code';
import { type Explain, failureSentence, refusalText } from '../../../core/errors/refusal';
import { frenchText, type Wording } from '../../../core/text/wording';
import { productKindWording } from '../registry/medicine_words';

/** Why a prescription can't be written at all. */
const prescriptionServerErrors: readonly (readonly [RefusalCode, Wording])[] = [
  [
    'DUPLICATE_ITEM',
    ["Le même produit figure deux fois sur l'ordonnance.", 'The same product appears twice.'],
  ],
  [
    'ROUTE_FORM_MISMATCH',
    [
      'La voie indiquée ne correspond pas à la forme du produit choisi.',
      'Route does not match the product form.',
    ],
  ],
  [
    'OFF_CATALOG_REASON_REQUIRED',
    [
      'Indiquez pourquoi le médicament est saisi hors catalogue.',
      'Give the reason for an off-catalogue medicine.',
    ],
  ],
  [
    'PRESCRIBER_SCOPE_EXCEEDED',
    [
      'Ce médicament dépasse votre habilitation de prescription.',
      'This medicine exceeds your prescribing rights.',
    ],
  ],
  ['CATALOG_ITEM_NOT_FOUND', ['Produit introuvable dans le catalogue.', 'Product not found in catalogue.']],
  [
    'PRESCRIBER_NOT_AUTHORIZED',
    ["Votre profil n'est pas habilité à prescrire.", 'Your profile is not authorised to prescribe.'],
  ],
];

/** Null for any other failure, such as a missing network. */
export function prescriptionServerErrorMessage(failure: unknown): Wording | null {
  const text = refusalText(failure);
  return prescriptionServerErrors.find(([code]) => text.includes(code))?.[1] ?? null;
}

export const explainPrescription: Explain = (failure) =>
  prescriptionServerErrorMessage(failure) ?? failureSentence(failure);

export function prescriptionCheckMessage({ code, detail }: PrescriptionFindingRow): Wording {
  const about = String(detail ?? '');
  switch (code) {
    case 'AMM_EXPIRED':
      return [`AMM expirée en RDC (${about})`, `Authorisation expired (${about})`];
    case 'NOT_A_MEDICINE':
      return [
        `Ce produit n'est pas un médicament (${frenchText(productKindWording(about))})`,
        'Not a medicine',
      ];
    case 'OFF_CATALOG':
      return ['Médicament saisi hors catalogue', 'Off-catalogue medicine'];
    case 'SAME_ACTIVE_INGREDIENT':
      return [
        `Même principe actif qu'une autre ligne (${about})`,
        `Same active ingredient as another line (${about})`,
      ];
    case 'MISSING_CLINICAL_FIELDS':
      return ['Dose, fréquence ou quantité manquante', 'Dose, frequency or quantity missing'];
    case 'KNOWN_ALLERGY':
      return [`Allergie connue du patient : ${about}`, `Known patient allergy: ${about}`];
    default:
      return code;
  }
}
