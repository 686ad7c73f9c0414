import { loadOnce } from '../../../../core/platform/late_files';

/** The client of the call server is large: ask for it as soon as a call rings, so that answering doesn't wait for it. */
export const loadCallClient = loadOnce(() => import('livekit-client'));
