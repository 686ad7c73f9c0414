import { useQuery } from '@tanstack/react-query';
import { keptFamilyProvider } from '../../core/account/kept_family';
import { locationInFamily } from '../../core/account/patient_location';
import { lazyPage } from '../../core/navigation/lazy_page';
import { pushView } from '../../core/navigation/page_stack';
import type { ToolTile } from './tool_grid';

const patientCareView = lazyPage(
  async () => (await import('../../features/workspace/nursing/patient_care_view')).PatientCareView,
);

/** A reading on this phone, as far as it says whose it is. */
export interface OwnedReading {
  _patient: string;
  /** Under which name a professional knows her who has taken it. */
  _label?: string;
}

/** Where somebody reads of it: at the bed where she has taken it, or on the page of whom it is about. */
export function placeOfReading({ _patient: patientId, _label: label }: OwnedReading): ToolTile['opens'] {
  if (label !== undefined) return () => void pushView(patientCareView({ patientId, label }));
  return locationInFamily('/measurements', patientId);
}

/** What those are called whose readings these are; her own need no name. */
export function useNamesOf(readings: readonly OwnedReading[]): (reading: OwnedReading) => string | undefined {
  const isOfFamily = readings.some(({ _label }) => _label === undefined);
  const { data: family } = useQuery({ ...keptFamilyProvider, enabled: isOfFamily });
  return ({ _patient, _label }) =>
    _label ?? family?.data.find(({ patient_id }) => patient_id === _patient)?.full_name ?? undefined;
}
