import type { ReactNode } from 'react';
import { useOnboardingState } from '../../core/account/onboarding';
import { usePickLocalized } from '../../core/text/language';
import { EmptyNote } from '../../core/ui/pages/empty_note';
import { SimplePage } from '../../core/ui/pages/simple_page';

interface PatientOfLinkProps {
  /** Whom the link names, if anybody. */
  patientId: string | null;
  title: string;
  children: (patientId: string) => ReactNode;
}

/** A page about the patient of its link, or else about the signed-in person. */
export function PatientOfLink({ patientId, title, children }: PatientOfLinkProps) {
  const pickLocalized = usePickLocalized();
  const own = useOnboardingState()?.patientId;
  const shown = patientId || own;
  if (shown) return children(shown);
  return (
    <SimplePage title={title}>
      <EmptyNote>
        {pickLocalized("Ce compte n'a pas de dossier médical.", 'This account has no medical record.')}
      </EmptyNote>
    </SimplePage>
  );
}
