import { useMutation, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundHistory from '~icons/ic/round-history';
import IcRoundPictureAsPdf from '~icons/ic/round-picture-as-pdf';
import IcRoundSave from '~icons/ic/round-save';
import IcRoundTableChart from '~icons/ic/round-table-chart';
import type { ActivityReportRow } from '../../../contract/activity_reports';
import { useOnboardingState } from '../../core/account/onboarding';
import { toAppError } from '../../core/errors/app_error';
import { type KeptAnswers, WithKeptAnswers } from '../../core/form/kept_answers';
import { useAnswersOfVisit } from '../../core/form/unsaved_answers';
import { usePage } from '../../core/navigation/page_context';
import { isPageOnTop, pushView } from '../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { buildReportPdf } from '../../core/pdf/report_pdf';
import { copySheet } from '../../core/platform/clipboard';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { useWording } from '../../core/text/wording';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { handOutFile } from '../../core/ui/dialogs/hand_out_file';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { SelectField } from '../../core/ui/fields/select_field';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { EmptyNote } from '../../core/ui/pages/empty_note';
import { FailurePanel } from '../../core/ui/pages/failure_panel';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { Spinner } from '../../core/ui/pages/spinner';
import { activityReportProvider, type LoadedReport, reportOrganisationsProvider } from './activity_report';
import { DataLimits, IndicatorGroup, ReportHeader } from './report_cards';
import { activityReportDocument, activityReportRows } from './report_outputs';
import { type ReportPeriod, reportPeriods } from './report_period';
import { activityReportTitle, groupsOf } from './report_texts';
import { useSaveReport } from './save_report';
import { SavedActivityReportsPage } from './saved_reports_page';
import { useSummary } from './summary';
import { SummaryCard } from './summary_card';
import { useReportChoice } from './use_report_choice';

/** Stands for her own work among the organisations; an empty one stands for nothing chosen. */
const ownReport = 'OWN';

interface ActivityReportPageProps {
  /** What the address says was chosen. */
  query: URLSearchParams;
  /** The console's own report of a facility: nobody chooses another one. */
  isInstitutional: boolean;
}

/** What somebody, or an organisation, has done in a period. */
export const ActivityReportPage = (props: ActivityReportPageProps) => (
  <WithKeptAnswers of="activity_report">
    {(answers) => <OpenReport {...props} {...answers} />}
  </WithKeptAnswers>
);

const nothingYet = { organization: null, professional: null, profession: null } as ActivityReportRow;

/** The report of the newest choice; while that can't be read, the last one that could. */
function useReport(choice: ReturnType<typeof useReportChoice>, isInstitutional: boolean) {
  const isOrganisation = useOnboardingState()?.isOrganisation ?? false;
  const organisations = useQuery({ ...reportOrganisationsProvider, enabled: !isInstitutional });
  const known = organisations.data ?? [];
  const own = isOrganisation ? (known[0]?.id ?? null) : null;
  const isOffered =
    isInstitutional || !organisations.data || known.some(({ id }) => id === choice.organisationId);
  const organisationId = (isOffered && choice.organisationId) || own;
  // Without knowing which is hers, an organisation would be shown the work of a person.
  const isKnown = isInstitutional || !isOrganisation || organisations.data !== undefined;

  const subject = { organisationId, days: choice.days, isInstitutional };
  const read = useQuery({ ...activityReportProvider(subject), enabled: isKnown });
  const [held, setHeld] = useState<LoadedReport | null>(null);
  if (read.data && read.data !== held) setHeld(read.data);
  const isRefused = read.error != null && toAppError(read.error).kind === 'forbidden';
  const shown = read.data ?? (read.error && !isRefused ? held : null);
  return {
    organisations: known,
    organisationId,
    isOrganisation,
    reading: isKnown ? read : organisations,
    isLoaded: shown != null,
    // Also before it is known which organisation, the title isn't that of a person's work.
    loaded: shown ?? {
      ...subject,
      organisationId: organisationId ?? (isOrganisation ? '' : null),
      report: nothingYet,
      indicators: [],
    },
  };
}

function OpenReport({ query, isInstitutional, kept, keptAs }: ActivityReportPageProps & KeptAnswers) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const text = useWording();
  const form = useAnswersOfVisit(kept, keptAs);
  const choice = useReportChoice(query, isInstitutional);
  const { loaded, isLoaded, reading, ...about } = useReport(choice, isInstitutional);
  const summary = useSummary(form, loaded);
  const saveActivityReport = useSaveReport(loaded);
  const shareActivityReportPdf = useMutation({
    async mutationFn() {
      const { first, last } = loaded.days;
      const file = await buildReportPdf(activityReportDocument(pickLocalized, format, loaded, summary));
      if (isPageOnTop(page))
        await handOutFile(`tuvela-rapport-${first}-${last}.pdf`, 'application/pdf', file);
    },
    onError: showErrorSnack,
  });
  const copyActivityReportCsv = useMutation({
    mutationFn: () => copySheet(Promise.resolve(activityReportRows(pickLocalized, loaded))),
    onSuccess: () =>
      showMessageSnack(
        pickLocalized(
          'Tableau copié (CSV) : collez-le dans un tableur.',
          'Table copied (CSV): paste it in a spreadsheet.',
        ),
      ),
    onError: showErrorSnack,
  });
  const savedReports = {
    label: pickLocalized('Rapports enregistrés', 'Saved reports'),
    icon: <IcRoundHistory />,
    onPress: () => void pushView(<SavedActivityReportsPage />),
  };
  const outputs = [
    {
      label: pickLocalized('Enregistrer ce rapport', 'Save this report'),
      icon: <IcRoundSave />,
      onPress: () => saveActivityReport.mutate(summary),
      disabled: saveActivityReport.isPending,
    },
    {
      label: pickLocalized('Copier en CSV (tableur)', 'Copy as CSV (spreadsheet)'),
      icon: <IcRoundTableChart />,
      onPress: () => copyActivityReportCsv.mutate(),
    },
  ];
  const personal = { value: ownReport, label: pickLocalized('Mon activité', 'My activity') };

  return (
    <SimplePage
      title={activityReportTitle(pickLocalized, loaded, loaded.report.profession)}
      icons={
        isLoaded && (
          <IconButton
            label="PDF"
            icon={<IcRoundPictureAsPdf />}
            disabled={shareActivityReportPdf.isPending}
            onPress={() => shareActivityReportPdf.mutate()}
          />
        )
      }
      menu={[...(isLoaded ? outputs : []), ...(isInstitutional ? [] : [savedReports])]}
      onRefresh={reading.refetch}
      wide
    >
      {about.organisations.length > 0 && (
        <SelectField
          label={pickLocalized('Rapport de', 'Report for')}
          options={[
            ...(about.isOrganisation ? [] : [personal]),
            ...about.organisations.map(({ id, name }) => ({ value: id, label: name })),
          ]}
          value={about.organisationId ?? ownReport}
          onChange={(id) => choice.chooseOrganisation(id === ownReport ? null : id)}
        />
      )}
      <ChoiceChips
        label={pickLocalized('Période', 'Period')}
        isLabelHidden
        inOneLine
        options={Object.entries(reportPeriods).map(([value, label]) => ({
          value: value as ReportPeriod,
          label: text(label),
        }))}
        value={choice.period}
        onChange={(period) => void choice.choosePeriod(period)}
        onAgain={choice.period === 'custom' ? () => void choice.choosePeriod('custom') : undefined}
      />
      <ReportHeader loaded={loaded} isLoaded={isLoaded} />
      {!isLoaded && reading.error == null && <Spinner label={pickLocalized('Chargement…', 'Loading…')} />}
      {reading.error != null && (
        <FailurePanel failure={reading.error} busy={reading.isFetching} onRetry={reading.refetch} />
      )}
      {isLoaded && (
        <>
          <CardColumns>
            <SummaryCard summary={summary} />
            {loaded.indicators.length === 0 && (
              <EmptyNote>
                {pickLocalized('Aucun indicateur pour ce profil.', 'No indicator for this profile.')}
              </EmptyNote>
            )}
            {groupsOf(loaded.indicators).map((group) => (
              <IndicatorGroup key={group.kind} loaded={loaded} {...group} />
            ))}
            <DataLimits loaded={loaded} />
          </CardColumns>
          <BottomBar>
            <OutlinedButton
              label="PDF"
              icon={<IcRoundPictureAsPdf />}
              busy={shareActivityReportPdf.isPending}
              onPress={() => shareActivityReportPdf.mutate()}
            />
            <PrimaryButton
              label={pickLocalized('Enregistrer', 'Save')}
              icon={<IcRoundSave />}
              busy={saveActivityReport.isPending}
              onPress={() => saveActivityReport.mutate(summary)}
            />
          </BottomBar>
        </>
      )}
    </SimplePage>
  );
}
