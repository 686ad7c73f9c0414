import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { useFormResult } from '../../../core/form/form_field';
import { textOf } from '../../../core/form/text_answer';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { useFacilityId } from '../console/about_facility';
import { reservationsProvider } from '../stays/facility_stays';
import { facilityServicesProvider } from './facility_services';

/** Before a service is closed: who lies there, who is expected, and where they are helped on. */
export function WhoIsThere() {
  const pickLocalized = usePickLocalized();
  const facilityId = useFacilityId();
  const id = useFormResult(({ id: service }) => textOf(service));
  const services = useQuery(facilityServicesProvider(facilityId));
  const planned = useQuery(reservationsProvider(facilityId));
  const service = services.data?.find((each) => each.id === id);
  const stays = service?.stays_current ?? 0;
  const expected = (planned.data ?? []).filter(
    ({ status, department }) => status === 'PLANNED' && department === service?.name,
  ).length;
  if (stays + expected === 0) return null;
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
      {[
        stays > 0 &&
          pickLocalized(
            `${countedInFrench(stays, 'patient')} dans ce service.`,
            `${countedInEnglish(stays, 'patient')} in this service.`,
          ),
        expected > 0 &&
          pickLocalized(
            `${countedInFrench(expected, 'admission prévue', 'admissions prévues')}.`,
            `${countedInEnglish(expected, 'planned admission')}.`,
          ),
        pickLocalized(
          'Trouvez-leur une autre place dans « Séjours ».',
          'Find them another place in “Stays”.',
        ),
      ]
        .filter(Boolean)
        .join(' ')}
    </InfoNote>
  );
}
