import { useQuery } from '@tanstack/react-query';
import type { ComponentType } from 'react';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import type { PregnancySummary } from '../../../../contract/maternity/pregnancies';
import { usePatientName } from '../../../core/account/use_patient_name';
import { pushView } from '../../../core/navigation/page_stack';
import { keptPregnanciesProvider } from '../../../core/patient/pregnancies';
import { usePickLocalized } from '../../../core/text/language';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { ScreenRecordingGuard } from '../../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { DeliveryDialog } from './delivery_dialog';
import { LabourObservationDialog } from './labour_observation_dialog';
import { OpenPregnancyDialog } from './open_pregnancy_dialog';
import { PostnatalVisitDialog } from './postnatal_visit_dialog';
import { idOf } from './pregnancies';
import {
  type FormOfPregnancyProps,
  keptAs,
  nextObservation,
  type PregnancyForm,
  type WaitingForm,
  waitingFormsProvider,
} from './pregnancy_forms';
import { EndedPregnancyRow, PregnancySummaryCard, WrongBirthRow } from './pregnancy_summary_card';
import { PrenatalVisitDialog } from './prenatal_visit_dialog';
import { isRecentBirth } from './recent_birth';

interface PregnancyRecordPageProps {
  patientId: string;
  /** The name under which she was listed. */
  label: string;
}

const dialogs: Record<Exclude<PregnancyForm, 'open'>, ComponentType<FormOfPregnancyProps>> = {
  prenatal: PrenatalVisitDialog,
  labour: LabourObservationDialog,
  delivery: DeliveryDialog,
  postnatal: PostnatalVisitDialog,
};

/** The form of a pregnancy that nobody follows yet. */
const newPregnancy: WaitingForm = { form: 'open', pregnancyId: 'new', openedAt: 0 };

/** A new one begins where the latest that is followed, in the order of the backend, doesn't go on. */
const mayOpenRecord = (all: readonly PregnancySummary[]): boolean =>
  all.find(({ status }) => status === 'ONGOING' || status === 'DELIVERED')?.status !== 'ONGOING';

/** All pregnancies of a patient, and whatever professionals write down about them. */
export function PregnancyRecordPage({ patientId, label }: PregnancyRecordPageProps) {
  const pickLocalized = usePickLocalized();
  const name = usePatientName(patientId, label);
  const overviewRequest = useQuery(keptPregnanciesProvider(patientId));
  const waitingForms = useQuery(waitingFormsProvider(patientId));
  const waiting = waitingForms.data ?? [];

  async function write(form: WaitingForm, pregnancy?: PregnancySummary) {
    const props = { patientId, label: name, ...keptAs(patientId, form) };
    const Dialog = form.form === 'open' ? null : dialogs[form.form];
    await pushView(
      Dialog && pregnancy ? <Dialog {...props} pregnancy={pregnancy} /> : <OpenPregnancyDialog {...props} />,
      'dialog',
    );
    void waitingForms.refetch();
  }

  async function begin(form: PregnancyForm, pregnancy: PregnancySummary) {
    const pregnancyId = idOf(pregnancy);
    const next =
      form === 'labour'
        ? await nextObservation(patientId, pregnancyId, waiting)
        : { form, pregnancyId, openedAt: 0 };
    await write(next, pregnancy);
  }

  const openPregnancyRecord = () => void write(newPregnancy);

  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={`${pickLocalized('Grossesse', 'Pregnancy')} • ${name}`}
        onRefresh={overviewRequest.refetch}
      >
        <AsyncContent of={overviewRequest}>
          {({ data, savedAt }) => (
            <>
              <OfflineCopyBanner
                savedAt={savedAt}
                busy={overviewRequest.isFetching}
                onRetry={overviewRequest.refetch}
              />
              {mayOpenRecord(data) && (
                <OutlinedButton
                  label={pickLocalized('Ouvrir un dossier de grossesse', 'Open a pregnancy record')}
                  icon={<IcRoundPregnantWoman />}
                  onPress={openPregnancyRecord}
                />
              )}
              {data.map((pregnancy) => (
                <PregnancySummaryCard
                  key={idOf(pregnancy)}
                  pregnancy={pregnancy}
                  patientId={patientId}
                  waiting={waiting.filter(({ pregnancyId }) => pregnancyId === idOf(pregnancy))}
                  onWrite={(form) => begin(form, pregnancy)}
                  onContinue={(form) => write(form, pregnancy)}
                />
              ))}
              {data.some(({ status }) => status === 'ONGOING') && <EndedPregnancyRow />}
              {data.some(({ delivery }) => isRecentBirth(delivery?.delivered_at)) && <WrongBirthRow />}
            </>
          )}
        </AsyncContent>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}
