import type { AiOutputRow, AiRequestStatus, AiTask } from '../../contract/assistant';
import type { World } from '../engine/world';
import { labExplanation } from '../laboratory/insights';
import { cycleInsight, prenatalSummary } from '../maternity/insights';
import { measurementInsight } from '../measurements/insights';
import { prescriptionCheck, prescriptionExplanation, treatmentInsight } from '../pharmacy/insights';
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

/** What is made from the patient's record. */
const fromRecord: {
  [Task in AiTask]?: (world: World, patientId: string, input: string | null) => Record<string, unknown>;
} = {
  PRENATAL_SUMMARY: prenatalSummary,
  CYCLE_INSIGHT: cycleInsight,
  PRESCRIPTION_CHECK: prescriptionCheck,
  PRESCRIPTION_EXPLANATION: prescriptionExplanation,
  ADHERENCE_INSIGHT: treatmentInsight,
  LAB_EXPLANATION: labExplanation,
  MEASUREMENT_TRENDS: measurementInsight,
};

function outputOf(request: AiRequest, world: World): AiOutputRow | null {
  if (statusOf(request, world) !== 'COMPLETED') return null;
  const { task, input, patientId } = request;
  const readRecord = fromRecord[task];
  return readRecord
    ? simulatedAnswer(
        readRecord(world, patientId, input),
        "Réponse composée à partir de ce qui est noté dans l'application.",
      )
    : simulateOutput(world.tables, task, input);
}

/** For whoever fetches it: from then on she needn't be told of it. */
export function readOutput(request: AiRequest, world: World): AiOutputRow | null {
  const output = outputOf(request, world);
  if (output && !request.isSeen) world.tables.aiRequests.update(request.id, { isSeen: true });
  return output;
}

/** An open page fetches its answer within seconds; by then whoever has asked has left it. */
const longestFetch = { seconds: -20 };

/** Nobody misses signs of an emergency because she has closed the page, and no professional waits there for an answer. */
export function tellUnseenAnswers(world: World): void {
  const { tables, clock } = world;
  const latest = clock.now(longestFetch);
  for (const request of tables.aiRequests.where(({ isSeen, createdAt }) => !isSeen && createdAt < latest)) {
    tables.aiRequests.update(request.id, { isSeen: true });
    const { askerUserId, isForCare, patientId } = request;
    const output = outputOf(request, world);
    if (!askerUserId || !output) continue;
    if (isForCare) {
      world.notifyOf(patientId, askerUserId, { category: 'AI_OUTPUT', titleKey: 'notifAiOutputReady' });
    }
    if (isForCare || !output.urgent_orientation) continue;
    world.notify(askerUserId, {
      category: 'AI_ORIENTATION',
      titleKey: 'notifAiUrgentOrientation',
      priority: 'critical',
    });
  }
}
