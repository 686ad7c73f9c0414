import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundEditNote from '~icons/ic/round-edit-note';
import { usePickLocalized } from '../../core/text/language';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { TextField } from '../../core/ui/fields/text_field';
import { SectionCard } from '../../core/ui/lists/section_card';
import type { ReportSummary } from './summary';

/** A few sentences about the figures, which whoever hands the report on has read and mended. */
export function SummaryCard({ summary }: { summary: ReportSummary }) {
  const pickLocalized = usePickLocalized();
  const { text, proposed, ai, note, isWriting, isOutdated } = summary;
  // Whoever clears it to write her own keeps the field.
  const isEmpty = text === '' && proposed === '';
  const title = pickLocalized('Synthèse', 'Summary');
  return (
    <SectionCard icon={<IcRoundAutoAwesome />} tone="blue" title={title}>
      {isEmpty ? (
        <p>
          {pickLocalized(
            "L'assistant rédige un résumé à partir des chiffres calculés par Tuvela, sans en ajouter.",
            'The assistant writes a summary from the figures computed by Tuvela, without adding any.',
          )}
        </p>
      ) : (
        <TextField
          label={title}
          isLabelHidden
          multiline
          rows={3}
          value={text}
          readOnly={isWriting}
          onChange={summary.edit}
          note={
            ai
              ? pickLocalized(
                  "Rédigé par l'IA à partir des chiffres ci-dessous : vérifiez et corrigez si besoin.",
                  'Drafted by AI from the figures below: check and edit if needed.',
                )
              : pickLocalized('Synthèse automatique (sans IA).', 'Automatic summary (no AI).')
          }
        />
      )}
      {isOutdated && (
        <p role="status">
          {pickLocalized(
            'Les chiffres ont changé depuis : relisez votre synthèse.',
            'The figures have changed since: read your summary again.',
          )}
        </p>
      )}
      <TonalButton
        label={
          isEmpty
            ? pickLocalized('Rédiger la synthèse', 'Write the summary')
            : pickLocalized('Rédiger à nouveau', 'Write again')
        }
        icon={<IcRoundEditNote />}
        busy={isWriting}
        onPress={() => void summary.write()}
      />
      {note === 'AI_NOT_ENABLED' && (
        <p>{pickLocalized("L'IA n'est pas activée sur le serveur.", 'AI is not enabled on the server.')}</p>
      )}
    </SectionCard>
  );
}
