import { queryOptions } from '@tanstack/react-query';
import type { AiAssistRow, AiRequestStatus, AiTask } from '../../../contract/assistant';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf, type JsonMap, toJsonMapOrNull } from '../../core/backend/json_map';
import type { Wording } from '../../core/text/wording';
import { type AiOutput, parseAiOutput } from './ai_output';

/** What a page asks the AI about. */
export interface AiHelpSubject {
  task: AiTask;
  patientId: string | null;
  input: string | null;
}

export interface AiHelpResult {
  status: string | null;
  output: AiOutput | null;
}

function parseAiHelpResult(row: JsonMap): AiHelpResult {
  const output = toJsonMapOrNull(row.output);
  return { status: fieldsOf<AiAssistRow>(row).text('status'), output: output && parseAiOutput(output) };
}

/** The latest answer for the same task and input; null when there is none. */
export const aiHelpResultProvider = ({ task, patientId, input }: AiHelpSubject) =>
  queryOptions({
    queryKey: ['my_ai_assist', patientId, task, input],
    async queryFn(): Promise<AiHelpResult | null> {
      if (!patientId) return null;
      const subject = { p_patient: patientId, p_task: task, p_subject: input };
      const row = toJsonMapOrNull(await callAppRpc('my_ai_assist', subject));
      return row && parseAiHelpResult(row);
    },
    staleTime: 0,
  });

export const requestAiAssistance = (patientId: string, { task, input }: AiHelpSubject) =>
  callAppRpc('request_ai_assistance', {
    p_patient: patientId,
    p_task: task,
    p_purpose: `Aide dans la fonction ${task}`,
    p_user_input: input,
  });

export const aiHelpRefusalText = (reason: string | null): Wording =>
  reason === 'AI_PROVIDER_NOT_CONFIGURED'
    ? ["L'IA n'est pas encore activée sur le serveur.", 'AI is not enabled on the server yet.']
    : [`Demande refusée (${reason}).`, `Request declined (${reason}).`];

export const isFailed = (result: AiHelpResult | null): boolean =>
  result?.status === ('FAILED' satisfies AiRequestStatus);
