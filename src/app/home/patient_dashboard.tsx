import { useQueryClient } from '@tanstack/react-query';
import { Suspense } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundBadge from '~icons/ic/round-badge';
import IcRoundSearch from '~icons/ic/round-search';
import { lateView } from '../../core/navigation/late_view';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { WhenNear } from '../../core/ui/pages/when_near';
import { UpcomingConsultationsList } from '../../features/appointments/upcoming_consultations_list';
import { VitalSignsPanel } from '../../features/measurements/readings/vital_signs_panel';
import { DashboardFrame } from './dashboard_frame';
import { GeneralDoctorCard } from './general_doctor_card';
import { type HomeState, refreshHome } from './home_state';
import { IdentityCard } from './identity_card';
import { MaintenanceBanner } from './maintenance_banner';
import { NextAppointmentCard } from './next_appointment_card';
import { NotificationBell } from './notification_bell';
import { patientTiles } from './patient_tiles';
import { leavePersonalSpace } from './personal_space';
import { PersonalSpaceNote } from './personal_space_note';
import { ProfileHeaderCard } from './profile_header_card';
import { RecentActivityPanel } from './recent_activity_panel';
import { SubscriptionPromptCard } from './subscription_prompt_card';
import { ToolGrid } from './tool_grid';

const coming = { data: undefined, isPending: true };

const ProfessionalFileCard = lateView(
  async () => (await import('./professional_file_card')).ProfessionalFileCard,
);
const PatientNews = lateView(async () => (await import('./patient_news')).PatientNews);
const MyHealthCard = lateView(
  async () => (await import('../../features/record/my_health_card')).MyHealthCard,
);
const MyDoctorsCarousel = lateView(
  async () => (await import('../../features/care_team/my_doctors_carousel')).MyDoctorsCarousel,
);

/** The home of a patient, and of professionals who look after their own health. */
export function PatientDashboard({ onboarding, summary, hasProfessionalSpace }: HomeState) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const patientId = onboarding?.patientId ?? null;
  const isVisiting = onboarding?.isPatient === false;
  const toProSpace = (
    <TextButton
      icon={<IcRoundBadge />}
      label={pickLocalized('Espace pro', 'Pro space')}
      onPress={leavePersonalSpace}
    />
  );
  return (
    <DashboardFrame
      onRefresh={() => refreshHome(holders)}
      actions={
        <>
          {isVisiting && toProSpace}
          <IconButton
            label={pickLocalized('Rechercher', 'Search')}
            icon={<IcRoundSearch />}
            onPress={() => push('/connect-new')}
          />
          <NotificationBell />
        </>
      }
      now={
        <>
          {patientId && (
            <Suspense fallback={<KeptRoom of={coming} name="patient_news" />}>
              <PatientNews patientId={patientId} />
            </Suspense>
          )}
          <MaintenanceBanner />
          {isVisiting && <PersonalSpaceNote action={toProSpace} />}
          <ProfileHeaderCard kind={onboarding?.accountKind} />
          {patientId && <GeneralDoctorCard />}
          {patientId && <VitalSignsPanel />}
          {onboarding && onboarding.identityStatus !== 'verified' && (
            <IdentityCard status={onboarding.identityStatus} />
          )}
          {summary && summary.accountKind !== 'PATIENT' && (
            <Suspense>
              <ProfessionalFileCard
                kind={summary.accountKind}
                isOrganisation={onboarding?.isOrganisation ?? false}
              />
            </Suspense>
          )}
          <SubscriptionPromptCard />
          <Suspense fallback={<KeptRoom of={coming} name="my_health" usualHeight={171} />}>
            <MyHealthCard />
          </Suspense>
          <UpcomingConsultationsList />
        </>
      }
    >
      <section>
        <SectionTitle title={pickLocalized('Mes services', 'My services')} />
        <ToolGrid tiles={patientTiles(summary?.sex, hasProfessionalSpace)} />
      </section>
      <section>
        <SectionTitle
          title={pickLocalized('Mes médecins', 'My doctors')}
          action={
            <TonalButton
              icon={<IcRoundAdd />}
              label={pickLocalized('Ajouter un médecin', 'Add a doctor')}
              onPress={() => push('/choose-doctor')}
            />
          }
        />
        <WhenNear name="my_doctors" usualHeight={180}>
          <MyDoctorsCarousel />
        </WhenNear>
      </section>
      {patientId && <NextAppointmentCard patientId={patientId} />}
      <RecentActivityPanel />
    </DashboardFrame>
  );
}
