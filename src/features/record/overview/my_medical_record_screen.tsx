import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundHistory from '~icons/ic/round-history';
import IcRoundQrCode from '~icons/ic/round-qr-code';
import IcRoundVideoLibrary from '~icons/ic/round-video-library';
import { push } from '../../../core/navigation/page_stack';
import { keptRecordProvider, recordOverviewProvider } from '../../../core/patient/record_overview';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { MedicalDocumentsPanel } from '../documents/medical_documents_panel';
import { OverviewTab } from './overview_tab';
import { PatientHeader } from './patient_header';
import { AllergiesTab, HistoryTab } from './record_tabs';

type RecordTab = 'overview' | 'history' | 'allergies' | 'files';

/** The signed-in person's own record, whoever she acts for elsewhere. */
export function MyMedicalRecordScreen() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const record = useQuery(keptRecordProvider);
  const [tab, setTab] = useState<RecordTab>('overview');
  return (
    <SimplePage
      title={pickLocalized('Mon dossier médical', 'My medical record')}
      onRefresh={() => holders.invalidateQueries(recordOverviewProvider)}
      icons={
        <>
          <IconButton
            label={pickLocalized('Carte médicale', 'Medical card')}
            icon={<IcRoundQrCode />}
            onPress={() => push('/records/card')}
          />
          <IconButton
            label="Consultations"
            icon={<IcRoundVideoLibrary />}
            onPress={() => push('/records/consultations')}
          />
          <IconButton
            label={pickLocalized('Historique', 'Timeline')}
            icon={<IcRoundHistory />}
            onPress={() => push('/records/timeline')}
          />
        </>
      }
    >
      <OwnRecord>
        <AsyncContent of={record}>
          {({ data: overview, savedAt }) => (
            <>
              <OfflineCopyBanner savedAt={savedAt} busy={record.isFetching} onRetry={record.refetch} />
              <PatientHeader overview={overview} />
              <SegmentedChoice<RecordTab>
                label={pickLocalized('Partie du dossier', 'Part of the record')}
                options={[
                  { value: 'overview', label: pickLocalized("Vue d'ensemble", 'Overview') },
                  { value: 'history', label: pickLocalized('Antécédents', 'History') },
                  { value: 'allergies', label: 'Allergies' },
                  { value: 'files', label: pickLocalized('Fichiers', 'Files') },
                ]}
                value={tab}
                onChange={setTab}
              />
              {tab === 'overview' && <OverviewTab overview={overview} onShow={setTab} />}
              {tab === 'history' && <HistoryTab overview={overview} />}
              {tab === 'allergies' && <AllergiesTab overview={overview} />}
              {tab === 'files' && <MedicalDocumentsPanel ownPatientId={overview.patient_id} />}
            </>
          )}
        </AsyncContent>
      </OwnRecord>
    </SimplePage>
  );
}
