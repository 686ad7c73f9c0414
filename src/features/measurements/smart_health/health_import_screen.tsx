import { queryOptions, useMutation, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundCheck from '~icons/ic/round-check';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import IcRoundDownload from '~icons/ic/round-download';
import { useActivePatientId, useRepresentedPatient } from '../../../core/account/active_patient';
import { failureSentence } from '../../../core/errors/refusal';
import { push } from '../../../core/navigation/page_stack';
import { type HealthStore, readHealthStore } from '../../../core/platform/health_store';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { UploadProgress } from '../../../core/ui/facts/upload_progress';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { useMeasurementPages } from '../measurement_pages';
import { PhoneMeasureNotice } from '../phone_sensors/phone_measure_notice';
import { ProvenanceBadge } from '../phone_sensors/provenance_badge';
import { type ImportResult, importHealthData } from './health_import';

const healthStoreProvider = queryOptions({
  queryKey: ['health_store'],
  queryFn: () => readHealthStore().catch(() => null),
  staleTime: 0,
  gcTime: 0,
});

/** Brings what other applications and watches have measured into the record. */
export function HealthImportScreen() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  const store = useQuery(healthStoreProvider);
  const isForOther = useRepresentedPatient() != null;
  return (
    <SimplePage title="Health Connect" extra={<ActingForBanner />}>
      <PhoneMeasureNotice
        notice={[
          "Les données importées viennent d'autres applications ou de montres. Elles sont enregistrées comme « importées, non vérifiées », avec leur application d'origine, et ne remplacent pas une mesure faite avec un appareil médical.",
          'Imported data comes from other apps or watches. It is saved as "imported, unverified", with its source app, and does not replace a measurement taken with a medical device.',
        ]}
      />
      {isForOther && (
        <p>
          {pickLocalized(
            "L'import concerne les données de Health Connect de ce téléphone : vérifiez qu'elles sont bien celles de l'enfant.",
            "The import reads this phone's Health Connect data: make sure it belongs to the child.",
          )}
        </p>
      )}
      <AsyncContent of={store}>
        {(found) => {
          if (!found) return <NoStore />;
          return patientId ? <Import key={patientId} patientId={patientId} store={found} /> : <OwnRecord />;
        }}
      </AsyncContent>
    </SimplePage>
  );
}

function NoStore() {
  const pickLocalized = usePickLocalized();
  const pages = useMeasurementPages();
  return (
    <>
      <strong>
        {pickLocalized(
          'Un navigateur ne peut pas lire Health Connect.',
          "A browser can't read Health Connect.",
        )}
      </strong>
      <p>
        {pickLocalized(
          "Ce n'est pas nécessaire pour utiliser Tuvela : notez vos mesures à la main.",
          "You don't need it to use Tuvela: enter your readings by hand.",
        )}
      </p>
      <OutlinedButton
        label={pickLocalized('Ajouter une mesure', 'Add a reading')}
        onPress={() => void push(pages.add())}
      />
    </>
  );
}

function Import({ patientId, store }: { patientId: string; store: HealthStore }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [days, setDays] = useState<'1' | '7' | '30'>('7');
  const [progress, setProgress] = useState<number | null>(null);
  // It goes on when the page is left.
  const importing = useMutation({
    async mutationFn() {
      setProgress(null);
      return (await importHealthData(store, patientId, Number(days), setProgress)) ?? 'refused';
    },
  });
  const { data: result, isPending: isBusy, error: failure } = importing;
  return (
    <>
      <p>
        {pickLocalized(
          'Données lues : pouls, tension, saturation, glycémie, température, poids, taille, fréquence respiratoire, pas.',
          'Data read: pulse, blood pressure, saturation, glucose, temperature, weight, height, breathing rate, steps.',
        )}
      </p>
      <SegmentedChoice
        label={pickLocalized('Période', 'Period')}
        options={[
          { value: '1', label: '24 h' },
          { value: '7', label: pickLocalized('7 jours', '7 days') },
          { value: '30', label: pickLocalized('30 jours', '30 days') },
        ]}
        value={days}
        onChange={setDays}
        disabled={isBusy}
      />
      <div>
        <ProvenanceBadge category="D_IMPORTED" />
      </div>
      <BottomBar>
        {failure != null && (
          <ErrorBanner
            message={`${pickLocalized('Import impossible :', 'Import failed:')} ${text(failureSentence(failure))}`}
          />
        )}
        {result === 'refused' && (
          <ErrorBanner
            message={pickLocalized(
              "Autorisation refusée : rien n'a été importé.",
              'Permission denied: nothing was imported.',
            )}
          />
        )}
        {result && result !== 'refused' && <Imported {...result} />}
        {isBusy && <UploadProgress share={progress} />}
        <PrimaryButton
          label={pickLocalized('Importer', 'Import')}
          icon={<IcRoundDownload />}
          busy={isBusy}
          onPress={() => importing.mutate()}
        />
      </BottomBar>
    </>
  );
}

function Imported({ recorded, known, refused, waiting }: ImportResult) {
  const pickLocalized = usePickLocalized();
  const answered = recorded + known + refused;
  return (
    <div role="status">
      {(answered > 0 || waiting === 0) && (
        <InfoNote icon={<IcRoundCheck />} tone="teal">
          {answered === 0
            ? pickLocalized(
                'Aucune donnée trouvée dans Health Connect pour cette période.',
                'No data found in Health Connect for this period.',
              )
            : pickLocalized(
                `${recorded} importée(s), ${known} déjà présente(s), ${refused} refusée(s) (valeur hors limites).`,
                `${recorded} imported, ${known} already present, ${refused} refused (value out of range).`,
              )}
        </InfoNote>
      )}
      {waiting > 0 && (
        <InfoNote icon={<IcRoundCloudOff />} tone="orange">
          {waiting}{' '}
          {pickLocalized(
            'valeurs gardées sur le téléphone : envoi au retour du réseau.',
            'values kept on the phone: sent when the network is back.',
          )}
        </InfoNote>
      )}
    </div>
  );
}
