import type { AiOutputRow, AiRequestStatus } from '../../contract/assistant';
import type { World } from '../engine/world';
import { simulateOutput } from './simulated_output';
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

export const outputOf = (request: AiRequest, world: World): AiOutputRow | null =>
  statusOf(request, world) === 'COMPLETED' ? simulateOutput(world.tables, request.task, request.input) : null;
