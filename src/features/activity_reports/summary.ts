import { useMutation } from '@tanstack/react-query';
import { useStore } from 'zustand';
import { isMap } from '../../core/backend/json_map';
import { postServiceApi } from '../../core/backend/service_api';
import type { FormMap } from '../../core/form/form_map';
import { showErrorSnack } from '../../core/navigation/snack';
import { pickLocalized, useLanguage } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import type { LoadedReport } from './activity_report';
import { localActivitySummary } from './report_outputs';

interface Summary {
  text: string;
  /** As it was proposed; whatever differs from it is her own. */
  proposed: string;
  ai: boolean;
  note: string | null;
  /** The figures that it was written from. */
  figures: string;
}

const none: Summary = { text: '', proposed: '', ai: false, note: null, figures: '' };

const figuresOf = ({ indicators }: LoadedReport): string =>
  JSON.stringify(indicators.map(({ code, value, previous }) => [code, value, previous]));

const keyOf = ({ organisationId, days, isInstitutional }: LoadedReport): string =>
  [isInstitutional ? 'facility' : 'activity', organisationId ?? 'own', days.first, days.last].join(' ');

/** The summary of one report; each has its own, which is there again after a reload of the page. */
export function useSummary(form: FormMap, loaded: LoadedReport) {
  const key = keyOf(loaded);
  const figures = figuresOf(loaded);
  const language = useLanguage();
  const kept = useStore(form.state, ({ values }) => values[key]);
  const written = isMap(kept) ? { ...none, ...(kept as Partial<Summary>) } : none;
  const isEdited = written.text !== written.proposed;
  const isOutdated = written.figures !== figures;
  // What nobody has touched goes with the figures that it told of.
  const summary = isOutdated && !isEdited ? none : written;
  const propose = (text: string, ai: boolean, note: string | null) =>
    form.change({ [key]: { text, proposed: text, ai, note, figures } satisfies Summary });

  const requestActivitySummary = useMutation({
    mutationFn: () =>
      postServiceApi(loaded.isInstitutional ? '/reports/facility/summary' : '/reports/activity/summary', {
        from: loaded.days.first,
        to: loaded.days.last,
        org: loaded.organisationId,
        locale: language,
      }),
    onSuccess({ text, ai, note }) {
      propose(text ?? '', ai === true, ai === true ? null : (note ?? ''));
    },
    onError(failure) {
      if (isEdited) showErrorSnack(failure);
      else propose(localActivitySummary(pickLocalized, loaded), false, 'OFFLINE');
    },
  });

  return {
    ...summary,
    /** Her own words tell of figures that have changed since. */
    isOutdated: isOutdated && isEdited && summary.text !== '',
    isWriting: requestActivitySummary.isPending,
    edit: (text: string) => form.change({ [key]: { ...summary, text } }),
    async write() {
      const isWanted =
        !isEdited ||
        written.text.trim() === '' ||
        (await confirmAction({
          title: pickLocalized('Remplacer votre synthèse ?', 'Replace your summary?'),
          text: pickLocalized(
            'Ce que vous avez écrit ou corrigé sera perdu.',
            'What you have written or corrected will be lost.',
          ),
          confirmLabel: pickLocalized('Remplacer', 'Replace'),
          danger: true,
        }));
      if (isWanted) requestActivitySummary.mutate();
    },
  };
}

export type ReportSummary = ReturnType<typeof useSummary>;
