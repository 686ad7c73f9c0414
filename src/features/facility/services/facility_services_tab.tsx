import { useQuery } from '@tanstack/react-query';
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcRoundAddBusiness from '~icons/ic/round-add-business';
import type { FacilityServiceRow } from '../../../../contract/facility/services';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { PageBody } from '../../../core/ui/pages/page_body';
import type { FacilityTabProps } from '../console/console_tab';
import { editFacilityService } from './facility_service_dialog';
import { facilityServicesProvider, serviceKinds, serviceStatuses } from './facility_services';

/** The services that the facility has declared. */
export function FacilityServicesTab({ facilityId }: FacilityTabProps) {
  const pickLocalized = usePickLocalized();
  const services = useQuery(facilityServicesProvider(facilityId));
  return (
    <PageBody onRefresh={services.refetch} wide>
      <AsyncContent of={services}>
        {(rows) => (
          <>
            <p>
              {pickLocalized(
                "Seuls les services que l'établissement possède réellement sont déclarés ; aucun n'est créé automatiquement.",
                'Only services the facility really has are declared; none is created automatically.',
              )}
            </p>
            <CardColumns inRows>
              {rows.map((service) => (
                <ServiceCard
                  key={service.id}
                  service={service}
                  onPress={() => editFacilityService(facilityId, service)}
                />
              ))}
            </CardColumns>
            <BottomBar>
              <PrimaryButton
                label={pickLocalized('Déclarer un service', 'Declare a service')}
                icon={<IcRoundAddBusiness />}
                onPress={() => editFacilityService(facilityId, null)}
              />
            </BottomBar>
          </>
        )}
      </AsyncContent>
    </PageBody>
  );
}

function ServiceCard({ service, onPress }: { service: FacilityServiceRow; onPress: () => void }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { kind, name, service_status, status_note, head, declared_beds, opening_hours } = service;
  const isUnseen = service.staff === 0 && service.stays_current > 0;
  const beds = [
    `${pickLocalized('lits déclarés', 'declared beds')} ${declared_beds ?? '—'}`,
    `${pickLocalized('enregistrés', 'registered')} ${service.beds_registered}`,
    `${pickLocalized('occupés', 'occupied')} ${service.beds_occupied}`,
  ];
  const people = [
    `${service.stays_current} ${pickLocalized('séjours en cours', 'current stays')}`,
    `${service.staff} ${pickLocalized('personnes rattachées', 'staff')}`,
  ];
  return (
    <ListRow
      leading={<IcOutlineMedicalServices />}
      tone={isUnseen ? 'red' : serviceStatuses.tone(service_status)}
      title={`${name} • ${serviceKinds.label(pickLocalized, kind)}`}
      subtitle={[
        isUnseen &&
          pickLocalized(
            'Aucun soignant rattaché : personne ne voit ces patients.',
            'No staff attached: nobody sees these patients.',
          ),
        serviceStatuses.label(pickLocalized, service_status),
        status_note,
        head && `${pickLocalized('resp.', 'head')} ${head}`,
        beds.join(' / '),
        people.join(' • '),
        opening_hours,
        `${pickLocalized('mis à jour', 'updated')} ${format.date(service.updated_at)}`,
      ]
        .filter(Boolean)
        .join('\n')}
      onPress={onPress}
    />
  );
}
