import type { World } from '../../engine/world';
import { engagementOf } from './engagement';
import { tellManagers, writeStaffEvent } from './events';

/** Whoever no longer names the facility as her workplace has left it: the register says so, and its managers hear. */
export function followOwnDepartures(world: World): void {
  const { tables, clock } = world;
  const standing = tables.staffDeclarations.where(
    ({ status }) => status === 'APPROVED' || status === 'SUSPENDED',
  );
  for (const declaration of standing) {
    const { id } = declaration;
    const engagement = engagementOf(tables, declaration);
    if (engagement?.status !== 'ENDED') continue;
    const ended = tables.staffDeclarations.update(id, {
      status: 'ENDED',
      statusNote: 'Départ annoncé par la personne',
      statusSince: clock.now(),
    });
    writeStaffEvent(world, id, engagement.userId, 'ENDED');
    tellManagers(world, ended, 'notifStaffDeclarationDecided');
  }
}
