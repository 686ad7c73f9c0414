import { useMutation, useQueryClient } from '@tanstack/react-query';
import type { FacilityExportRow } from '../../../../contract/facility/exports';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { promptText } from '../../../core/form/text_prompts';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop } from '../../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import {
  NewerVersion,
  readFacilityExport,
  refreshFacilityExports,
} from '../../activity_reports/facility_exports';
import { exportKinds } from './export_kinds';
import { copyExport, shareExport } from './give_out_export';

/** Whoever sees the line manages the facility: all that the backend can refuse her is what she has made herself. */
const explainValidation = refusalSentences({
  FORBIDDEN: [
    'Un autre responsable doit valider ce document.',
    'Another manager has to validate this document.',
  ],
  ALREADY_DECIDED: [
    'Un autre responsable a déjà validé ce document.',
    'Another manager has already validated this document.',
  ],
});

/** One version of a document, and what can be done with it. */
export function useExport(facilityId: string, row: FacilityExportRow) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const page = usePage();
  const { id, kind, version } = row;
  const title = `${exportKinds.label(pickLocalized, kind)} • v${version} • ${row.format}`;
  const origin = `${format.dateTime(row.generated_at)} • ${row.generated_by_name ?? ''}`;

  const read = () => readFacilityExport(holders, facilityId, row);
  const explain = (failure: unknown) => {
    if (!(failure instanceof NewerVersion)) return showErrorSnack(failure);
    showMessageSnack(
      pickLocalized(
        `Les informations ont changé depuis. La version ${failure.version} a été faite : elle doit être validée.`,
        `The information has changed since. Version ${failure.version} was made: it has to be validated.`,
      ),
    );
  };
  const givingOut = useMutation({
    async mutationFn() {
      if (row.format === 'CSV') return copyExport(read());
      const made = await read();
      if (isPageOnTop(page)) await shareExport(made, row);
    },
    onError: explain,
  });
  return {
    title,
    origin,
    read,
    explain,
    giveOut: {
      label: row.format === 'CSV' ? pickLocalized('Copier', 'Copy') : pickLocalized('Partager', 'Share'),
      busy: givingOut.isPending,
      onPress: () => givingOut.mutate(),
    },
    /** Resolves with nothing when she thinks better of it. */
    validate: () =>
      promptText({
        keptAs: `validate_export ${id}`,
        title: pickLocalized("Valider l'export", 'Validate export'),
        about: `${title}\n${origin}`,
        label: pickLocalized('Note (facultative)', 'Note (optional)'),
        explain: explainValidation,
        send: async (p_note) => {
          await callAppRpc('validate_facility_export', { p_export: id, p_note });
          refreshFacilityExports(holders, facilityId);
          showMessageSnack(`${title} • ${pickLocalized('Validé.', 'Validated.')}`);
        },
      }),
  };
}
