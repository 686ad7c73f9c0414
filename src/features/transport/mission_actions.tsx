import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundNoteAdd from '~icons/ic/round-note-add';
import type { TransportStatus } from '../../../contract/transport';
import { promptText } from '../../core/form/text_prompts';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { useSettled } from '../../core/ui/buttons/use_settled';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { useWork } from '../../core/ui/pages/use_work';
import { assignTransportMission } from './assign_dialog';
import { handOverPatient } from './hand_over_dialog';
import styles from './mission_actions.module.css';
import {
  type Mission,
  offeredActions,
  readMissionAgain,
  statusReports,
  stepReporter,
} from './mission_detail';
import { addPrehospitalRecord, waitingRecordsProvider } from './prehospital_record';
import { explainTransport, transportStatusLabel } from './transport_words';

interface MissionActionProps {
  missionId: string;
  mission: Mission;
}

interface MissionActionsProps extends MissionActionProps {
  /** The service for which the person opens it; none for somebody in the crew or who has asked for it. */
  organisationId: string | null;
}

/** Also whoever gives up after a failed try has to see whether it had arrived. */
export function useReadAfter(missionId: string) {
  const holders = useQueryClient();
  return (dialog: Promise<unknown>) =>
    void dialog.then(() => {
      void holders.invalidateQueries(waitingRecordsProvider(missionId));
      return readMissionAgain(holders, missionId);
    });
}

/** Who goes, what the crew reports next and writes down, and the way out. */
export function MissionActions({ missionId, mission, organisationId }: MissionActionsProps) {
  const pickLocalized = usePickLocalized();
  const readAfter = useReadAfter(missionId);
  const { mayAssign, next } = offeredActions(mission, organisationId != null);
  const AssignButton = next ? OutlinedButton : PrimaryButton;
  return (
    <div className={styles.actions}>
      {mayAssign && organisationId != null && (
        <AssignButton
          label={pickLocalized('Affecter véhicule et équipage', 'Assign vehicle and crew')}
          disabled={mission.isOutdated}
          onPress={() => readAfter(assignTransportMission({ missionId, mission, organisationId }))}
        />
      )}
      {next && (
        <NextStep
          key={next}
          missionId={missionId}
          next={next}
          isOutdated={mission.isOutdated}
          onHandOver={() => readAfter(handOverPatient(missionId))}
        />
      )}
      <OutlinedButton
        label={pickLocalized('Fiche de prise en charge', 'Prehospital record')}
        icon={<IcRoundNoteAdd />}
        onPress={() => readAfter(addPrehospitalRecord(missionId))}
      />
      <CancelMissionButton missionId={missionId} mission={mission} />
    </div>
  );
}

function CancelMissionButton({ missionId, mission }: MissionActionProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const readAfter = useReadAfter(missionId);
  const cancelTransportMission = () =>
    promptText({
      keptAs: `cancelled mission ${missionId}`,
      title: pickLocalized('Annuler la mission', 'Cancel the mission'),
      label: pickLocalized('Motif (obligatoire)', 'Reason (required)'),
      required: true,
      send: (note, { createOnce }) =>
        createOnce(statusReports(holders, missionId), { status: 'CANCELLED', note }),
      explain: explainTransport,
    });
  return (
    <OutlinedButton
      danger
      label={pickLocalized('Annuler la mission', 'Cancel mission')}
      disabled={mission.isOutdated}
      onPress={() => readAfter(cancelTransportMission())}
    />
  );
}

interface NextStepProps {
  missionId: string;
  next: TransportStatus;
  isOutdated?: boolean;
  /** The only step with a note, which a dialog takes. */
  onHandOver: () => void;
}

/** In milliseconds. A colleague may have reported the step before, so that its button gives way under a finger. */
const untilPressable = 600;

/** What the crew reports next. */
function NextStep({ missionId, next, isOutdated, onHandOver }: NextStepProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const { isBusy, failure, run } = useWork();
  const isPressable = useSettled(untilPressable);
  const [report] = useState(() => stepReporter(holders, missionId));
  const advanceTransportStatus = () => (next === 'HANDED_OVER' ? onHandOver() : void run(() => report(next)));
  return (
    <>
      {failure !== null && <ErrorBanner message={text(explainTransport(failure))} />}
      <PrimaryButton
        label={`→ ${transportStatusLabel(pickLocalized, next)}`}
        busy={isBusy || isOutdated}
        disabled={!isPressable}
        onPress={advanceTransportStatus}
      />
    </>
  );
}
