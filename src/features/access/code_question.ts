import type { TextQuestion } from '../../core/form/form_item';
import type { Wording } from '../../core/text/wording';

export const wrongCode: Wording = ['Code incorrect ou expiré.', 'Incorrect or expired code.'];

/** For the six digits that an authenticator application shows. */
export const codeQuestion = {
  kind: 'code',
  name: 'code',
  label: ['Code à 6 chiffres', '6-digit code'],
  required: true,
  missing: wrongCode,
  check: (code) => (code.length === 6 ? null : wrongCode),
} as const satisfies TextQuestion;
