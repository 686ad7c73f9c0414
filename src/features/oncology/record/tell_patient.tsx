import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import { useFormField } from '../../../core/form/form_field';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { actAndWrite } from '../../connect/messages/act_and_write';
import { openCareConversation } from '../../connect/new_conversation/start_conversation';

/** Whether she is written to, unless the doctor says no. */
export const isToldQuestion = {
  kind: 'own',
  name: 'isTold',
  read: (value: unknown) => value !== false,
} as const;

/** Offers to write to the patient, whom nothing else tells when she is expected. */
export function TellField({ text }: { text: string }) {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('isTold');
  return (
    <div>
      <CheckRow
        label={pickLocalized('Envoyer ce message au patient', 'Send this message to the patient')}
        checked={value !== false}
        onChange={change}
      />
      <InfoNote icon={<IcRoundChatBubbleOutline />} tone="blue">
        {text}
      </InfoNote>
    </div>
  );
}

interface Told {
  save: () => Promise<unknown>;
  text: string;
  /** "Séance déplacée", once it is. */
  done: Wording;
}

/** Saves something that changes when a patient is expected, and writes her so. */
export function useSaveAndTell(patientId: string, name: string) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  return async ({ save, text, done }: Told): Promise<void> => {
    const isHeard = await actAndWrite({
      openConversation: () => openCareConversation({ patientId, label: name }),
      act: save,
      text,
    });
    const outcome = isHeard
      ? pickLocalized(' : le message est envoyé.', ': the message is sent.')
      : pickLocalized(
          ", mais votre message n'est pas arrivé : appelez le patient.",
          ", but your message didn't arrive: call the patient.",
        );
    showMessageSnack(wording(done) + outcome);
  };
}
