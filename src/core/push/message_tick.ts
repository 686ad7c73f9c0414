import { create } from 'zustand';

/** Grows with every push message about a new message that arrives while the application is open. */
export const messageTickProvider = create<number>(() => 0);

export const noteNewMessage = (): void => messageTickProvider.setState((tick) => tick + 1, true);

/** The conversation that somebody has before her eyes; nothing else needs to tell her about it. */
export const openConversationProvider = create<{ id: string | null }>(() => ({ id: null }));
