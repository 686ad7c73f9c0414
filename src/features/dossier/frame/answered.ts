import type { JsonMap } from '../../../core/backend/json_map';

const isAnswer = (value: unknown): boolean =>
  value !== undefined &&
  value !== null &&
  !(typeof value === 'string' && value.trim() === '') &&
  !(Array.isArray(value) && value.length === 0);

/** What has been answered. A field that was emptied is left out, so that it is gone once the file is saved. */
export const answered = (values: JsonMap): JsonMap =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => isAnswer(value)));
