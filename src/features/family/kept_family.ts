import { alsoKept } from '../../core/offline/kept_copy';
import { representedPatientsProvider } from './family';

/** Whom the signed-in person represents, to be looked at also without a network. */
export const keptFamilyProvider = alsoKept('family', representedPatientsProvider);
