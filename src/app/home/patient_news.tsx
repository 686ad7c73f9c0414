import type { ReactNode } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { Tone } from '../../core/text/tone';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { useDueDoses } from './due_doses';
import { useLapsedFollow } from './lapsed_follow';
import { useOwnDanger } from './own_danger';
import { useToldDangers } from './told_dangers';
import { openTile, type ToolTile } from './tool_grid';
import { useWaitingAppointments } from './waiting_appointments';
import { useWaitingConsultation } from './waiting_consultation';

/** One thing that waits for a patient, and the page where it is done. */
export interface PatientLine {
  icon: ReactNode;
  tone: Tone;
  title: string;
  subtitle: ReactNode;
  opens: ToolTile['opens'];
}

/** What a hook answers that looks for one kind of thing. */
export interface PatientLines {
  /** Whether an answer is still to come. */
  isLoading: boolean;
  lines: PatientLine[];
}

/** What waits for a patient now, the most urgent first: a hook for each kind. It stands above the page itself. */
export function PatientNews({ patientId }: { patientId: string }) {
  const found: PatientLines[] = [
    useOwnDanger(patientId),
    useToldDangers(patientId),
    useWaitingConsultation(),
    useDueDoses(patientId),
    useWaitingAppointments(patientId),
    useLapsedFollow(),
  ];
  // A dose that is known isn't kept back for long by a line that hangs.
  const isPending = useBriefWait(found.some(({ isLoading }) => isLoading));
  const lines = found.flatMap((each) => each.lines);
  return (
    <KeptRoom of={{ data: isPending ? undefined : lines.length, isPending }} name="patient_news">
      {lines.length > 0 && (
        <Card>
          {lines.map(({ icon, tone, title, subtitle, opens }) => (
            <ListRow
              key={`${title} ${opens}`}
              leading={icon}
              tone={tone}
              title={title}
              subtitle={subtitle}
              trailing={<IcRoundChevronRight aria-hidden="true" />}
              onPress={() => openTile(opens)}
            />
          ))}
        </Card>
      )}
    </KeptRoom>
  );
}
