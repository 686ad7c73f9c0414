import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundEditNote from '~icons/ic/round-edit-note';
import { usePickLocalized } from '../../core/text/language';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { TextField } from '../../core/ui/fields/text_field';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionCard } from '../../core/ui/lists/section_card';
import { Spinner } from '../../core/ui/pages/spinner';
import type { ReportSummary } from './summary';

/** A few sentences about the figures, which whoever hands the report on has read and mended. */
export function SummaryCard({ summary }: { summary: ReportSummary }) {
  const pickLocalized = usePickLocalized();
  const { text, proposed, ai, note, isWriting, isOutdated } = summary;
  const title = pickLocalized('Synthèse', 'Summary');
  // The figures are what the page is for: until there is a summary, it takes one line.
  if (text === '' && proposed === '') {
    return (
      <ListRow
        leading={<IcRoundAutoAwesome />}
        tone="blue"
        title={pickLocalized('Rédiger la synthèse', 'Write the summary')}
        subtitle={pickLocalized(
          "L'assistant rédige un résumé à partir des chiffres calculés par Tuvela, sans en ajouter.",
          'The assistant writes a summary from the figures computed by Tuvela, without adding any.',
        )}
        trailing={isWriting && <Spinner />}
        disabled={isWriting}
        onPress={() => void summary.write()}
      />
    );
  }
  return (
    <SectionCard icon={<IcRoundAutoAwesome />} tone="blue" title={title}>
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
      {isOutdated && (
        <p role="status">
          {pickLocalized(
            'Les chiffres ont changé depuis : relisez votre synthèse.',
            'The figures have changed since: read your summary again.',
          )}
        </p>
      )}
      <TonalButton
        label={pickLocalized('Rédiger à nouveau', 'Write again')}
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
