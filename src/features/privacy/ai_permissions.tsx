import type { PrivacyCentreRow } from '../../../contract/privacy';
import { callAppRpc } from '../../core/backend/backend';
import { usePickLocalized } from '../../core/text/language';
import { SwitchRow } from '../../core/ui/fields/switch_row';
import { usePrivacyAction } from './privacy';

interface AiPermissionsProps {
  ai: PrivacyCentreRow['ai'];
  patientId: string | null;
}

export function AiPermissions({ ai, patientId }: AiPermissionsProps) {
  const pickLocalized = usePickLocalized();
  const switching = usePrivacyAction();
  const setSelfUse = (p_enabled: boolean) =>
    switching.mutate({ act: () => callAppRpc('set_ai_self_use', { p_patient: patientId, p_enabled }) });
  return (
    <>
      <SwitchRow
        label={pickLocalized("Utiliser l'assistant IA pour moi-même", 'Use the AI assistant for myself')}
        description={
          ai?.provider_available
            ? pickLocalized(
                "Vous pouvez l'activer ou le désactiver à tout moment.",
                'You can turn it on or off at any time.',
              )
            : pickLocalized(
                "L'assistant IA n'est pas encore disponible.",
                'The AI assistant is not available yet.',
              )
        }
        checked={ai?.self_use === true}
        disabled={switching.isPending}
        onChange={setSelfUse}
      />
      <p>
        {pickLocalized(
          "Professionnels autorisés à utiliser l'IA sur mon dossier : ",
          'Professionals allowed to use AI on my record: ',
        )}
        {ai?.professionals_with_ai_scope ?? 0}
      </p>
    </>
  );
}
