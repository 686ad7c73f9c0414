import { create } from 'zustand';

/** Grows with every push message about an incoming call that arrives while the application is open. */
export const callTickProvider = create<number>(() => 0);

export const noteIncomingCall = (): void => callTickProvider.setState((tick) => tick + 1, true);
