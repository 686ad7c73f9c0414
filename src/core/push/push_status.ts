import { create } from 'zustand';

/**
 * Whether this device gets push messages. "notConfigured" also stands before anybody has tried; "failed" means that
 * the registration did not end.
 */
export type PushStatus = 'notConfigured' | 'permissionDenied' | 'failed' | 'active';

export const pushStatusProvider = create<{ status: PushStatus }>(() => ({ status: 'notConfigured' }));
