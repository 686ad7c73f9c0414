import type { AiOutputRow, AiRequestStatus } from '../../../contract/assistant';
import { fieldsOf, type JsonMap } from '../../core/backend/json_map';

/** What a model has answered. All of it is text to be shown as it stands. */
export interface AiOutput {
  content: unknown;
  explanation: string;
  limitations: string;
  /** It points to possible signs of an emergency. */
  isUrgent: boolean;
  isSimulated: boolean;
}

export function parseAiOutput(row: JsonMap): AiOutput {
  const { text, flag } = fieldsOf<AiOutputRow>(row);
  return {
    content: row.content ?? null,
    explanation: text('explanation')?.trim() ?? '',
    limitations: text('limitations')?.trim() ?? '',
    isUrgent: flag('urgent_orientation'),
    isSimulated: flag('is_simulated'),
  };
}

export const isBeingPrepared = (status: string | null | undefined): boolean =>
  (['PENDING', 'PROCESSING'] satisfies AiRequestStatus[] as (string | null | undefined)[]).includes(status);

export const isMap = (value: unknown): value is JsonMap =>
  typeof value === 'object' && value != null && !Array.isArray(value);

/** A value of a model's answer as it is written. */
export const written = (value: unknown): string =>
  typeof value === 'string' ? value : JSON.stringify(value);
