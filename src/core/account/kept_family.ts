import type { RepresentedPatient } from '../../../contract/family';
import { alsoKept, type KeptCopy } from '../offline/kept_copy';
import { localNow } from '../state/server_clock';
import { formatIsoDate } from '../text/dates';
import { representedPatientsProvider } from './represented_patients';

/** A phone that has had no network since then counts the days itself. */
const isOfAge = ({ majority_on }: RepresentedPatient): boolean =>
  majority_on != null && majority_on <= formatIsoDate(localNow());

const asOfToday = (child: RepresentedPatient): RepresentedPatient =>
  child.status === 'VERIFIED' && isOfAge(child) ? { ...child, status: 'ENDED' } : child;

/** The link to a child who has died ends too, and the number goes; its parents may still read the record. */
export const isGrownUp = (child: RepresentedPatient): boolean =>
  isOfAge(child) || (child.status === 'ENDED' && child.record_number != null);

/** Whom the signed-in person represents, to be looked at also without a network. */
export const keptFamilyProvider = {
  ...alsoKept('family', representedPatientsProvider),
  select: ({ data, savedAt }: KeptCopy<RepresentedPatient[]>) => ({ data: data.map(asOfToday), savedAt }),
};
