import { type AiTask, type AssistantProcedures, longestQuestion } from '../../contract/assistant';
import type { Caller } from '../engine/caller';
import type { Implementation } from '../engine/implementation';
import { logAccess } from '../permissions/record_access';
import type { Tables } from '../tables';
import { isCarriedBy } from '../transport/missions';
import { providerState, readOutput, statusOf } from './requests';

/** The record is open to whoever the patient has let in, and to the crew that carries her for its own sheet. */
function mustBeAllowed(
  caller: Caller,
  tables: Tables,
  patientId: string,
  task: AiTask,
  subject: string | null,
): void {
  if (task === 'PREHOSPITAL_HANDOVER' && isCarriedBy(caller, tables, subject, patientId)) return;
  caller.mustActOrCareFor(patientId, 'AI_ANALYSIS');
}

export const assistantProcedures: Implementation<AssistantProcedures> = {
  ai_provider_available: (_params, _caller, _tables, world) => providerState(world) !== 'MISSING',

  request_ai_assistance({ p_patient, p_task, p_user_input }, caller, tables, world) {
    mustBeAllowed(caller, tables, p_patient, p_task, p_user_input);
    const refusalReason = () => {
      if (providerState(world) === 'MISSING') return 'AI_PROVIDER_NOT_CONFIGURED';
      // Professionals answer themselves for what they ask about their patients.
      const isSelfUse = caller.actsFor(p_patient);
      if (isSelfUse && !tables.aiSelfUses.get(p_patient)?.enabled) return 'AI_SELF_USE_NOT_ENABLED';
      return (p_user_input ?? '').length > longestQuestion ? 'INPUT_TOO_LONG' : null;
    };
    const request = tables.aiRequests.insert({
      patientId: p_patient,
      task: p_task,
      input: p_user_input,
      refusalReason: refusalReason(),
      askerUserId: caller.userId,
      isForCare: !caller.actsFor(p_patient),
      isSeen: false,
      fails: providerState(world) === 'FAILING',
      createdAt: world.clock.now(),
    });
    return { status: statusOf(request, world), reason: request.refusalReason };
  },

  /** A refused request doesn't take away the answer to an earlier one. */
  my_ai_assist({ p_patient, p_task, p_subject }, caller, tables, world) {
    mustBeAllowed(caller, tables, p_patient, p_task, p_subject);
    const latest = tables.aiRequests
      .where(
        ({ patientId, task, input, refusalReason }) =>
          patientId === p_patient && task === p_task && input === p_subject && refusalReason === null,
      )
      .at(-1);
    return latest ? { status: statusOf(latest, world), output: readOutput(latest, world) } : null;
  },

  set_ai_self_use({ p_patient, p_enabled: enabled }, caller, tables, world) {
    const userId = caller.mustBeSignedIn();
    const id = p_patient ?? tables.patients.find((patient) => patient.userId === userId)?.id ?? '';
    caller.mustActFor(id);
    const known = tables.aiSelfUses.get(id);
    if (known?.enabled === enabled) return null;
    if (known) tables.aiSelfUses.update(id, { enabled });
    else tables.aiSelfUses.insert({ id, enabled });
    const action = enabled ? 'PRIVACY_AI_ENABLED' : 'PRIVACY_AI_DISABLED';
    logAccess(world, caller, { patientId: id, action });
    return null;
  },
};
