import { useQuery, useQueryClient } from '@tanstack/react-query';
import {
  type DirectoryRow,
  type FollowKind,
  type FollowRequestRow,
  shortestMission,
} from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import { FormDialog } from '../../core/form/form_dialog';
import type { Questions } from '../../core/form/form_item';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { privateDoctorPlan, subscriptionPlansProvider } from '../payments/subscription_plans';
import { explainFollowRequest } from './follow_request_sentences';
import { followKinds, myFollowRequestsProvider, renewMyDoctors } from './follow_requests';

const message = { kind: 'text', name: 'message', lines: 3, most: 500 } as const;

const messageQuestions = [
  {
    ...message,
    label: ['Message au médecin (facultatif)', 'Message to the doctor (optional)'],
    hint: ['ex. suivi de ma tension', 'e.g. follow-up of my blood pressure'],
  },
] as const satisfies Questions;

const missionQuestions = [
  {
    kind: 'note',
    text: [
      "Un spécialiste a besoin d'une mission : décrivez précisément pourquoi vous le consultez (ou demandez à votre médecin ou à votre hôpital de vous orienter).",
      'A specialist needs a mission: describe precisely why you need them (or ask your doctor or hospital to refer you).',
    ],
  },
  {
    ...message,
    label: ['Mission : motif de la demande (obligatoire)', 'Mission: reason for the request (required)'],
    hint: [
      "ex. douleur à la poitrine à l'effort depuis 2 semaines",
      'e.g. chest pain on exertion for 2 weeks',
    ],
    required: true,
    fewest: shortestMission,
    missing: [
      `Décrivez la mission (${shortestMission} caractères au moins).`,
      `Describe the mission (at least ${shortestMission} characters).`,
    ],
  },
] as const satisfies Questions;

interface FollowRequestDialogProps {
  doctor: DirectoryRow;
  kind: FollowKind;
}

/** Asks one doctor to follow the patient; closes with true once that has been sent. */
export function FollowRequestDialog({ doctor, kind }: FollowRequestDialogProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const needsMission = kind === 'SPECIALIST' || kind === 'CONSULTANT';
  const requests = {
    list: myFollowRequestsProvider,
    rowsOf: (rows: FollowRequestRow[]) => rows,
    isSame: (row: FollowRequestRow) =>
      row.doctor_name === doctor.name && row.kind === kind && row.status === 'PENDING',
    create: (message: string) =>
      callAppRpc('request_doctor_follow', {
        p_doctor: doctor.user_id,
        p_kind: kind,
        p_message: message || null,
      }),
  };
  return (
    <FormDialog
      // One for all doctors: what she has written of herself serves the next one too.
      name="follow request"
      about={null}
      title={doctor.name}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      questions={needsMission ? missionQuestions : messageQuestions}
      explain={explainFollowRequest}
      save={async ({ message }, { createOnce }) => {
        await createOnce(requests, message);
        void renewMyDoctors(holders);
      }}
    >
      <p>
        <strong>{followKinds.label(pickLocalized, kind)}</strong>
      </p>
      {kind === 'PRIVATE' && <PriceOfPrivateDoctor />}
    </FormDialog>
  );
}

/** Nobody asks for what she can't pay. */
function PriceOfPrivateDoctor() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const plan = privateDoctorPlan(useQuery(subscriptionPlansProvider).data ?? []);
  if (!plan) return null;
  const price = format.minorAmount(plan.price_minor, plan.currency);
  return (
    <p>
      {pickLocalized(
        `${price} par mois, à payer quand le médecin a accepté.`,
        `${price} per month, to be paid once the doctor has accepted.`,
      )}
    </p>
  );
}
