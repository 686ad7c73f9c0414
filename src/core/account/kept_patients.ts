import { alsoKept } from '../offline/kept_copy';
import { authorisedPatientsProvider } from './authorised_patients';

/** Whose records the professional may open: to look at and go on from, also in a village without a network. */
export const keptPatientsProvider = alsoKept('patients', authorisedPatientsProvider);
