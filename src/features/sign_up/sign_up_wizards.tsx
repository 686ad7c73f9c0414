import type { ReactNode } from 'react';
import type { AccountKind } from '../../../contract/account';
import type { JsonMap } from '../../core/backend/json_map';
import type { WizardSurroundings } from '../../core/form/form_wizard';
import { lazyPage } from '../../core/navigation/lazy_page';
import { ApplicantSignUp } from './applicant_sign_up';
import type { SentMail } from './sign_up';

/** What the sign-up page gives to the wizard of a kind. */
export interface SignUpWizardProps {
  kind: AccountKind;
  /** Says what is being signed up for, and lets the person choose again. */
  around: WizardSurroundings;
  /** What was handed to `onKeep` before the page was loaded again. */
  kept: JsonMap | null;
  /** Keeps what has been entered for as long as the page is open, also when the browser closes it. */
  onKeep: (entered: object) => Promise<void>;
  onBack: () => void;
  /** The account waits for the confirmation of its address. */
  onSent: (mail: SentMail) => void;
}

type SignUpWizard = (props: SignUpWizardProps) => ReactNode;

const patient: SignUpWizard = lazyPage(async () => (await import('./patient_sign_up')).PatientSignUp);

/** The wizard that signs up each kind of account. */
export const signUpWizards: Record<AccountKind, SignUpWizard> = {
  PATIENT: patient,
  DOCTOR: ApplicantSignUp,
  NURSE: ApplicantSignUp,
  MIDWIFE: ApplicantSignUp,
  PARAMEDIC: ApplicantSignUp,
  HOSPITAL: ApplicantSignUp,
  PHARMACY: ApplicantSignUp,
  LABORATORY: ApplicantSignUp,
  AMBULANCE: ApplicantSignUp,
  INSURANCE: ApplicantSignUp,
};
