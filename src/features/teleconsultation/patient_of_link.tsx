import type { ReactNode } from 'react';
import { useOnboardingState } from '../../core/account/onboarding';
import { OwnRecord } from '../../core/ui/pages/own_record';
import { SimplePage } from '../../core/ui/pages/simple_page';

interface PatientOfLinkProps {
  /** Whom the link names, if anybody. */
  patientId: string | null;
  title: string;
  children: (patientId: string) => ReactNode;
}

/** A page about the patient of its link, or else about the signed-in person. */
export function PatientOfLink({ patientId, title, children }: PatientOfLinkProps) {
  const own = useOnboardingState()?.patientId;
  const shown = patientId || own;
  if (shown) return children(shown);
  return (
    <SimplePage title={title}>
      <OwnRecord />
    </SimplePage>
  );
}
