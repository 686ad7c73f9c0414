import { shortestMission } from '../../../contract/care_team';
import { useIsReached } from '../../core/account/use_is_reached';
import { callAppRpc } from '../../core/backend/backend';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import type { Problems } from '../../core/form/form_map';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import type { Wording } from '../../core/text/wording';
import { doctorQuestion } from './doctor_choice';
import { explainFollowRequest } from './follow_request_sentences';

interface ReferredPatient {
  patientId: string;
  label: string;
}

const incomplete: Wording = [
  `Choisissez le spécialiste et décrivez la mission (${shortestMission} caractères au moins).`,
  `Choose the specialist and describe the mission (at least ${shortestMission} characters).`,
];

const questions = [
  {
    ...doctorQuestion({
      searchLabel: ['Nom du médecin', 'Doctor name'],
      label: ['Spécialiste', 'Specialist'],
      chosenLabel: ['Spécialiste choisi', 'Chosen specialist'],
    }),
    problems: ({ doctor }): Problems => (doctor ? {} : { mission: incomplete }),
  },
  {
    kind: 'text',
    name: 'mission',
    label: ['Mission : ce que vous attendez du spécialiste', 'Mission: what you expect from the specialist'],
    hint: [
      "Ex. : avis cardiologique, souffle découvert à l'examen.",
      'E.g. cardiology opinion, murmur found on examination.',
    ],
    lines: 3,
    most: 1000,
    required: true,
    fewest: shortestMission,
    missing: incomplete,
  },
] as const satisfies Questions;

/** Lets a professional send a patient to a specialist. */
export function SpecialistReferralForm({ patientId, label }: ReferredPatient) {
  const pickLocalized = usePickLocalized();
  const isReached = useIsReached(patientId);
  return (
    <FormDialog
      name="referral"
      about={patientId}
      title={pickLocalized('Orienter vers un spécialiste', 'Refer to a specialist')}
      subject={label}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      questions={questions}
      explain={explainFollowRequest}
      save={async ({ doctor, mission }) => {
        await callAppRpc('refer_to_specialist', {
          p_patient: patientId,
          p_specialist: doctor?.doctor_id ?? '',
          p_mission: mission,
        });
        showMessageSnack(
          isReached
            ? pickLocalized(
                'Demande envoyée au spécialiste. Le patient est prévenu.',
                'Request sent to the specialist. The patient is notified.',
              )
            : pickLocalized('Demande envoyée au spécialiste.', 'Request sent to the specialist.'),
        );
      }}
    />
  );
}
