import type { RefusalCode } from '../../../../../contract/refusal_code';
import type { Wording } from '../../../../core/text/wording';

/** Every new file is examined before anybody gets it. */
export const scanRefusals = {
  FILE_SCAN_PENDING: [
    "Fichier en cours d'analyse de sécurité : réessayez dans un instant.",
    'File is being security-scanned: try again in a moment.',
  ],
  FILE_BLOCKED_MALWARE: ["Fichier bloqué par l'analyse de sécurité.", 'File blocked by the security scan.'],
} as const satisfies { [Code in RefusalCode]?: Wording };
