import type {
  MedicineRoute,
  MedicineRow,
  ProductKind,
  RdcStatus,
} from '../../../../contract/pharmacy/registry';
import type { PickLocalized } from '../../../core/text/language';
import { keepUnits } from '../../../core/text/numbers';
import { vocabulary } from '../../../core/text/vocabulary';

const rdcStatuses = vocabulary<Exclude<RdcStatus, 'UNVERIFIED'>>(
  {
    AMM_VALID: ['AMM valide en RDC', 'Valid marketing authorisation (DRC)', 'teal'],
    AMM_EXPIRED: ['AMM expirée', 'Marketing authorisation expired', 'red'],
    AMM_LISTED: ['Inscrit au répertoire (date de fin inconnue)', 'Listed (end date unknown)', 'orange'],
    WITHDRAWN: ['Retiré du catalogue', 'Withdrawn', 'red'],
  },
  ['Statut réglementaire non vérifié', 'Regulatory status not verified', 'orange'],
);

const productKinds = vocabulary<ProductKind>(
  {
    MEDICINE: ['Médicament', 'Medicine'],
    COSMETIC: ['Cosmétique', 'Cosmetic'],
    MEDICAL_DEVICE: ['Dispositif médical', 'Medical device'],
    SUPPLEMENT: ['Complément alimentaire', 'Food supplement'],
    DIAGNOSTIC: ['Diagnostic', 'Diagnostic'],
    OTHER: ['Autre produit', 'Other product'],
  },
  'MEDICINE',
);

const routes = vocabulary<Exclude<MedicineRoute, 'OTHER'>>(
  {
    ORAL: ['voie orale', 'oral'],
    INJECTABLE: ['voie injectable', 'injectable'],
    CUTANEOUS: ['voie cutanée', 'cutaneous'],
    OPHTHALMIC: ['voie ophtalmique', 'ophthalmic'],
    RECTAL: ['voie rectale', 'rectal'],
    VAGINAL: ['voie vaginale', 'vaginal'],
    INHALED: ['inhalation', 'inhaled'],
    NASAL: ['voie nasale', 'nasal'],
    AURICULAR: ['voie auriculaire', 'auricular'],
  },
  ['autre voie', 'other route'],
);

export const rdcStatusLabel = rdcStatuses.label;
export const rdcStatusTone = rdcStatuses.tone;
export const productKindLabel = productKinds.label;
export const productKindWording = productKinds.wording;
const routeLabel = routes.label;

type Named = Pick<MedicineRow, 'brand_name' | 'dci'>;

/** Its brand, and what is in it where that isn't the same. */
export const productDisplayName = ({ brand_name, dci }: Named): string =>
  [...new Set([brand_name, dci])].filter(Boolean).join(' — ');

/** A medicine as it is prescribed and sold: "Amoxicilline 500 mg — Gélule". */
export const medicineTitle = (name: string, strength: string | null, form: string | null): string =>
  [[name, strength && keepUnits(strength)].filter(Boolean).join(' '), form].filter(Boolean).join(' — ');

export const productDetailLine = (
  pickLocalized: PickLocalized,
  { strength, form, route, presentation }: Pick<MedicineRow, 'strength' | 'form' | 'route' | 'presentation'>,
): string =>
  [strength, form, route && routeLabel(pickLocalized, route), presentation].filter(Boolean).join(' · ');
