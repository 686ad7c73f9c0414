import type { AssistantTables } from '../../contract/assistant';
import type { Views } from '../engine/implementation';
import { readOutput, statusOf } from './requests';

export const assistantViews: Views<AssistantTables> = {
  ai_self_use_settings: (caller, tables) =>
    tables.aiSelfUses
      .where(({ id }) => caller.actsFor(id))
      .map(({ id, enabled }) => ({ patient_id: id, enabled })),

  ai_requests: (caller, tables, world) =>
    tables.aiRequests
      .where(({ patientId }) => caller.actsFor(patientId))
      .map((request) => ({
        id: request.id,
        patient_id: request.patientId,
        task: request.task,
        status: statusOf(request, world),
        refusal_reason: request.refusalReason,
        user_input: request.input,
        created_at: request.createdAt,
        is_simulated: true,
        ai_outputs: () => [readOutput(request, world)].filter((output) => output !== null),
      })),
};
