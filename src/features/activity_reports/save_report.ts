import { type QueryClient, useMutation, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { callAppRpc } from '../../core/backend/backend';
import { createOnce } from '../../core/backend/create_once';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { pickLocalized } from '../../core/text/language';
import { type LoadedReport, reportParams, savedReportsProvider } from './activity_report';
import { exportLine, facilityExportsProvider, generateFacilityExport } from './facility_exports';

interface SummaryToSave {
  text: string;
  ai: boolean;
}

/** Keeps a report for whoever has loaded it. */
function saveForOneself(holders: QueryClient, loaded: LoadedReport) {
  const save = createOnce({
    holders,
    list: savedReportsProvider,
    rowsOf: (rows) => rows,
    madeAt: (row) => row.created_at,
    isSame: (row, sent: { p_summary: string | null; p_ai: boolean }) =>
      row.from === loaded.days.first &&
      row.to === loaded.days.last &&
      row.summary === sent.p_summary &&
      row.ai_assisted === sent.p_ai,
    create: (sent) => callAppRpc('save_activity_report', { ...reportParams(loaded), ...sent }),
  });
  return async ({ text, ai }: SummaryToSave) => {
    await save({ p_summary: text.trim() || null, p_ai: ai });
    void holders.invalidateQueries(savedReportsProvider);
    return pickLocalized('Rapport enregistré.', 'Report saved.');
  };
}

/** Makes the next version of the facility's own report, which another manager then validates. */
function saveForFacility(holders: QueryClient, { organisationId, days }: LoadedReport) {
  const save = createOnce({
    holders,
    list: facilityExportsProvider(organisationId ?? ''),
    rowsOf: (rows) => rows,
    madeAt: (row) => row.generated_at,
    isSame: ({ kind, period_from, period_to }) =>
      kind === 'PERIODIC_REPORT' && period_from === days.first && period_to === days.last,
    create: () =>
      generateFacilityExport(holders, {
        p_org: organisationId ?? '',
        p_kind: 'PERIODIC_REPORT',
        p_format: 'PDF',
        p_from: days.first,
        p_to: days.last,
      }),
  });
  return async () => {
    const saved = await save(null);
    const { version } = saved;
    const exportId = 'export_id' in saved ? saved.export_id : saved.id;
    const line = await exportLine(holders, organisationId ?? '', String(exportId));
    if (line?.validated_at) {
      return pickLocalized(
        `Rien n'a changé depuis la version ${version}, qui est validée.`,
        `Nothing has changed since version ${version}, which is validated.`,
      );
    }
    return pickLocalized(
      `Rapport enregistré (version ${version}). À valider dans « Exports » avant toute transmission.`,
      `Report saved (version ${version}). Validate it in "Exports" before sending it.`,
    );
  };
}

/** Another try after a lost answer saves nothing twice. */
export function useSaveReport(loaded: LoadedReport) {
  const holders = useQueryClient();
  const { isInstitutional, organisationId, days } = loaded;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each period of each organisation has tries of its own
  const save = useMemo(
    () => (isInstitutional ? saveForFacility(holders, loaded) : saveForOneself(holders, loaded)),
    [holders, isInstitutional, organisationId, days.first, days.last],
  );
  return useMutation({
    mutationFn: save,
    onSuccess: (text) => showMessageSnack(text),
    onError: showErrorSnack,
  });
}
