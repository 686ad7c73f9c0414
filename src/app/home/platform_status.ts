import { queryOptions } from '@tanstack/react-query';
import type { PlatformStatusRow } from '../../../contract/home';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf, toJsonMapOrNull } from '../../core/backend/json_map';
import { parseDateText } from '../../core/text/dates';

/** What the operator has announced for the whole platform. */
export interface PlatformStatus {
  maintenance: boolean;
  messageFr: string | null;
  messageEn: string | null;
  /** When the maintenance is expected to end. */
  until: Date | null;
}

const nothingAnnounced: PlatformStatus = {
  maintenance: false,
  messageFr: null,
  messageEn: null,
  until: null,
};

export function parsePlatformStatus(answer: unknown): PlatformStatus {
  const map = toJsonMapOrNull(answer);
  if (!map) throw new TypeError('The platform status is missing');
  const { flag, text } = fieldsOf<PlatformStatusRow>(map);
  return {
    maintenance: flag('maintenance'),
    messageFr: text('message_fr'),
    messageEn: text('message_en'),
    until: typeof map.until === 'string' ? parseDateText(map.until) : null,
  };
}

/** A platform that can't be asked counts as working: whoever needs it finds out in any case. */
async function loadPlatformStatus(): Promise<PlatformStatus> {
  try {
    return parsePlatformStatus(await callAppRpc('platform_status'));
  } catch {
    return nothingAnnounced;
  }
}

export const platformStatusProvider = queryOptions({
  queryKey: ['platform_status'],
  queryFn: loadPlatformStatus,
});
