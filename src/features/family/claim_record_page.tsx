import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import { useOnboardingState } from '../../core/account/onboarding';
import { consultationErrorMessage } from '../../core/errors/consultation_error';
import { mustBeOk, refusalSentences } from '../../core/errors/refusal';
import type { Questions } from '../../core/form/form_item';
import { FormTask } from '../../core/form/form_task';
import { push } from '../../core/navigation/page_stack';
import { formatIsoDate } from '../../core/text/dates';
import { usePickLocalized } from '../../core/text/language';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { FamilyService, latestMajorityClaimProvider } from './family';

const shortestNumber = 6;

const questions = [
  {
    kind: 'capitals',
    name: 'record_number',
    label: ['Numéro de dossier', 'Record number'],
    hint: 'TVL-…',
    required: true,
  },
  {
    kind: 'birthday',
    name: 'date_of_birth',
    label: ['Date de naissance', 'Date of birth'],
    required: true,
    range: (today) => ({ first: '1900-01-01', last: formatIsoDate(today) }),
  },
] as const satisfies Questions;

const explain = refusalSentences(
  {
    ALREADY_PENDING: ['Une demande est déjà en cours.', 'A request is already in progress.'],
    other: [
      'Aucun dossier ne correspond. Vérifiez le numéro et la date de naissance.',
      'No record matches. Check the number and the date of birth.',
    ],
  },
  consultationErrorMessage,
);

/** Lets somebody who has come of age ask for the record that her parents had opened for her. */
export function ClaimRecordPage() {
  const pickLocalized = usePickLocalized();
  const claim = useQuery(latestMajorityClaimProvider);
  const [isSent, setSent] = useState(false);
  const hasRecord = Boolean(useOnboardingState()?.patientId);
  return (
    <SimplePage title={pickLocalized('Reprendre mon dossier', 'Take over my record')}>
      <p>
        {pickLocalized(
          'Vous avez 18 ans et vos parents ou votre tuteur avaient ouvert un dossier Tuvela pour vous ? Indiquez son numéro (TVL-…) et votre date de naissance. Un agent vérifie votre identité avant de vous le confier.',
          'You are 18 and your parents or guardian had opened a Tuvela record for you? Enter its number (TVL-…) and your date of birth. An agent checks your identity before handing it over.',
        )}
      </p>
      {isSent || claim.data?.status === 'PENDING' ? (
        <SentClaim />
      ) : (
        <>
          {hasRecord && (
            <InfoNote icon={<IcOutlineInfo />} tone="orange">
              {pickLocalized(
                'Vous avez déjà un dossier à vous. Si vous reprenez celui que vos parents ont ouvert, ce qui est noté dans le vôtre y sera ajouté.',
                'You already have a record of your own. If you take over the one that your parents opened, what is noted in yours will be added to it.',
              )}
            </InfoNote>
          )}
          {claim.data?.status === 'REJECTED' && (
            <InfoNote icon={<IcOutlineInfo />} tone="red">
              {pickLocalized('Votre dernière demande a été refusée.', 'Your last request was refused.')}{' '}
              {claim.data.reason}
            </InfoNote>
          )}
          <ClaimForm onSent={() => setSent(true)} />
        </>
      )}
    </SimplePage>
  );
}

function ClaimForm({ onSent }: { onSent: () => void }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormTask
      name="claim_record"
      about={null}
      submitLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      questions={questions}
      isReady={({ record_number, date_of_birth }) =>
        record_number.length >= shortestNumber && Boolean(date_of_birth)
      }
      explain={explain}
      save={async ({ record_number, date_of_birth }) => {
        try {
          mustBeOk(await FamilyService.claimRecordAtMajority(record_number, date_of_birth));
        } finally {
          // A request whose answer was lost stands there as well.
          void holders.invalidateQueries(latestMajorityClaimProvider);
        }
      }}
      onSaved={onSent}
    />
  );
}

function SentClaim() {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <InfoNote icon={<IcRoundHourglassTop />} tone="orange">
        {pickLocalized(
          "Demande envoyée : faites vérifier votre identité pour qu'un agent puisse l'accepter.",
          'Request sent: have your identity verified so an agent can accept it.',
        )}
      </InfoNote>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Faire vérifier mon identité', 'Verify my identity')}
          icon={<IcOutlineBadge />}
          onPress={() => push('/identity')}
        />
      </BottomBar>
    </>
  );
}
