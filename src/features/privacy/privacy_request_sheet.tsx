import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { PrivacyRequestKind } from '../../../contract/privacy';
import { callAppRpc } from '../../core/backend/backend';
import { createOnce } from '../../core/backend/create_once';
import { consultationErrorMessage } from '../../core/errors/consultation_error';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { SavingDialog } from '../../core/ui/dialogs/saving_dialog';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { TextField } from '../../core/ui/fields/text_field';
import { privacyCentreProvider } from './privacy';
import { privacyRequestKinds } from './privacy_words';

interface SentRequest {
  kind: PrivacyRequestKind;
  details: string | null;
}

/** Asks Tuvela to do something with a patient's data. */
export function PrivacyRequestSheet({ patientId }: { patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const [kind, setKind] = useState<PrivacyRequestKind>('ACCESS_COPY');
  const [details, setDetails] = useState('');
  const [submitPrivacyRequest] = useState(() =>
    createOnce({
      holders,
      list: privacyCentreProvider(patientId),
      rowsOf: ({ requests }) => requests ?? [],
      isSame: (row, sent: SentRequest) => row.kind === sent.kind && row.details === sent.details,
      create: (sent) =>
        callAppRpc('submit_privacy_request', {
          p_patient: patientId,
          p_kind: sent.kind,
          p_target_type: null,
          p_target_id: null,
          p_details: sent.details,
        }),
    }),
  );
  const sendPrivacyRequest = async () => {
    await submitPrivacyRequest({ kind, details: details.trim() || null });
    showMessageSnack(
      pickLocalized('Demande envoyée : vous recevrez une réponse.', 'Request sent: you will get an answer.'),
    );
  };
  return (
    <SavingDialog
      title={pickLocalized('Faire une demande', 'Make a request')}
      saveLabel={pickLocalized('Envoyer la demande', 'Send the request')}
      explain={consultationErrorMessage}
      save={sendPrivacyRequest}
    >
      <RadioRows<PrivacyRequestKind>
        label={pickLocalized('Que demandez-vous ?', 'What do you ask for?')}
        options={Object.entries(privacyRequestKinds.options).map(([value, wording]) => ({
          value: value as PrivacyRequestKind,
          label: text(wording),
        }))}
        value={kind}
        onChange={setKind}
      />
      {kind === 'DELETE_DATA' && (
        <p role="status">
          {pickLocalized(
            "Les informations médicales déjà inscrites doivent être conservées : la suppression peut être refusée pour cette raison, réponse motivée à l'appui.",
            'Medical information already recorded must be kept: deletion may be refused for this reason, with a written explanation.',
          )}
        </p>
      )}
      <TextField
        label={pickLocalized('Précisions (facultatif)', 'Details (optional)')}
        note={`${details.length} / ${longestDetails}`}
        multiline
        rows={3}
        maxLength={longestDetails}
        value={details}
        onChange={setDetails}
      />
    </SavingDialog>
  );
}

const longestDetails = 2000;
