import { callAppRpc } from '../../../core/backend/backend';
import { postServiceApi } from '../../../core/backend/service_api';
import { StepsDone } from '../../../core/backend/steps_done';
import { BackendException } from '../../../core/errors/backend_exception';
import { backendIsAway } from '../../../core/errors/first_words';
import type { Explain } from '../../../core/errors/refusal';
import type { FormMap } from '../../../core/form/form_map';
import { withTimeLimit } from '../../../core/platform/time_limit';
import type { Wording } from '../../../core/text/wording';
import type { ChecksResult } from './checks_dialog';
import { explainPrescription, prescriptionServerErrorMessage } from './prescription_checks';
import type { WrittenPrescription } from './prescription_form';

/** Longer nobody waits for the checks who has a patient before her. */
const longestCheck = 20_000;

/** What the checks have found, or why they couldn't look; what can't become a prescription at all fails. */
export async function runPrescriptionChecks({
  p_patient,
  p_items,
}: WrittenPrescription): Promise<ChecksResult> {
  try {
    const checks = callAppRpc('prescription_checks', { p_patient, p_items });
    return { found: await withTimeLimit(checks, longestCheck) };
  } catch (failure) {
    if (prescriptionServerErrorMessage(failure)) throw failure;
    return { failure };
  }
}

/**
 * Freezes what was written and signs it. When the signature fails, or its answer is lost, the next try signs the same
 * version, also after a restart, unless something has been changed since.
 */
export async function createAndSignPrescription(
  form: FormMap,
  written: WrittenPrescription,
): Promise<Wording> {
  const steps = new StepsDone(form.values().created, async (created) =>
    form.change({ created: { ...created } }),
  );
  const versionId = await steps.once('create', written, async () => {
    const { version_id } = await callAppRpc('create_prescription', written);
    if (typeof version_id !== 'string') throw new TypeError('"version_id" is missing');
    return version_id;
  });
  const { test_signature } = await postServiceApi(`/prescriptions/versions/${versionId}/sign`).catch(
    (failure) => {
      // A service that answers, but can't sign, has failed to sign.
      throw failure instanceof TypeError && failure.message === backendIsAway
        ? new BackendException(500, 'HTTP_500')
        : failure;
    },
  );
  form.change({ created: undefined });
  return test_signature === true
    ? [
        'Ordonnance signée avec une signature de TEST (non valable légalement).',
        'Prescription signed with a TEST signature (not legally valid).',
      ]
    : [
        'Ordonnance signée. Le patient la retrouve avec son QR.',
        'Prescription signed. The patient will find it with its QR.',
      ];
}

/** Only the service that signs refuses in this way. */
export const explainSigning: Explain = (failure) => {
  if (!(failure instanceof BackendException)) return explainPrescription(failure);
  return failure.code.endsWith('NOT_CONFIGURED')
    ? [
        "Signature indisponible (aucun service de signature configuré). L'ordonnance reste en brouillon.",
        'Signature unavailable (no signing service configured). The prescription stays as a draft.',
      ]
    : [
        "La signature a échoué. L'ordonnance reste en brouillon ; réessayez.",
        'Signing failed. The prescription stays as a draft; try again.',
      ];
};
