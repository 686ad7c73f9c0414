import { useQuery } from '@tanstack/react-query';
import { useRef } from 'react';
import IcOutlineHistory from '~icons/ic/outline-history';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import { useOnboardingState } from '../../../core/account/onboarding';
import { signedInUserId } from '../../../core/backend/stored_session';
import { unfinishedProfile } from '../../../core/form/unfinished_form';
import { useReadOnce } from '../../../core/form/use_read_once';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { Spinner } from '../../../core/ui/pages/spinner';
import { AnswersElsewhere } from '../../access/answers_elsewhere';
import { SignOutButton } from '../../access/sign_out_button';
import { latestMajorityClaimProvider } from '../../family/family';
import { WrongAccountKind } from '../../help/wrong_account_kind';
import { PatientRegistrationWizard } from './patient_registration_wizard';
import { completeOnboardingProfile, startProfileCompletion } from './profile_completion';
import styles from './profile_completion_page.module.css';

/** Where a patient whose account is new reviews what she told at sign-up, before it becomes her record. */
export function ProfileCompletionPage() {
  const started = useReadOnce(startProfileCompletion);
  const hasTried = useRef(false);
  const pickLocalized = usePickLocalized();
  const claim = useQuery(latestMajorityClaimProvider);
  // A professional opens her own record here as well.
  const isPatient = useOnboardingState()?.isPatient ?? true;
  if (!started) {
    return (
      <main className={styles.loading}>
        <Spinner />
      </main>
    );
  }
  return (
    <PatientRegistrationWizard
      mode="completeProfile"
      initial={started}
      hasCheckedNames={started.hasCheckedNames}
      around={{
        above: (
          <>
            <div className={styles.ways}>
              <TextButton
                label={pickLocalized(
                  "J'avais un dossier ouvert par mes parents",
                  'My parents had opened a record for me',
                )}
                icon={<IcOutlineHistory />}
                onPress={() => push('/claim-record')}
              />
              <SignOutButton />
            </div>
            {claim.data?.status === 'PENDING' && <RunningClaim />}
            {isPatient && started.isElsewhere && <AnswersElsewhere />}
          </>
        ),
        below: isPatient && <WrongAccountKind accountKind="PATIENT" />,
      }}
      onKeep={(entered) => unfinishedProfile.save(signedInUserId(), entered)}
      onSubmit={async (form) => {
        const isAnotherTry = hasTried.current;
        hasTried.current = true;
        await completeOnboardingProfile(form, isAnotherTry);
      }}
    />
  );
}

/** Whoever waits for her childhood's record needn't fear that this one takes its place. */
function RunningClaim() {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcRoundHourglassTop />} tone="orange">
      {pickLocalized(
        'Votre demande pour reprendre ce dossier est en cours. Terminez votre inscription : ce que vous écrivez ici y sera ajouté.',
        'Your request to take over that record is in progress. Finish your registration: what you write here will be added to it.',
      )}
    </InfoNote>
  );
}
