import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundCake from '~icons/ic/round-cake';
import IcRoundChildCare from '~icons/ic/round-child-care';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import type { RepresentedPatient } from '../../../contract/family';
import { aboutSamePatient, selectActingFor } from '../../core/account/active_patient';
import { keptFamilyProvider } from '../../core/account/kept_family';
import { displayName } from '../../core/account/represented_patients';
import { useWhileOpen } from '../../core/navigation/page_context';
import { push } from '../../core/navigation/page_stack';
import { localNow, serverNow } from '../../core/state/server_clock';
import { dayFrom, formatIsoDate } from '../../core/text/dates';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { InfoNote } from '../../core/ui/facts/info_note';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../core/ui/pages/offline_copy_banner';
import { ScreenRecordingGuard } from '../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { isDangerNow, myLabOrdersProvider } from '../laboratory/lab_orders';
import { OwnAlertsCard } from '../measurements/monitoring/own_alerts_card';
import { AllergiesCard } from '../record/overview/allergies_card';
import { BirthDataCard } from '../record/vaccinations/birth_data_card';
import { ChildDoctorsCard } from './child_doctors_card';
import { AppointmentTiles, RecordTiles } from './child_tiles';
import { DueNow } from './due_now';
import { childAgeBandLabel, linkText } from './family';
import { MissingName } from './missing_name';

const callForHelp = () => void push('/emergency?child');

/** Everything about one child. As long as it is open, the pages opened from it are about the child too. */
export function ChildPage({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const family = useQuery(keptFamilyProvider);
  const child = family.data?.data.find(({ patient_id }) => patient_id === patientId);
  const name = child ? displayName(child) : pickLocalized('Mes enfants', 'My children');
  /** Reads whatever of the child is shown here, whichever capability has brought it. */
  const refreshChild = () =>
    holders.refetchQueries({ type: 'active', predicate: ({ queryKey }) => queryKey.includes(patientId) });
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={name}
        action={{
          label: pickLocalized('Urgence', 'Emergency'),
          icon: <IcRoundEmergency />,
          onPress: callForHelp,
          danger: true,
        }}
        onRefresh={() => Promise.all([family.refetch(), refreshChild()])}
      >
        <AsyncContent
          of={family}
          isEmpty={() => !child}
          empty={pickLocalized("Cet enfant n'est pas dans votre liste.", 'This child is not on your list.')}
        >
          {({ savedAt }) => (
            <>
              <OfflineCopyBanner savedAt={savedAt} busy={family.isFetching} onRetry={family.refetch} />
              {child?.status === 'VERIFIED' ? (
                <ChildDashboard key={name} child={child} />
              ) : (
                <InfoNote icon={<IcRoundHourglassTop />} tone="orange">
                  {linkText(pickLocalized, child)}
                </InfoNote>
              )}
            </>
          )}
        </AsyncContent>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}

function ChildDashboard({ child }: { child: RepresentedPatient }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const { patient_id: id, date_of_birth, record_number, majority_on } = child;
  const name = displayName(child);
  const orders = useQuery(myLabOrdersProvider).data?.data;
  // "Normal" would be wrong beside a critical result.
  const isNormalKnown = orders?.every(
    (order) => order.patient_id !== id || !isDangerNow(order, orders, serverNow()),
  );
  useWhileOpen(() => selectActingFor({ id, label: name }));
  return aboutSamePatient(
    { id, label: name },
    <>
      <ListRow
        leading={<IcRoundChildCare />}
        title={pickLocalized("Tableau de bord de l'enfant", "Child's dashboard")}
        subtitle={[
          format.date(date_of_birth),
          text(childAgeBandLabel(date_of_birth)),
          record_number && `${pickLocalized('Numéro de dossier', 'Record number')} ${record_number}`,
        ]
          .filter(Boolean)
          .join(' · ')}
      />
      <MissingName child={child} />
      <OwnAlertsCard patientId={id} onlyOpen={!isNormalKnown} />
      <DueNow people={[{ id, name }]} isTheirPage />
      <AllergiesCard patientId={id} name={name} />
      <BirthDataCard patientId={id} name={name} isKept />
      <RecordTiles patientId={id} name={name} />
      <ChildDoctorsCard patientId={id} name={name} />
      <AppointmentTiles patientId={id} name={name} />
      {majority_on && (
        <ListRow
          leading={<IcRoundCake />}
          title={pickLocalized(
            `Majorité le ${majority_on} : votre accès prendra fin ce jour-là.`,
            `Adulthood on ${majority_on}: your access will end that day.`,
          )}
        />
      )}
      {majority_on && majority_on <= formatIsoDate(dayFrom(localNow(), 30)) && (
        <InfoNote icon={<IcRoundHourglassTop />} tone="orange">
          {pickLocalized(
            "Ensuite, plus aucun rappel ni résultat n'arrive avant que votre enfant reprenne le dossier : donnez-lui d'abord le numéro du dossier, ses rendez-vous et ses traitements.",
            'After that no reminder or result arrives until your child takes over the record: first give them the record number, their appointments and treatments.',
          )}
        </InfoNote>
      )}
    </>,
  );
}
