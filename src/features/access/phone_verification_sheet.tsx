import { useState } from 'react';
import { useStore } from 'zustand';
import { callAppRpc } from '../../core/backend/backend';
import { fieldsOf } from '../../core/backend/json_map';
import { postServiceApi } from '../../core/backend/service_api';
import { BackendException } from '../../core/errors/backend_exception';
import { type KeptAnswers, WithKeptAnswers } from '../../core/form/kept_answers';
import { textOf } from '../../core/form/text_answer';
import { useAnswersOfVisit } from '../../core/form/unsaved_answers';
import { useReadOnce } from '../../core/form/use_read_once';
import { usePage } from '../../core/navigation/page_context';
import { pushView } from '../../core/navigation/page_stack';
import { keptForOne } from '../../core/offline/kept_for_one';
import { withTimeLimit } from '../../core/platform/time_limit';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { normaliseDrcPhoneDigits, toDrcInternationalPhone } from '../../core/text/phone_number';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { Form } from '../../core/ui/fields/form';
import { PhoneField } from '../../core/ui/fields/phone_field';
import { CodeField } from './code_field';
import { phoneFailureMessage } from './phone_verification';
import styles from './phone_verification_sheet.module.css';

/** Lets a person prove a telephone number by a code, such as the one she has given; true once it is hers. */
export const openPhoneVerificationSheet = async (given: string | null): Promise<boolean> =>
  (await pushView<true>(<PhoneVerificationSheet given={given} />, 'sheet')) === true;

interface SentCode {
  challengeId: string;
  phone: string;
  /** The last digits of the number that it went to. */
  suffix: string;
}

/** The SMS is read in another application, behind which weak phones drop this page: its code must still count. */
const latestCode = keptForOne('tuvela.sent_phone_code.v1');
const longestUse = 15 * 60_000;
const longestLook = 10_000;

async function recallSentCode(): Promise<SentCode | null> {
  const kept = await latestCode.recall().catch(() => null);
  if (!kept) return null;
  const { requiredText, number } = fieldsOf<SentCode & { sentAt: number }>(kept);
  if (Date.now() - (number('sentAt') ?? 0) > longestUse) return null;
  return {
    challengeId: requiredText('challengeId'),
    phone: requiredText('phone'),
    suffix: requiredText('suffix'),
  };
}

async function isProven(phone: string): Promise<boolean> {
  const overview = withTimeLimit(callAppRpc('my_identity_overview'), longestLook);
  const known = await overview.catch(() => null);
  return known?.phone_verified === true && known.phone === phone;
}

function PhoneVerificationSheet({ given }: { given: string | null }) {
  const pickLocalized = usePickLocalized();
  const latest = useReadOnce(recallSentCode);
  return (
    <DialogFrame title={pickLocalized('Vérifier mon numéro', 'Verify my number')}>
      {latest !== undefined && (
        <WithKeptAnswers of="phone_verification">
          {(answers) => <PhoneVerification given={given} latest={latest} {...answers} />}
        </WithKeptAnswers>
      )}
    </DialogFrame>
  );
}

interface PhoneVerificationProps extends KeptAnswers {
  given: string | null;
  latest: SentCode | null;
}

function PhoneVerification({ given, latest, kept, keptAs }: PhoneVerificationProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const form = useAnswersOfVisit(kept, keptAs);
  const phone = useStore(form.state, ({ values }) =>
    textOf(values.phone ?? normaliseDrcPhoneDigits(latest?.phone ?? given)),
  );
  const [code, setCode] = useState('');
  const [sent, setSent] = useState(latest);
  const [isAskingAgain, setAskingAgain] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const [isBusy, setBusy] = useState(false);

  async function whileBusy(ask: () => Promise<void>) {
    if (isBusy) return;
    setBusy(true);
    setError(null);
    await ask().catch((failure) => setError(phoneFailureMessage(pickLocalized, failure)));
    setBusy(false);
  }

  function requestCode() {
    const number = toDrcInternationalPhone(phone);
    if (!number) return setError(phoneFailureMessage(pickLocalized, 'PHONE_INVALID'));
    return whileBusy(async () => {
      const asked = postServiceApi('/identity/phone/otp', { phone: number, locale: language });
      const answer = await asked.catch((failure) => {
        // The code that is on its way still counts.
        const isTooSoon = failure instanceof BackendException && failure.code === 'RETRY_LATER';
        if (isTooSoon && sent?.phone === number) setAskingAgain(false);
        throw failure;
      });
      const next = { challengeId: answer.challenge_id, phone: number, suffix: answer.phone_suffix };
      await latestCode.keep({ ...next, sentAt: Date.now() }).catch(() => {});
      setSent(next);
      setAskingAgain(false);
      setCode('');
    });
  }

  const checkCode = ({ challengeId, phone }: SentCode) =>
    whileBusy(async () => {
      const asked = callAppRpc('verify_phone_otp', { p_challenge: challengeId, p_code: code });
      const answer = await asked.catch(async (failure) => {
        // Only the answer may have been lost, and the same code isn't taken twice.
        if (await isProven(phone)) return { verified: true } as const;
        throw failure;
      });
      if (answer.verified) {
        await latestCode.forget();
        return page.close(true);
      }
      const left = answer.attempts_left;
      setError(
        pickLocalized(`Code incorrect. Essais restants : ${left}.`, `Wrong code. Attempts left: ${left}.`),
      );
    });

  return (
    <>
      {sent && !isAskingAgain ? (
        <Form onSubmit={() => checkCode(sent)}>
          <p role="status">
            {pickLocalized(
              `Code envoyé au numéro se terminant par ${sent.suffix}.`,
              `Code sent to the number ending in ${sent.suffix}.`,
            )}
          </p>
          <CodeField value={code} onChange={setCode} />
          <PrimaryButton type="submit" label={pickLocalized('Valider', 'Confirm')} busy={isBusy} />
          <TextButton
            label={pickLocalized('Changer de numéro ou renvoyer', 'Change number or resend')}
            disabled={isBusy}
            onPress={() => setAskingAgain(true)}
          />
        </Form>
      ) : (
        <Form onSubmit={requestCode}>
          <PhoneField
            label={pickLocalized('Numéro de téléphone', 'Phone number')}
            value={phone}
            onChange={(typed) => form.change({ phone: typed })}
          />
          <PrimaryButton
            type="submit"
            label={pickLocalized('Recevoir un code par SMS', 'Get a code by SMS')}
            busy={isBusy}
          />
        </Form>
      )}
      <p className={styles.error} role="alert">
        {error}
      </p>
      <p className={styles.warning}>
        {pickLocalized(
          'Tuvela ne vous demandera jamais ce code par téléphone ou par message.',
          'Tuvela will never ask you for this code by phone or message.',
        )}
      </p>
    </>
  );
}
