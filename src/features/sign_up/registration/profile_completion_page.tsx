import { useRef } from 'react';
import IcOutlineHistory from '~icons/ic/outline-history';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { useOnboardingState } from '../../../core/account/onboarding';
import { signedInUserId } from '../../../core/backend/stored_session';
import { unfinishedProfile } from '../../../core/form/unfinished_form';
import { useReadOnce } from '../../../core/form/use_read_once';
import { push } from '../../../core/navigation/page_stack';
import { yearsSince } from '../../../core/text/ages';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { Spinner } from '../../../core/ui/pages/spinner';
import { AnswersElsewhere } from '../../access/answers_elsewhere';
import { SignOutButton } from '../../access/sign_out_button';
import { WrongAccountKind } from '../../help/wrong_account_kind';
import { PatientRegistrationWizard } from './patient_registration_wizard';
import { completeOnboardingProfile, startProfileCompletion } from './profile_completion';
import styles from './profile_completion_page.module.css';

/** Where a patient whose account is new reviews what she told at sign-up, before it becomes her record. */
export function ProfileCompletionPage() {
  const started = useReadOnce(startProfileCompletion);
  const hasTried = useRef(false);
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
      mode={isPatient ? 'completeProfile' : 'openRecord'}
      initial={started}
      hasCheckedNames={started.hasCheckedNames}
      around={{
        above: (
          <>
            {isPatient && started.isElsewhere && <AnswersElsewhere />}
            {!isLongGrownUp(started.form.dateOfBirth) && <OpenedByParents />}
          </>
        ),
        below: (
          <>
            {isPatient && <WrongAccountKind accountKind="PATIENT" />}
            <SignOutButton />
          </>
        ),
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

/** Nobody had a record here as a child who was grown up long before there were any. */
const isLongGrownUp = (dateOfBirth: unknown): boolean =>
  typeof dateOfBirth === 'string' && yearsSince(dateOfBirth) >= 30;

function OpenedByParents() {
  const pickLocalized = usePickLocalized();
  return (
    <ListRow
      leading={<IcOutlineHistory />}
      title={pickLocalized(
        "J'avais un dossier ouvert par mes parents",
        'My parents had opened a record for me',
      )}
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => push('/claim-record')}
    />
  );
}
