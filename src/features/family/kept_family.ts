import { representedPatientsProvider } from '../../core/account/represented_patients';
import { alsoKept } from '../../core/offline/kept_copy';

/** Whom the signed-in person represents, to be looked at also without a network. */
export const keptFamilyProvider = alsoKept('family', representedPatientsProvider);
