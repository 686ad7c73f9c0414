import type { ReactNode } from 'react';
import { useActivePatientId } from '../../../core/account/active_patient';
import type { JsonMap } from '../../../core/backend/json_map';
import { useKeptAnswers } from '../../../core/form/unsaved_answers';
import { useWording, type Wording } from '../../../core/text/wording';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { PhoneMeasureNotice } from './phone_measure_notice';

/** Whom a page measures, and what had been measured and not saved when the page was lost. */
export interface Measuring {
  patientId: string;
  kept: JsonMap;
  /** The name under which that lies on this phone. */
  keptAs: string;
}

interface PhoneMeasurePageProps {
  title: Wording;
  notice: Wording;
  /** Begins the name under which the page keeps what isn't saved yet. */
  name: string;
  children: (measuring: Measuring) => ReactNode;
}

/** The frame of everything that is measured with the phone alone. */
export function PhoneMeasurePage({ title, notice, name, children }: PhoneMeasurePageProps) {
  const text = useWording();
  const patientId = useActivePatientId();
  return (
    <SimplePage title={text(title)} extra={<ActingForBanner />}>
      <PhoneMeasureNotice notice={notice} />
      {patientId ? (
        <OfPatient key={patientId} patientId={patientId} name={name}>
          {children}
        </OfPatient>
      ) : (
        <OwnRecord />
      )}
    </SimplePage>
  );
}

interface OfPatientProps extends Pick<PhoneMeasurePageProps, 'name' | 'children'> {
  patientId: string;
}

function OfPatient({ patientId, name, children }: OfPatientProps) {
  const keptAs = `${name} ${patientId}`;
  const kept = useKeptAnswers(keptAs);
  return kept ? children({ patientId, kept, keptAs }) : <Spinner />;
}
