import { hasConsole } from '../../contract/facility/facilities';
import { isEngaged } from '../engine/at_work';
import type { World } from '../engine/world';
import type { Tables } from '../tables';

/** Whoever decides for an organisation: its owner, and those who manage it with her. */
export function managersOf(tables: Tables, organisationId: string): string[] {
  const managers = tables.affiliations.where(
    (each) => each.organisationId === organisationId && each.isManager && isEngaged(tables, each),
  );
  const { ownerUserId } = tables.organisations.mustGet(organisationId);
  return [...new Set([...(ownerUserId ? [ownerUserId] : []), ...managers.map(({ userId }) => userId)])];
}

/** Many organisations have no account of their own: whoever manages one hears of what it has to do. */
export function notifyManagers(
  world: World,
  organisationId: string,
  news: Parameters<World['notify']>[1],
): void {
  // Some manage several.
  const payload = { org_id: organisationId, ...news.payload };
  for (const userId of managersOf(world.tables, organisationId)) world.notify(userId, { ...news, payload });
}

type WorkTitleKey =
  'notifAffiliationRequest' | 'notifStaffInvitationAccepted' | 'notifStaffDeclarationDecided';

/** Tells an organisation of somebody who works there, or says so. */
export function tellOfWork(
  world: World,
  organisationId: string,
  titleKey: WorkTitleKey,
  about: Record<string, string> = {},
): void {
  const organisation = world.tables.organisations.mustGet(organisationId);
  if (hasConsole(organisation)) {
    const category = titleKey === 'notifAffiliationRequest' ? 'AFFILIATION' : 'FACILITY_ADMIN';
    const payload = { org_id: organisationId, ...about };
    notifyManagers(world, organisationId, { category, titleKey, payload });
    return;
  }
  for (const userId of managersOf(world.tables, organisationId)) {
    if (userId === organisation.ownerUserId) {
      // Its staff stands in her own file.
      world.notify(userId, { category: 'AFFILIATION', titleKey });
    } else if (organisation.type === 'AMBULANCE_SERVICE') {
      world.notify(userId, { category: 'TRANSPORT_MISSION', titleKey, payload: { org_id: organisationId } });
    }
  }
}

/** Somebody says that she works there, and waits for an answer. */
export const askToConfirmWork = (world: World, organisationId: string): void =>
  tellOfWork(world, organisationId, 'notifAffiliationRequest');
