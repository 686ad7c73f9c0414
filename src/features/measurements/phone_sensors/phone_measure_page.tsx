import type { ReactNode } from 'react';
import { useActivePatientId } from '../../../core/account/active_patient';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { useWording, type Wording } from '../../../core/text/wording';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { PhoneMeasureNotice } from './phone_measure_notice';

interface PhoneMeasurePageProps {
  title: Wording;
  notice: Wording;
  children: (patientId: string) => ReactNode;
}

/** The frame of everything that is measured with the phone alone. */
export function PhoneMeasurePage({ title, notice, children }: PhoneMeasurePageProps) {
  const text = useWording();
  const patientId = useActivePatientId();
  return (
    <SimplePage title={text(title)} extra={<ActingForBanner />}>
      <PhoneMeasureNotice notice={notice} />
      {patientId ? children(patientId) : <OwnRecord />}
    </SimplePage>
  );
}

/** Whom a page measures, and what had been measured and not saved when the page was lost. */
export interface Measuring extends KeptAnswers {
  patientId: string;
}

interface KeptMeasurePageProps extends Omit<PhoneMeasurePageProps, 'children'> {
  /** Begins the name under which the page keeps what isn't saved yet. */
  name: string;
  /** For what doesn't say itself when it was measured. */
  ofNow?: boolean;
  children: (measuring: Measuring) => ReactNode;
}

/** The same where a measurement has a result that waits to be saved. */
export const KeptMeasurePage = ({ name, ofNow, children, ...page }: KeptMeasurePageProps) => (
  <PhoneMeasurePage {...page}>
    {(patientId) => (
      <OfPatient key={patientId} patientId={patientId} name={name} ofNow={ofNow}>
        {children}
      </OfPatient>
    )}
  </PhoneMeasurePage>
);

interface OfPatientProps extends Pick<KeptMeasurePageProps, 'name' | 'ofNow' | 'children'> {
  patientId: string;
}

const OfPatient = ({ patientId, name, ofNow, children }: OfPatientProps) => (
  <WithKeptAnswers of={`${name} ${patientId}`} ofNow={ofNow} waiting={<Spinner />}>
    {(answers) => children({ patientId, ...answers })}
  </WithKeptAnswers>
);
