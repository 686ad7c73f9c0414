import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { showMessageSnack } from '../../../core/navigation/snack';
import { UpperCaseFormatter } from '../../../core/text/input_formatters';
import { usePickLocalized } from '../../../core/text/language';
import { labelled, useWording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { Form } from '../../../core/ui/fields/form';
import { TextField } from '../../../core/ui/fields/text_field';
import { useWork } from '../../../core/ui/pages/use_work';
import styles from './invitation_form.module.css';
import { reloadStaff } from './staff';

const fewestCharacters = 6;

const explain = refusalSentences({
  ALREADY_LINKED: [
    'Cet établissement a déjà une autre déclaration à votre nom.',
    'This facility already has another declaration in your name.',
  ],
});

/** Joins a declaration to the account of whoever was handed its code. */
export function InvitationForm() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const [code, setCode] = useState('');
  const [isTooShort, setTooShort] = useState(false);
  const { isBusy, failure, run } = useWork();

  const claimInvitation = async () => {
    const p_code = code.trim();
    setTooShort(p_code.length < fewestCharacters);
    if (p_code.length < fewestCharacters) return;
    const joined = await callAppRpc('claim_staff_invitation', { p_code });
    showMessageSnack(
      labelled(pickLocalized, ['Déclaration rejointe', 'Declaration joined'], joined?.organization ?? ''),
    );
    setCode('');
    reloadStaff(holders);
    // Her ward may have opened with it.
    for (const name of ['my_workspace', 'my_affiliations']) {
      void holders.invalidateQueries({ queryKey: [name] });
    }
  };
  const tooShort = pickLocalized('Le code a au moins 6 caractères.', 'The code has at least 6 characters.');
  return (
    <Form busy={isBusy} onSubmit={() => void run(claimInvitation)}>
      <p>
        {pickLocalized(
          "Un établissement vous a remis un code d'invitation ? Saisissez-le pour rattacher sa déclaration à votre compte.",
          'A facility gave you an invitation code? Enter it to link its declaration to your account.',
        )}
      </p>
      <div className={styles.row}>
        <TextField
          label={pickLocalized("Code d'invitation", 'Invitation code')}
          value={code}
          onChange={(typed) => {
            setCode(typed);
            setTooShort(false);
          }}
          formatter={UpperCaseFormatter}
          autoCapitalize="characters"
          autoComplete="off"
          spellCheck={false}
          error={isTooShort ? tooShort : failure === null ? null : text(explain(failure))}
        />
        <PrimaryButton type="submit" label={pickLocalized('Valider', 'Confirm')} busy={isBusy} />
      </div>
    </Form>
  );
}
