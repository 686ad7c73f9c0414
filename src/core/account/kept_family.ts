import { alsoKept } from '../offline/kept_copy';
import { representedPatientsProvider } from './represented_patients';

/** Whom the signed-in person represents, to be looked at also without a network. */
export const keptFamilyProvider = alsoKept('family', representedPatientsProvider);
