import type { OrganisationType } from '../../contract/dossier/organisation';
import { isEngaged } from '../engine/at_work';
import type { World } from '../engine/world';
import type { Tables } from '../tables';

/** Dispatchers and insurers have consoles of their own. */
const withoutConsole: OrganisationType[] = ['AMBULANCE_SERVICE', 'INSURANCE', 'MUTUAL'];

/** Whether its managers run it in the facility's console. */
export const hasConsole = ({ type }: { type: OrganisationType }): boolean => !withoutConsole.includes(type);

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
  for (const userId of managersOf(world.tables, organisationId)) world.notify(userId, news);
}

/** Somebody says that she works there, and waits for an answer. */
export function askToConfirmWork(world: World, organisationId: string): void {
  const organisation = world.tables.organisations.mustGet(organisationId);
  const news = { category: 'AFFILIATION', titleKey: 'notifAffiliationRequest' } as const;
  if (hasConsole(organisation)) {
    notifyManagers(world, organisationId, { ...news, payload: { org_id: organisationId } });
  } else if (organisation.ownerUserId) {
    // She alone has the page with the answers: her own file.
    world.notify(organisation.ownerUserId, news);
  }
}
