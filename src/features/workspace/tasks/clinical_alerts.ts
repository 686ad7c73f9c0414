import { type QueryClient, type QueryKey, queryOptions } from '@tanstack/react-query';
import type { ClinicalAlertRow } from '../../../../contract/workspace/alerts';
import { professionalWorklistProvider } from '../../../core/account/professional_worklist';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { currentFullLocation, push } from '../../../core/navigation/page_stack';
import { showMessageSnack, showSnack } from '../../../core/navigation/snack';
import { sharedWork } from '../../../core/state/shared_work';
import { currentLanguage, pickLocalized } from '../../../core/text/language';
import type { Tone } from '../../../core/text/tone';
import { wordingIn } from '../../../core/text/wording';

/** The alerts of all patients that nobody has acknowledged yet. */
export const alertCenterProvider = queryOptions({
  queryKey: ['my_alert_center'],
  queryFn: async () => (await callAppRpc('my_alert_center')) ?? [],
  ...sharedWork,
});

export const isGrave = ({ severity }: Pick<ClinicalAlertRow, 'severity'>): boolean =>
  ['URGENT', 'CRITICAL', 'critical'].includes(severity);

/**
 * The code of the request of which a laboratory has to validate a critical value. Its patient's record isn't open there,
 * so that the alert names her without leading to her.
 */
export const requestNamedIn = ({ kind, patient_id, why }: ClinicalAlertRow): string | null =>
  kind === 'CRITICAL_RESULT' && patient_id == null
    ? (/\b(?:[0-9A-Z]{4}-){3}[0-9A-Z]{4}\b/.exec(why ?? '')?.[0] ?? null)
    : null;

export const alertTone = (alert: ClinicalAlertRow): Tone => (isGrave(alert) ? 'red' : 'orange');

/** Whoever has an open alert comes first, with the gravest one; the others stay in their order. */
export function alertedFirst<Patient extends { patientId: string }>(
  patients: readonly Patient[],
  alerts: readonly ClinicalAlertRow[],
) {
  const rows = patients.map((patient) => ({
    patient,
    alert: alerts.find(({ patient_id }) => patient_id === patient.patientId),
  }));
  const place = ({ alert }: (typeof rows)[number]) => (alert ? alerts.indexOf(alert) : alerts.length);
  return rows.sort((one, other) => place(one) - place(other));
}

const showingAlerts: QueryKey[] = [
  alertCenterProvider.queryKey,
  professionalWorklistProvider.queryKey,
  ['patient_measurement_alerts'],
  ['measurement_summary'],
];

/** For every list that shows them, and the patient's own page. */
export function rereadAlerts(holders: QueryClient): void {
  for (const queryKey of showingAlerts) void holders.invalidateQueries({ queryKey });
}

/** So long she can read whom the message would go to. */
const offeredFor = 10_000;

interface AlertedPatient {
  patientId: string | null;
  label: string | null;
}

/** Many who lie on a ward have no account. */
const explainWriting = refusalSentences({
  PARTICIPANT_NOT_ELIGIBLE: [
    'Ce patient ne peut pas recevoir de message sur Tuvela : allez le voir, ou appelez ses proches.',
    "This patient can't get messages on Tuvela: go and see them, or call their relatives.",
  ],
});

/** The patient sees her value too, and waits for a word: whoever has taken note of it can write to her at once. */
async function writeTo(patientId: string, subject: string): Promise<void> {
  const before = currentFullLocation();
  try {
    const id = await callAppRpc('open_care_conversation', { p_patient: patientId, p_subject: subject });
    if (currentFullLocation() === before) void push(`/connect/${encodeURIComponent(id)}`);
  } catch (failure) {
    showMessageSnack(wordingIn(currentLanguage(), explainWriting(failure)));
  }
}

/** An alert that somebody has seen leaves every list; whom it is about can be told next. */
export function finishAlert(holders: QueryClient, { patientId, label }: AlertedPatient): void {
  rereadAlerts(holders);
  const name = label ?? pickLocalized('ce patient', 'this patient');
  const isKnown = patientId != null;
  const offer = isKnown && pickLocalized(`Écrire à ${name} ?`, `Write to ${name}?`);
  showSnack(
    {
      text: [pickLocalized('Pris en compte.', 'Acknowledged.'), offer].filter(Boolean).join(' '),
      action: isKnown
        ? {
            label: pickLocalized('Écrire', 'Write'),
            onPress: () => void writeTo(patientId, label ?? 'Patient'),
          }
        : undefined,
    },
    offeredFor,
  );
}
