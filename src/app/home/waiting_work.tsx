import { useQuery } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundFlag from '~icons/ic/round-flag';
import { isCareProfession } from '../../../contract/account';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { lazyPage } from '../../core/navigation/lazy_page';
import { useWording } from '../../core/text/wording';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { SecondFactorRow } from '../../core/ui/pages/second_factor_row';
import visuallyHidden from '../../core/ui/visually_hidden.module.css';
import { WaitingNotes } from '../../features/workspace/nursing/waiting_notes';
import { RoundMark } from './round_mark';
import { openTile } from './tool_grid';
import { useWaitingWork } from './use_waiting_work';
import { WaitingPatients } from './waiting_patients';
import type { WaitingLine } from './work_source';

const patientCareView = lazyPage(
  async () => (await import('../../features/workspace/nursing/patient_care_view')).PatientCareView,
);
const pregnancyRecord = lazyPage(
  async () => (await import('../../features/maternity/pregnancy/pregnancy_record_page')).PregnancyRecordPage,
);

/** What waits for somebody who works here; a file of its own, which comes after the rest. */
export const WaitingWork = ({ kind }: { kind: string }) => (
  <>
    {kind === 'DOCTOR' && <WaitingPatients />}
    <WaitingLines kind={kind} />
    <WaitingNotes kind="bedside" view={patientCareView} />
    <WaitingNotes kind="pregnancy" view={pregnancyRecord} />
  </>
);

/** Whether much is closed to somebody who has signed in with her password alone: a patient may call in vain. */
function useLacksFactor(kind: string): boolean {
  const { data: access } = useQuery(workspaceAccessProvider);
  const isNeeded = kind === 'INSURANCE' || (isCareProfession(kind) && access?.verifiedProfessional);
  return access?.mfaOk === false && isNeeded === true;
}

/** A line for each kind of thing, with how many there are. */
function WaitingLines({ kind }: { kind: string }) {
  const read = useWaitingWork();
  const lines = read.data?.lines ?? [];
  const lacksFactor = useLacksFactor(kind);
  return (
    <KeptRoom of={read} name="waiting_work">
      {!read.isPending && (lines.length > 0 || lacksFactor) && (
        <Card>
          {lines.map((line) => {
            const Shown = line.isFirstStep ? FirstStep : Line;
            // Whoever runs two facilities may have the same to do in both.
            return <Shown key={`${line.label} ${line.opens}`} {...line} />;
          })}
          {lacksFactor && <SecondFactorRow />}
        </Card>
      )}
    </KeptRoom>
  );
}

function FirstStep({ label, opens }: WaitingLine) {
  const text = useWording();
  return (
    <ListRow
      leading={<RoundMark icon={<IcRoundFlag />} tone="blue" />}
      title={text(label)}
      subtitle={text(['Pour commencer', 'To begin'])}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => openTile(opens)}
    />
  );
}

function Line({ label, count, first, isUrgent, opens }: WaitingLine) {
  const text = useWording();
  return (
    <ListRow
      leading={<RoundMark icon={<strong>{count}</strong>} tone={isUrgent ? 'red' : 'blue'} />}
      title={
        <>
          <span className={visuallyHidden.hidden}>{`${count} `}</span>
          {text(label)}
        </>
      }
      subtitle={first && (count > 1 ? `${first}…` : first)}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => openTile(opens)}
    />
  );
}
