import { queryOptions } from '@tanstack/react-query';
import type { IdentityOverviewRow, RecoveryRequestRow } from '../../../../contract/access/account_security';
import { callAppRpc } from '../../../core/backend/backend';
import { toJsonMapOrNull } from '../../../core/backend/json_map';

export interface IdentityOverview extends IdentityOverviewRow {
  /** Absent when nobody could tell. */
  biometric?: { provider_configured?: boolean | null };
}

async function loadIdentityOverview(): Promise<IdentityOverview> {
  const [overview, biometric] = await Promise.all([
    callAppRpc('my_identity_overview'),
    callAppRpc('my_biometric_status').catch(() => undefined),
  ]);
  if (!toJsonMapOrNull(overview)) throw new TypeError('The identity overview is missing');
  return { ...overview, biometric };
}

export const identityOverviewProvider = queryOptions({
  queryKey: ['my_identity_overview'],
  queryFn: loadIdentityOverview,
});

export const isOpenRequest = ({ status }: RecoveryRequestRow): boolean =>
  status === 'OPEN' || status === 'INFO_REQUESTED';

export const hasOpenRecoveryRequest = (overview: IdentityOverview): boolean =>
  (overview.recovery_requests ?? []).some(isOpenRequest);
