import { deleteSecure } from '../platform/secure_storage';

export const clearMeasurementOutbox = (): Promise<void> => deleteSecure('tuvela.measurement_outbox.v1');
export const clearConnectStore = (): Promise<void> => deleteSecure('tuvela.connect_outbox.v1');

export const keptOnboarding = 'tuvela.onboarding';
const forgetOnboarding = (): Promise<void> => deleteSecure(keptOnboarding);

const cleanUps = [clearConnectStore, clearMeasurementOutbox, forgetOnboarding];

/** Removes what the person leaves on this device; one failure doesn't keep the others from running. */
export async function cleanUpAfterSignOut(): Promise<void> {
  for (const cleanUp of cleanUps) await cleanUp().catch(() => {});
}
