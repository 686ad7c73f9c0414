import { mayWork } from '../engine/at_work';
import type { World } from '../engine/world';
import { findResponders, waveRadii } from './responders';
import type { Emergency } from './tables';

/** How long a wave waits for somebody to accept, and one that has nobody left to wait for. */
const patience = 120_000;
const shortPatience = 20_000;

function alertResponders(world: World, emergency: Emergency): void {
  const { tables, clock } = world;
  const found = findResponders(tables, emergency);
  for (const { userId, distanceKm } of found) {
    const { id: emergencyId, wave } = emergency;
    tables.emergencyAlerts.insert({ emergencyId, userId, distanceKm, wave, hasDeclined: false });
    world.notify(userId, {
      category: 'EMERGENCY_ALERT',
      titleKey: 'notifEmergencyAlert',
      priority: 'critical',
    });
  }
  // Somebody who has become available after all gets the time to answer.
  if (found.length > 0 && emergency.zonesExhausted) {
    tables.emergencies.update(emergency.id, { zonesExhausted: false, waveStartedAt: clock.now() });
  }
}

function endSearch({ id, requesterUserId }: Emergency, world: World): void {
  const { tables } = world;
  tables.emergencies.update(id, { zonesExhausted: true });
  const news = { category: 'EMERGENCY_NO_RESPONDER', priority: 'critical' } as const;
  world.notify(requesterUserId, { ...news, titleKey: 'notifEmergencyNoResponder' });
  for (const { id: userId } of tables.professionals.where(({ roles }) => roles.includes('MEDICAL_ADMIN'))) {
    world.notify(userId, { ...news, titleKey: 'notifEmergencyNoResponderAdmin' });
  }
}

/** Whose approval has ended can't even read any more where she is awaited: others are asked, and who waits is told. */
function releaseAbandoned(world: World): void {
  const { tables } = world;
  const { emergencies, emergencyAlerts } = tables;
  const abandoned = emergencies.where(
    ({ status, responderUserId }) =>
      (status === 'ACCEPTED' || status === 'EN_ROUTE') && !mayWork(tables, responderUserId),
  );
  for (const { id, requesterUserId } of abandoned) {
    // They have read that somebody else goes.
    for (const alert of emergencyAlerts.where((each) => each.emergencyId === id && !each.hasDeclined))
      emergencyAlerts.remove(alert.id);
    const waveStartedAt = world.clock.now();
    emergencies.update(id, { status: 'OPEN', responderUserId: null, zonesExhausted: false, waveStartedAt });
    world.notify(requesterUserId, { category: 'EMERGENCY_STATUS', titleKey: 'notifEmergencyStatus' });
  }
}

/** The hosted backend widens each search on its own; here whoever looks at emergencies brings them up to date. */
export function widenSearches(world: World): void {
  const { tables, clock } = world;
  const now = Date.parse(clock.now());
  releaseAbandoned(world);
  for (const { id } of tables.emergencies.where(({ status }) => status === 'OPEN')) {
    for (;;) {
      alertResponders(world, tables.emergencies.mustGet(id));
      const emergency = tables.emergencies.mustGet(id);
      const isAwaited = tables.emergencyAlerts.find((each) => each.emergencyId === id && !each.hasDeclined);
      const end = Date.parse(emergency.waveStartedAt) + (isAwaited ? patience : shortPatience);
      if (emergency.zonesExhausted || now < end) break;
      if (emergency.wave < waveRadii.length) {
        const waveStartedAt = new Date(end).toISOString();
        tables.emergencies.update(id, { wave: emergency.wave + 1, waveStartedAt });
      } else {
        endSearch(emergency, world);
      }
    }
  }
}
