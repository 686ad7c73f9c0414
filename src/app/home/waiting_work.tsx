import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { lazyPage } from '../../core/navigation/lazy_page';
import { useWording } from '../../core/text/wording';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import visuallyHidden from '../../core/ui/visually_hidden.module.css';
import { WaitingNotes } from '../../features/workspace/nursing/waiting_notes';
import { RoundMark } from './round_mark';
import { openTile } from './tool_grid';
import { useWaitingWork, type WaitingLine } from './waiting_lines';
import { WaitingPatients } from './waiting_patients';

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
    <WaitingLines />
    <WaitingNotes kind="bedside" view={patientCareView} />
    <WaitingNotes kind="pregnancy" view={pregnancyRecord} />
  </>
);

/** A line for each kind of thing, with how many there are. */
function WaitingLines() {
  const read = useWaitingWork();
  const lines = read.data?.lines ?? [];
  return (
    <KeptRoom of={read} name="waiting_work">
      {lines.length > 0 && (
        <Card>
          {lines.map((line) => (
            <Line key={String(line.label)} {...line} />
          ))}
        </Card>
      )}
    </KeptRoom>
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
