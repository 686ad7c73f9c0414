import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineReport from '~icons/ic/outline-report';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import { homeSummaryProvider } from '../../core/account/home_summary';
import { callAppRpc } from '../../core/backend/backend';
import { refusalSentences } from '../../core/errors/refusal';
import { FormTask } from '../../core/form/form_task';
import { usePage } from '../../core/navigation/page_context';
import { popOrGo, pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { joinNames } from '../../core/text/names';
import { TextButton } from '../../core/ui/buttons/text_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { SectionCard } from '../../core/ui/lists/section_card';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { PrivacyRequestSheet } from '../privacy/privacy_request_sheet';
import { type DecidedName, forgetAskedName } from './asked_name';
import { NameChangeDialog } from './name_change_dialog';
import {
  isNewWeight,
  knownAnswers,
  type PersonalInformation,
  personalInfoParams,
  personalInformationProvider,
  recordWeight,
} from './personal_information';
import { personalQuestions } from './personal_questions';

/** Lets somebody keep up to date what others need to reach her and to treat her. */
export function PersonalInformationPage() {
  const pickLocalized = usePickLocalized();
  const information = useQuery(personalInformationProvider);
  return (
    <SimplePage title={pickLocalized('Informations personnelles', 'Personal information')} wide>
      <AsyncContent of={information}>
        {(known) => (
          <>
            <OwnName known={known} />
            <PersonalForm known={known} />
            {known.patient && <WrongBirthday patientId={known.patient.id} />}
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

interface KnownProps {
  known: PersonalInformation;
}

function OwnName({ known: { profile, patient, pendingName, decidedName } }: KnownProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { last_name = '', middle_name = '', first_name = '' } = profile ?? {};
  const names = { last: last_name ?? '', middle: middle_name ?? '', first: first_name ?? '' };
  async function requestNameChange() {
    if (await pushView<true>(<NameChangeDialog names={names} />, 'dialog')) {
      void holders.invalidateQueries(personalInformationProvider);
    }
  }
  const fullName = joinNames(names.last.toUpperCase(), names.middle.toUpperCase(), names.first);
  // Whoever runs an organisation may have none here.
  if (!patient && !fullName) return null;
  return (
    <SectionCard
      icon={<IcOutlineBadge />}
      title={pickLocalized('Nom, postnom et prénom', 'Last name, middle name and first name')}
    >
      <strong>{fullName}</strong>
      {decidedName && <NameDecision {...decidedName} />}
      {pendingName ? (
        <InfoNote icon={<IcRoundHourglassTop />} tone="orange">
          {pickLocalized(
            'Demande de changement de nom en cours de vérification : ',
            'Name change request being checked: ',
          ) + pendingName}
        </InfoNote>
      ) : (
        // An organisation has none of its own to change; whoever runs it is ill under hers.
        (patient || names.first) && (
          <div>
            <TextButton
              label={pickLocalized('Demander une modification du nom', 'Request a name change')}
              onPress={requestNameChange}
            />
          </div>
        )
      )}
    </SectionCard>
  );
}

function WrongBirthday({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <div>
      <TextButton
        label={pickLocalized('Corriger ma date de naissance', 'Correct my date of birth')}
        onPress={() => pushView(<PrivacyRequestSheet patientId={patientId} kind="RECTIFY" />, 'sheet')}
      />
    </div>
  );
}

function NameDecision({ name, isAccepted }: DecidedName) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  async function close() {
    await forgetAskedName();
    await holders.invalidateQueries(personalInformationProvider);
  }
  return (
    <>
      <InfoNote
        icon={isAccepted ? <IcRoundCheckCircle /> : <IcOutlineReport />}
        tone={isAccepted ? 'teal' : 'red'}
      >
        {isAccepted
          ? pickLocalized('Votre nouveau nom a été accepté.', 'Your new name has been accepted.')
          : pickLocalized(
              `Le nom « ${name} » n'a pas été accepté. Il doit être écrit comme sur votre pièce d'identité.`,
              `The name “${name}” was not accepted. It has to be written as on your identity document.`,
            )}
      </InfoNote>
      <TextButton label={pickLocalized("J'ai compris", 'Got it')} onPress={close} />
    </>
  );
}

const explain = refusalSentences({
  other: [
    "Le poids n'a pas été accepté. Valeur impossible : vérifiez la saisie.",
    'The weight was not accepted. Impossible value: please check your entry.',
  ],
});

function PersonalForm({ known }: KnownProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { patient } = known;
  const [start] = useState(() => knownAnswers(known));
  return (
    <FormTask
      name="personal_information"
      about={null}
      submitLabel={pickLocalized('Enregistrer', 'Save')}
      questions={personalQuestions(patient != null, Boolean(patient?.blood_group_verified_at))}
      start={start}
      explain={explain}
      save={async (answers, { steps }) => {
        await callAppRpc('update_my_personal_info', personalInfoParams(answers, start));
        const { weight } = answers;
        if (patient && weight != null && isNewWeight(weight, start.weight, known.weight)) {
          // A try after a lost answer is the same reading, unless she has corrected it.
          const clientId = await steps.once(`weight ${weight}`, null, () => crypto.randomUUID());
          await recordWeight(patient.id, weight, clientId);
        }
        void holders.invalidateQueries(homeSummaryProvider);
      }}
      onSaved={() => {
        popOrGo(page, '/profile');
        showMessageSnack(pickLocalized('Modifications enregistrées', 'Changes saved'));
      }}
    />
  );
}
