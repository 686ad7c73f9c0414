import { loadOnce } from '../platform/late_files';

/**
 * What stores and reads files. Its client is heavy, and few pages need it before somebody opens or sends one. Each call
 * asks for it anew if it couldn't be had: on a bad line nobody has to choose her file again.
 */
export const loadStorage = () => loadOnce(() => import('./storage'))();
