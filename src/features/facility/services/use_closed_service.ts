import { useQuery } from '@tanstack/react-query';
import { usePickLocalized } from '../../../core/text/language';
import { facilityServicesProvider, serviceStatuses } from './facility_services';

/** Says of a service by its name that it takes nobody now, and why; null while it is open. */
export function useClosedService(facilityId: string): (name: string) => string | null {
  const pickLocalized = usePickLocalized();
  const { data: services = [] } = useQuery(facilityServicesProvider(facilityId));
  return (name) => {
    const closed = services.find((each) => each.name === name && each.service_status !== 'ACTIVE');
    if (!closed) return null;
    const status = serviceStatuses.label(pickLocalized, closed.service_status);
    return [status, closed.status_note].filter(Boolean).join(' • ');
  };
}
