import type { ReactNode } from 'react';
import { usePickLocalized } from '../../../core/text/language';
import { Card } from '../../../core/ui/lists/card';
import { Expandable } from '../../../core/ui/lists/expandable';

/** Whether there is room for it beside the report. */
export const isBeside = (): boolean => matchMedia('(width >= 48rem)').matches;

interface WorkingCopyProps {
  /** What was said at the practice isn't written down: there she only has her own notes. */
  isTranscribed: boolean;
  children: ReactNode;
}

/** What the professional writes her report from. On a computer it stands open beside it. */
export function WorkingCopy({ isTranscribed, children }: WorkingCopyProps) {
  const pickLocalized = usePickLocalized();
  return (
    <Card>
      <Expandable
        title={
          isTranscribed
            ? pickLocalized('Copie de travail de la transcription', 'Working copy of the transcript')
            : pickLocalized('Notes de travail', 'Working notes')
        }
        subtitle={
          isTranscribed
            ? pickLocalized(
                "Visible de vous seul ; la transcription d'origine ne change jamais.",
                'Visible only to you; the original transcript never changes.',
              )
            : pickLocalized('Visibles de vous seul.', 'Visible only to you.')
        }
        startsOpen={isBeside()}
      >
        {children}
      </Expandable>
    </Card>
  );
}
