import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import type { DirectoryRow, FollowKind } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import { createOnce } from '../../core/backend/create_once';
import type { JsonMap } from '../../core/backend/json_map';
import { useAnswersOfVisit, useKeptAnswers } from '../../core/form/unsaved_answers';
import { usePickLocalized } from '../../core/text/language';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
import { TextField } from '../../core/ui/fields/text_field';
import { explainFollowRequest } from './follow_request_sentences';
import { followKinds, myFollowRequestsProvider, renewMyDoctors } from './follow_requests';

const shortestMission = 10;

interface FollowRequestDialogProps {
  doctor: DirectoryRow;
  kind: FollowKind;
}

/** One for all doctors: what she has written of herself serves the next one too. */
const keptAs = 'follow request';

/** Asks one doctor to follow the patient; closes with true once that has been sent. */
export function FollowRequestDialog(props: FollowRequestDialogProps) {
  const kept = useKeptAnswers(keptAs);
  return kept && <FollowRequest {...props} kept={kept} />;
}

function FollowRequest({ doctor, kind, kept }: FollowRequestDialogProps & { kept: JsonMap }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const form = useAnswersOfVisit(kept, keptAs);
  const message = String(useStore(form.state, ({ values }) => values.message) ?? '');
  const [isRefused, setRefused] = useState(false);
  const [send] = useState(() =>
    createOnce({
      holders,
      list: myFollowRequestsProvider,
      rowsOf: (requests) => requests,
      isSame: (row, _sent: string) =>
        row.doctor_name === doctor.name && row.kind === kind && row.status === 'PENDING',
      create: (sent) =>
        callAppRpc('request_doctor_follow', {
          p_doctor: doctor.user_id,
          p_kind: kind,
          p_message: sent || null,
        }),
    }),
  );
  const needsMission = kind === 'SPECIALIST' || kind === 'CONSULTANT';
  const isTooShort = needsMission && message.trim().length < shortestMission;
  return (
    <SavingDialog
      title={doctor.name}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      check={() => {
        setRefused(isTooShort);
        return !isTooShort;
      }}
      explain={explainFollowRequest}
      save={async () => {
        await send(message.trim());
        void renewMyDoctors(holders);
      }}
    >
      <p>
        <strong>{followKinds.label(pickLocalized, kind)}</strong>
      </p>
      {needsMission && (
        <p>
          {pickLocalized(
            "Un spécialiste a besoin d'une mission : décrivez précisément pourquoi vous le consultez (ou demandez à votre médecin ou à votre hôpital de vous orienter).",
            'A specialist needs a mission: describe precisely why you need them (or ask your doctor or hospital to refer you).',
          )}
        </p>
      )}
      <TextField
        label={
          needsMission
            ? pickLocalized(
                'Mission : motif de la demande (obligatoire)',
                'Mission: reason for the request (required)',
              )
            : pickLocalized('Message au médecin (facultatif)', 'Message to the doctor (optional)')
        }
        hint={
          needsMission
            ? pickLocalized(
                "ex. douleur à la poitrine à l'effort depuis 2 semaines",
                'e.g. chest pain on exertion for 2 weeks',
              )
            : pickLocalized('ex. suivi de ma tension', 'e.g. follow-up of my blood pressure')
        }
        error={
          isRefused && isTooShort
            ? pickLocalized(
                'Décrivez la mission (10 caractères au moins).',
                'Describe the mission (at least 10 characters).',
              )
            : null
        }
        multiline
        maxLength={500}
        value={message}
        onChange={(text) => form.change({ message: text })}
      />
    </SavingDialog>
  );
}
