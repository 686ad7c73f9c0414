import { useQuery, useQueryClient } from '@tanstack/react-query';
import { Suspense } from 'react';
import { desksOf } from '../../core/account/desks';
import { managedFacilitiesProvider } from '../../core/account/managed_facilities';
import type { OnboardingState } from '../../core/account/onboarding';
import { lateView } from '../../core/navigation/late_view';
import { usePickLocalized } from '../../core/text/language';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { isRoomKnown, KeptRoom } from '../../core/ui/pages/kept_room';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { UpcomingConsultationsList } from '../../features/appointments/upcoming_consultations_list';
import { RoleCard } from '../../features/dossier/professional/role_card';
import { DashboardFrame } from './dashboard_frame';
import { type HomeState, refreshHome } from './home_state';
import { MaintenanceBanner } from './maintenance_banner';
import { deskTiles, managerTiles, professionalToolTiles, wardTiles } from './professional_tool_tiles';
import { ProfileHeaderCard } from './profile_header_card';
import { RecentActivityPanel } from './recent_activity_panel';
import { serviceTiles } from './service_tiles';
import { SubscriptionPromptCard } from './subscription_prompt_card';
import { TodayAgendaPanel } from './today_agenda_panel';
import { ToolGrid } from './tool_grid';
import { UrgentNewsPanel, useUrgentNews } from './urgent_news';

const WaitingWork = lateView(async () => (await import('./waiting_work')).WaitingWork);

const coming = { data: undefined, isPending: true };

const kindsWithAgenda = ['DOCTOR', 'NURSE', 'MIDWIFE'];

interface ProfessionalDashboardProps extends HomeState {
  onboarding: OnboardingState;
}

/** The home of professionals and organisations. */
export function ProfessionalDashboard({
  onboarding: { accountKind, orgId, patientId, isOrganisation },
  hasProfessionalSpace,
  access,
}: ProfessionalDashboardProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const isStaff = orgId == null && Boolean(access?.organisations.length);
  const managed = useQuery({ ...managedFacilitiesProvider, enabled: isStaff });
  // Where she works stands below what everybody of her kind has.
  const ownTiles = [
    ...(isStaff ? deskTiles(accountKind, desksOf(access?.organisations ?? [])) : []),
    ...wardTiles(accountKind, access?.departments ?? []),
    ...(isStaff && managed.data?.length ? managerTiles(accountKind) : []),
  ];
  // On a new phone nothing holds the room of what waits, and it would push away what is just being pressed.
  const { isPending } = useUrgentNews().read;
  const isTopComing = useBriefWait(isPending && !isRoomKnown('urgent_news'));
  return (
    <DashboardFrame
      onRefresh={() => refreshHome(holders)}
      now={
        <>
          <Suspense fallback={<KeptRoom of={coming} name="waiting_work" />}>
            <WaitingWork kind={accountKind} />
          </Suspense>
          {isTopComing ? (
            <KeptRoom of={coming} name="whole_page" usualHeight={240} />
          ) : (
            <>
              <UrgentNewsPanel />
              <MaintenanceBanner />
              <ProfileHeaderCard kind={accountKind} />
              <SubscriptionPromptCard />
              <RoleCard kind={accountKind} />
              {/* An organisation consults nobody. */}
              {(!isOrganisation || patientId != null) && <UpcomingConsultationsList />}
            </>
          )}
        </>
      }
    >
      {!isTopComing && (
        <>
          <section>
            <SectionTitle title={pickLocalized('Mes outils', 'My tools')} />
            <ToolGrid tiles={professionalToolTiles(accountKind, hasProfessionalSpace, orgId)} />
          </section>
          {ownTiles.length > 0 && <ToolGrid tiles={ownTiles} />}
          {kindsWithAgenda.includes(accountKind) && <TodayAgendaPanel />}
          <RecentActivityPanel />
          <section>
            <SectionTitle title="Services" />
            <ToolGrid tiles={serviceTiles(patientId != null)} />
          </section>
        </>
      )}
    </DashboardFrame>
  );
}
