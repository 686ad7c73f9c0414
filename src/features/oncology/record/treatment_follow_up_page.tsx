import { useQuery } from '@tanstack/react-query';
import IcOutlineAddComment from '~icons/ic/outline-add-comment';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import { hasToldFever } from '../../../../contract/measurements/judgement';
import { useActivePatientId } from '../../../core/account/active_patient';
import { keptTreatmentProvider } from '../../../core/patient/treatments';
import { serverNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { WaitingReports } from '../../measurements/readings/waiting_reports';
import { OncologyEmergencyButton } from '../oncology_buttons';
import { useOncologyPages } from '../oncology_pages';
import { FeverNote } from './fever_note';
import { NoRecordYet } from './no_record_yet';
import { SideEffectOutbox } from './side_effect_outbox';
import { isWeakened } from './side_effect_report';
import { SideEffectReportPage } from './side_effect_report_page';
import { SideEffectsSection, useEffectsText } from './side_effects_section';
import { TreatmentPlansSection } from './treatment_plans_section';

/** What a patient is treated with, and how she tells what it does to her. */
export function TreatmentFollowUpPage() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  if (patientId) return <Treatment patientId={patientId} />;
  return (
    <SimplePage title={pickLocalized('Traitement et suivi', 'Treatment and follow-up')}>
      <NoRecordYet />
    </SimplePage>
  );
}

function Treatment({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const pages = useOncologyPages();
  const treatment = useQuery(keptTreatmentProvider(patientId));
  const effectsText = useEffectsText(treatment.data?.data.effect_fields ?? null);
  return (
    <SimplePage
      title={pickLocalized('Traitement et suivi', 'Treatment and follow-up')}
      extra={<ActingForBanner />}
      onRefresh={() => treatment.refetch()}
    >
      <WaitingReports
        of={SideEffectOutbox}
        patientId={patientId}
        told={({ report }) => [effectsText(report.p_effects), report.p_note]}
      />
      <AsyncContent of={treatment}>
        {({ data, data: { plans, side_effects, effect_fields }, savedAt }) => (
          <>
            {isWeakened(plans) && hasToldFever(data, serverNow()) && <FeverNote />}
            <OfflineCopyBanner savedAt={savedAt} busy={treatment.isFetching} onRetry={treatment.refetch} />
            <InfoNote icon={<IcOutlineVerifiedUser />} tone="blue">
              {pickLocalized(
                "Votre traitement est décidé par votre médecin. L'application ne prescrit rien et ne modifie aucun traitement.",
                'Your treatment is decided by your doctor. The app prescribes nothing and changes no treatment.',
              )}
            </InfoNote>
            <TreatmentPlansSection plans={plans ?? []} />
            <SideEffectsSection reports={side_effects} fields={effect_fields} />
          </>
        )}
      </AsyncContent>
      <BottomBar>
        <OncologyEmergencyButton />
        <PrimaryButton
          icon={<IcOutlineAddComment />}
          label={pickLocalized('Déclarer un effet', 'Report a side effect')}
          onPress={() => void pages.openView(<SideEffectReportPage patientId={patientId} />)}
        />
      </BottomBar>
    </SimplePage>
  );
}
