import type { AiOutputRow, AiRequestStatus, AiTask } from '../../contract/assistant';
import type { World } from '../engine/world';
import { cycleInsight, prenatalSummary } from '../maternity/insights';
import { simulatedAnswer, simulateOutput } from './simulated_output';
import type { AiRequest } from './tables';

/** How long a request waits for the model, and when the model is done with it. */
const startsAfter = 1;
const endsAfter = 4;

export const providerState = ({ tables }: World) => tables.aiProviders.get('provider')?.state ?? 'WORKING';

export function statusOf({ refusalReason, fails, createdAt }: AiRequest, { clock }: World): AiRequestStatus {
  if (refusalReason) return 'REFUSED';
  if (createdAt > clock.now({ seconds: -startsAfter })) return 'PENDING';
  if (createdAt > clock.now({ seconds: -endsAfter })) return 'PROCESSING';
  return fails ? 'FAILED' : 'COMPLETED';
}

/** What comes without a text, and is made from the patient's record. */
const fromRecord: { [Task in AiTask]?: (world: World, patientId: string) => Record<string, unknown> } = {
  PRENATAL_SUMMARY: prenatalSummary,
  CYCLE_INSIGHT: cycleInsight,
};

export function outputOf(request: AiRequest, world: World): AiOutputRow | null {
  if (statusOf(request, world) !== 'COMPLETED') return null;
  const { task, input, patientId } = request;
  const readRecord = fromRecord[task];
  return readRecord
    ? simulatedAnswer(
        readRecord(world, patientId),
        "Réponse composée à partir de ce qui est noté dans l'application.",
      )
    : simulateOutput(world.tables, task, input);
}
