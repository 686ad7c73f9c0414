import { createContext, useContext } from 'react';

/** The facility that a dialog is about, for its fields that have to read something of it. */
export const AboutFacility = createContext<string | null>(null);

export function useFacilityId(): string {
  const facilityId = useContext(AboutFacility);
  if (facilityId == null) throw new Error('The dialog needs an AboutFacility around it');
  return facilityId;
}
