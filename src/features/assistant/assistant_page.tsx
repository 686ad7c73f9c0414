import { useMutation, useQueryClient } from '@tanstack/react-query';
import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { useOnboardingState } from '../../core/account/onboarding';
import { push } from '../../core/navigation/page_stack';
import { showErrorSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { OwnRecord } from '../../core/ui/pages/own_record';
import { SimplePage } from '../../core/ui/pages/simple_page';
import {
  type AiAssistantState,
  aiAssistantStateProvider,
  enableAiAssistant,
  isAnswerAwaited,
  noProvider,
} from './assistant';
import styles from './assistant_page.module.css';
import { Conversation } from './conversation';
import { useFollowed } from './use_followed';

interface AiAssistantScreenProps {
  title?: Wording;
  suggestions?: readonly Wording[];
}

/** Where a patient describes what she feels, and learns whom to turn to. */
export function AiAssistantScreen({ title, suggestions = [] }: AiAssistantScreenProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const patientId = useOnboardingState()?.patientId ?? null;
  const { read, followAnew } = useFollowed(aiAssistantStateProvider(patientId), {
    isPending: isAnswerAwaited,
    pause: 2_000,
    mostReads: 90,
  });
  const bodyOf = ({ providerAvailable, selfUseEnabled, requests }: AiAssistantState) => {
    if (!providerAvailable) {
      return (
        <InfoNote icon={<IcRoundHourglassTop />} tone="orange">
          {text(noProvider)}
        </InfoNote>
      );
    }
    if (!patientId || !selfUseEnabled) return <Consent patientId={patientId} />;
    return (
      <>
        {requests.length === 0 && <Introduction />}
        <Conversation
          patientId={patientId}
          requests={requests}
          suggestions={suggestions.map(text)}
          onAsked={followAnew}
        />
      </>
    );
  };
  return (
    <SimplePage
      title={title ? text(title) : pickLocalized('Assistant Tuvela (IA)', 'Tuvela assistant (AI)')}
      icons={
        <IconButton
          danger
          label={pickLocalized('Urgence : appeler maintenant', 'Emergency: call now')}
          icon={<IcRoundEmergency />}
          onPress={() => void push('/emergency')}
        />
      }
      onRefresh={() => read.refetch({ throwOnError: true })}
    >
      <AsyncContent of={read}>{bodyOf}</AsyncContent>
    </SimplePage>
  );
}

function AssistantIntroCard() {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.intro}>
      <IcRoundAutoAwesome aria-hidden="true" />
      <p>
        {pickLocalized(
          "L'assistant Tuvela vous aide à décrire vos symptômes et à savoir vers qui vous orienter.",
          'The Tuvela assistant helps you describe your symptoms and know where to turn.',
        )}
      </p>
    </div>
  );
}

function Introduction() {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <AssistantIntroCard />
      <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
        {pickLocalized(
          "L'assistant n'est pas un médecin : il ne pose pas de diagnostic, ne prescrit pas et ne modifie jamais un traitement. En cas de doute, consultez un professionnel.",
          'The assistant is not a doctor: it does not diagnose, prescribe or change any treatment. If in doubt, see a professional.',
        )}
      </InfoNote>
    </>
  );
}

function Consent({ patientId }: { patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const enable = useMutation({
    mutationFn: enableAiAssistant,
    onSuccess: () => holders.invalidateQueries(aiAssistantStateProvider(patientId)),
  });
  return (
    <>
      <Introduction />
      <p>
        {pickLocalized(
          'Vous pouvez le désactiver à tout moment. Seul votre texte est transmis, sans votre nom.',
          'You can turn it off at any time. Only your text is sent, without your name.',
        )}
      </p>
      <PrimaryButton
        label={pickLocalized("Activer l'assistant", 'Turn on the assistant')}
        icon={<IcRoundAutoAwesome />}
        disabled={!patientId}
        busy={enable.isPending}
        // Told only while the page is there.
        onPress={() => patientId && enable.mutate(patientId, { onError: showErrorSnack })}
      />
      <OwnRecord />
    </>
  );
}
