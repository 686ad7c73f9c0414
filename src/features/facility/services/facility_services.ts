import type {
  FacilityServiceKind,
  FacilityServiceParams,
  FacilityServiceRow,
  FacilityServiceStatus,
  FacilitySupervisor,
} from '../../../../contract/facility/services';
import { callAppRpc } from '../../../core/backend/backend';
import { vocabulary } from '../../../core/text/vocabulary';
import { facilityRead } from '../console/facility_reads';

export const facilityServicesProvider = (facilityId: string) =>
  facilityRead(
    facilityId,
    'services',
    async () => (await callAppRpc('facility_services', { p_org: facilityId })) ?? [],
  );

/** Who can be the head of a service. */
export const facilitySupervisorsProvider = (facilityId: string) =>
  facilityRead(
    facilityId,
    'supervisors',
    async () => (await callAppRpc('facility_supervisors', { p_org: facilityId })) ?? [],
  );

/** The units that a facility runs; what its dossier says that it offers is another list. */
export const serviceKinds = vocabulary<FacilityServiceKind>(
  {
    OUTPATIENT: ['Consultations externes', 'Outpatient'],
    EMERGENCY: ['Urgences', 'Emergency'],
    HOSPITALIZATION: ['Hospitalisation', 'Inpatient'],
    MATERNITY: ['Maternité', 'Maternity'],
    PEDIATRICS: ['Pédiatrie', 'Paediatrics'],
    SURGERY: ['Chirurgie', 'Surgery'],
    INTERNAL_MEDICINE: ['Médecine interne', 'Internal medicine'],
    LABORATORY: ['Laboratoire', 'Laboratory'],
    IMAGING: ['Imagerie', 'Imaging'],
    PHARMACY: ['Pharmacie', 'Pharmacy'],
    ICU: ['Soins intensifs', 'Intensive care'],
    AMBULANCE: 'Ambulance',
    OTHER: ['Autre unité', 'Other unit'],
  },
  'OTHER',
);

export const serviceStatuses = vocabulary<FacilityServiceStatus>(
  {
    ACTIVE: ['Actif', 'Active', 'teal'],
    TEMPORARILY_CLOSED: ['Fermé temporairement', 'Temporarily closed', 'orange'],
    IN_PREPARATION: ['En préparation', 'In preparation', 'orange'],
    UNAVAILABLE: ['Indisponible', 'Unavailable', 'orange'],
  },
  'UNAVAILABLE',
);

/** Who is sent as head: nobody who has left, but whoever it was while nobody knows who could be. */
export const headToSend = (chosen: string, supervisors: readonly FacilitySupervisor[] | undefined): string =>
  !supervisors || supervisors.some(({ user_id }) => user_id === chosen) ? chosen : '';

/** A service as it is sent. */
export const paramsOf = (service: FacilityServiceRow): FacilityServiceParams => ({
  kind: service.kind,
  name: service.name,
  service_status: service.service_status,
  status_note: service.status_note ?? '',
  head_user_id: service.head_user_id ?? '',
  opening_hours: service.opening_hours ?? '',
  internal_contact: service.internal_contact ?? '',
  declared_beds: String(service.declared_beds ?? ''),
  declared_rooms: String(service.declared_rooms ?? ''),
});

/** "12,0" beds are 12. */
export const wholeText = (count: number | null): string => (count == null ? '' : String(Math.trunc(count)));
