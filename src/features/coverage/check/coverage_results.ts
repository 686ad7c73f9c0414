import type { CoverageResult } from '../../../../contract/coverage/checks';
import { vocabulary } from '../../../core/text/vocabulary';

export const { label: coverageResultLabel, tone: coverageResultTone } = vocabulary<
  CoverageResult | 'UNKNOWN'
>(
  {
    ACTIVE_ELIGIBLE: [
      'Couverture active : prestation potentiellement admissible',
      'Active coverage: service potentially eligible',
      'teal',
    ],
    EXCLUDED: [
      'Couverture active, mais prestation exclue (ou délai de carence)',
      'Active coverage, but service excluded (or waiting period)',
      'red',
    ],
    PREAUTH_REQUIRED: ['Autorisation préalable nécessaire', 'Prior authorisation required', 'orange'],
    INFO_REQUIRED: ['Informations complémentaires nécessaires', 'More information needed', 'orange'],
    NOT_ACTIVE: [
      'Couverture expirée ou suspendue à cette date',
      'Coverage expired or suspended on this date',
      'red',
    ],
    PROVIDER_NOT_IN_NETWORK: [
      'Établissement non couvert par un accord en vigueur',
      'Facility not covered by an agreement in force',
      'red',
    ],
    UNKNOWN: [
      'Vérification impossible : contrôle manuel nécessaire',
      'Cannot verify: manual check needed',
      'red',
    ],
  },
  'UNKNOWN',
);
