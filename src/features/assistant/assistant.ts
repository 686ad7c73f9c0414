import { queryOptions } from '@tanstack/react-query';
import type { AiRequestRow, AiTask, Orientation } from '../../../contract/assistant';
import { callAppRpc, readBackendClient } from '../../core/backend/backend';
import { entriesInOrder, fieldsOf, type JsonMap, toJsonMapList } from '../../core/backend/json_map';
import { userErrorWording } from '../../core/errors/app_error_sentences';
import type { Wording } from '../../core/text/wording';
import { type AiOutput, isBeingPrepared, isMap, parseAiOutput, written } from './ai_output';

const task = 'SYMPTOM_STRUCTURING' satisfies AiTask;
const newest = 30;

/** One question to the assistant, with what came of it. */
export interface AssistantRequest {
  id: string;
  question: string | null;
  state: 'pending' | 'refused' | 'failed' | 'answered' | 'unreadable';
  refusalReason: string | null;
  output: AiOutput | null;
}

export interface AiAssistantState {
  providerAvailable: boolean;
  selfUseEnabled: boolean;
  /** The oldest first. */
  requests: AssistantRequest[];
}

export function parseAssistantRequest(row: JsonMap): AssistantRequest {
  const question = typeof row.user_input === 'string' ? row.user_input : null;
  const request = { id: String(row.id), question, refusalReason: null, output: null };
  try {
    const { text } = fieldsOf<AiRequestRow>(row);
    const status = text('status');
    if (isBeingPrepared(status)) return { ...request, state: 'pending' };
    if (status === 'REFUSED') return { ...request, state: 'refused', refusalReason: text('refusal_reason') };
    // The relation comes as a list, or as its one row.
    const [output] = isMap(row.ai_outputs) ? [row.ai_outputs] : toJsonMapList(row.ai_outputs);
    if (status === 'FAILED' || !output) return { ...request, state: 'failed' };
    return { ...request, state: 'answered', output: parseAiOutput(output) };
  } catch {
    return { ...request, state: 'unreadable' };
  }
}

async function loadAiAssistantState(patientId: string | null): Promise<AiAssistantState> {
  const providerAvailable = (await callAppRpc('ai_provider_available')) === true;
  if (!patientId) return { providerAvailable, selfUseEnabled: false, requests: [] };
  const { rest } = await readBackendClient();
  const [settings, requests] = await Promise.all([
    rest
      .from('ai_self_use_settings')
      .select('enabled')
      .eq('patient_id', patientId)
      .maybeSingle()
      .throwOnError(),
    rest
      .from('ai_requests')
      .select(
        'id, status, refusal_reason, user_input, created_at, is_simulated, ai_outputs(content, explanation, limitations, urgent_orientation, is_simulated)',
      )
      .eq('patient_id', patientId)
      .eq('task', task)
      .order('created_at', { ascending: false, nullsFirst: false })
      .limit(newest)
      .throwOnError(),
  ]);
  return {
    providerAvailable,
    selfUseEnabled: settings.data?.enabled === true,
    requests: toJsonMapList(requests.data).map(parseAssistantRequest).reverse(),
  };
}

/** The assistant of the signed-in person's own record. */
export const aiAssistantStateProvider = (patientId: string | null) =>
  queryOptions({
    queryKey: ['ai_assistant', patientId],
    queryFn: () => loadAiAssistantState(patientId),
    staleTime: 0,
  });

export const isAnswerAwaited = ({ requests }: AiAssistantState): boolean =>
  requests.some(({ state }) => state === 'pending');

/** Shows a question that was sent, until the backend's own list holds it. */
export const withQuestion = (state: AiAssistantState, question: string): AiAssistantState => ({
  ...state,
  requests: [
    ...state.requests,
    { id: 'sent', question, state: 'pending', refusalReason: null, output: null },
  ],
});

export const askAssistant = (patientId: string, question: string) =>
  callAppRpc('request_ai_assistance', {
    p_patient: patientId,
    p_task: task,
    p_purpose: 'Assistant Tuvela : question de santé',
    p_user_input: question,
  });

export const enableAiAssistant = (patientId: string) =>
  callAppRpc('set_ai_self_use', { p_patient: patientId, p_enabled: true });

export const noProvider: Wording = [
  "L'assistant IA n'est pas encore activé : le fournisseur d'intelligence artificielle est en cours de choix et de validation. Aucune réponse inventée n'est donnée en attendant.",
  'The AI assistant is not yet active: the AI provider is being chosen and validated. No made-up answer is given in the meantime.',
];

export function assistantRefusalText(reason: string | null): Wording {
  if (reason === 'AI_PROVIDER_NOT_CONFIGURED') return noProvider;
  if (reason === 'AI_SELF_USE_NOT_ENABLED') {
    return ["Activez d'abord l'assistant ci-dessus.", 'Turn on the assistant above first.'];
  }
  return userErrorWording('generic');
}

const orientations: Record<Orientation, Wording> = {
  EMERGENCY: [
    'Urgence : appelez les secours ou rendez-vous aux urgences',
    'Emergency: call emergency services or go to the emergency department',
  ],
  SEE_DOCTOR_SOON: ['Consultez un médecin rapidement', 'See a doctor soon'],
  CONTACT_YOUR_DOCTOR: ['Parlez-en à votre médecin', 'Talk to your doctor'],
  SELF_CARE_ADVICE: ['Conseils à suivre chez vous', 'Self-care advice'],
};

const assistantOrientationLabel = (value: unknown): Wording | null =>
  (typeof value === 'string' && Object.hasOwn(orientations, value) && orientations[value as Orientation]) ||
  null;

/** The symptom itself comes before what is said of it. */
const orderOfSymptom = ['symptom', 'name', 'label', 'location', 'severity', 'since', 'duration'];

const symptomLine = (symptom: unknown): string =>
  isMap(symptom)
    ? entriesInOrder(symptom, orderOfSymptom)
        .flatMap(([, value]) => (value === null ? [] : written(value)))
        .join(' — ')
    : written(symptom);

/** What a conversation shows of an answer: its text, or in its place the symptoms or how it was reached. */
export function readAnswer({ content, explanation, isUrgent }: AiOutput) {
  const map = isMap(content) ? content : {};
  const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);
  const answer = typeof map.answer === 'string' ? map.answer.trim() : '';
  const symptoms = answer ? [] : listOf(map.structured_symptoms).map(symptomLine);
  const isEmergency = isUrgent || map.orientation === 'EMERGENCY';
  return {
    text: answer || (symptoms.length === 0 ? explanation : ''),
    symptoms,
    questions: listOf(map.questions_to_ask_doctor).map(written),
    isEmergency,
    orientation: isEmergency ? null : assistantOrientationLabel(map.orientation),
  };
}
