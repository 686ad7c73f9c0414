import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundPictureAsPdf from '~icons/ic/round-picture-as-pdf';
import IcRoundSend from '~icons/ic/round-send';
import type { MeasurementTypeCode } from '../../../../contract/measurements/measurement_types';
import { useActivePatientId } from '../../../core/account/active_patient';
import { callAppRpc } from '../../../core/backend/backend';
import { toAppError } from '../../../core/errors/app_error';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop } from '../../../core/navigation/page_stack';
import { buildReportPdf } from '../../../core/pdf/report_pdf';
import { serverNow } from '../../../core/state/server_clock';
import { usePickLocalized } from '../../../core/text/language';
import { fileNameAbout } from '../../../core/text/names';
import { useFormat } from '../../../core/text/use_format';
import { useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { handOutFile } from '../../../core/ui/dialogs/hand_out_file';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { MultiChoiceChips } from '../../../core/ui/fields/multi_choice_chips';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { writeMonitoringReport } from '../monitoring/monitoring_report';
import { measurementReport } from './measurement_report';
import { reportParameterLabel, reportParameterTypes } from './report_parameters';

const periods = [
  { value: '7', label: '7 j' },
  { value: '30', label: '30 j' },
  { value: '90', label: '90 j' },
  { value: '365', label: '1 an' },
] as const;

const dayLength = 86_400_000;

const sentToTeam: Wording = [
  'Rapport enregistré dans le dossier : visible par votre équipe de soins autorisée.',
  'Report saved in the record: visible to your authorised care team.',
];

/** Makes a report of what was measured, to be given to anybody or to the care team. */
export function SmartHealthReportScreen() {
  const patientId = useActivePatientId();
  return (
    <SimplePage title="Smart Health Reports" extra={<ActingForBanner />}>
      {patientId ? <Report key={patientId} patientId={patientId} /> : <OwnRecord />}
    </SimplePage>
  );
}

function Report({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const format = useFormat();
  const page = usePage();
  const [days, setDays] = useState<(typeof periods)[number]['value']>('30');
  const [types, setTypes] = useState<MeasurementTypeCode[]>([]);
  const time = () => {
    const to = serverNow();
    return { from: new Date(to.getTime() - Number(days) * dayLength), to };
  };
  const asked = ({ from, to }: ReturnType<typeof time>) => ({
    p_patient: patientId,
    p_from: from.toISOString(),
    p_to: to.toISOString(),
  });

  const shareMeasurementReportPdf = useMutation({
    async mutationFn() {
      const period = time();
      const answer = await callAppRpc('measurement_report_rows', {
        ...asked(period),
        p_types: types.length > 0 ? types : null,
      });
      // Whoever has left the page wants no document any more.
      if (!isPageOnTop(page)) return;
      const file = await buildReportPdf(measurementReport(pickLocalized, format, answer, period));
      const name = fileNameAbout(answer.patient?.name ?? '', 'rapport-surveillance');
      if (isPageOnTop(page)) await handOutFile(name, 'application/pdf', file);
    },
  });
  const sendReportToCareTeam = useMutation({
    mutationFn: () => writeMonitoringReport(asked(time())),
  });
  const isBusy = shareMeasurementReportPdf.isPending || sendReportToCareTeam.isPending;
  const failure = shareMeasurementReportPdf.error ?? sendReportToCareTeam.error;

  return (
    <>
      <SectionTitle title={pickLocalized('Période', 'Period')} />
      <SegmentedChoice
        label={pickLocalized('Période', 'Period')}
        options={periods}
        value={days}
        onChange={setDays}
      />
      <MultiChoiceChips
        label={pickLocalized('Paramètres (aucun = tous)', 'Parameters (none = all)')}
        options={reportParameterTypes.map((value) => ({
          value: value as MeasurementTypeCode,
          label: reportParameterLabel(pickLocalized, value),
        }))}
        values={types}
        // They are printed in the order in which they were chosen.
        onChange={(next) =>
          setTypes([
            ...types.filter((each) => next.includes(each)),
            ...next.filter((each) => !types.includes(each)),
          ])
        }
      />
      <PrimaryButton
        label={pickLocalized('Rapport PDF (partage sécurisé)', 'PDF report (secure sharing)')}
        icon={<IcRoundPictureAsPdf />}
        busy={shareMeasurementReportPdf.isPending}
        disabled={isBusy}
        onPress={() => {
          sendReportToCareTeam.reset();
          shareMeasurementReportPdf.mutate();
        }}
      />
      <OutlinedButton
        label={pickLocalized('Transmettre à mon équipe de soins', 'Send to my care team')}
        icon={<IcRoundSend />}
        busy={sendReportToCareTeam.isPending}
        disabled={isBusy}
        onPress={() => {
          shareMeasurementReportPdf.reset();
          sendReportToCareTeam.mutate();
        }}
      />
      {failure && <ErrorBanner message={text(toAppError(failure).sentence)} />}
      {sendReportToCareTeam.isSuccess && (
        <div role="status">
          <InfoNote icon={<IcRoundCheck />} tone="teal">
            {text(sentToTeam)}
          </InfoNote>
        </div>
      )}
      <p>
        {pickLocalized(
          "Le PDF est créé sur le téléphone ; vous choisissez à qui l'envoyer. La transmission à l'équipe de soins enregistre un rapport dans votre dossier, visible seulement par les professionnels autorisés.",
          'The PDF is created on the phone; you choose who to send it to. Sending to the care team saves a report in your record, visible only to authorised professionals.',
        )}
      </p>
    </>
  );
}
