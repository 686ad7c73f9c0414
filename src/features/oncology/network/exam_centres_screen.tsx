import { useQuery } from '@tanstack/react-query';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcOutlineScience from '~icons/ic/outline-science';
import type { ExamKind } from '../../../../contract/oncology/network';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import { TabbedPage } from '../../../core/ui/pages/tabbed_page';
import styles from './oncology_cards.module.css';
import { examCentresProvider } from './oncology_network';

const exams: Record<ExamKind, readonly Wording[]> = {
  IMAGING: [
    ['Mammographie', 'Mammography'],
    ['Échographie', 'Ultrasound'],
    ['Scanner', 'CT scan'],
    'IRM',
    ['Radiologie', 'X-ray'],
  ],
  LAB: [['Anatomopathologie', 'Pathology'], 'Biopsies', ['Analyses biologiques', 'Laboratory tests']],
};

/** Where examinations are made, and where their results arrive. */
export function ExamCentresScreen() {
  const pickLocalized = usePickLocalized();
  return (
    <TabbedPage
      title={pickLocalized('Laboratoires et imagerie', 'Laboratories and imaging')}
      initial="IMAGING"
      tabs={[
        {
          value: 'IMAGING',
          label: pickLocalized('Imagerie', 'Imaging'),
          content: <ExamCentresTab kind="IMAGING" />,
        },
        {
          value: 'LAB',
          label: pickLocalized('Laboratoires', 'Laboratories'),
          content: <ExamCentresTab kind="LAB" />,
        },
      ]}
    />
  );
}

function ExamCentresTab({ kind }: { kind: ExamKind }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const centres = useQuery(examCentresProvider(kind));
  return (
    <PageBody onRefresh={() => centres.refetch()}>
      <AsyncContent of={centres}>
        {(rows) => (
          <>
            <div className={styles.chips}>
              {exams[kind].map((exam) => (
                <StatusChip key={text(exam)} label={text(exam)} tone="blue" />
              ))}
            </div>
            <InfoNote icon={<IcOutlineInfo />} tone="blue">
              {pickLocalized(
                'Un examen est demandé par votre médecin ; le résultat arrive ensuite dans votre dossier Tuvela.',
                'An exam is requested by your doctor; the result then arrives in your Tuvela record.',
              )}
            </InfoNote>
            <TonalButton
              icon={<IcOutlineDescription />}
              label={pickLocalized('Mes résultats', 'My results')}
              onPress={() => void push('/results')}
            />
            <SectionTitle title={pickLocalized('Centres vérifiés', 'Verified centres')} />
            {rows.length === 0 && (
              <p>{pickLocalized('Aucun centre vérifié pour le moment.', 'No verified centre yet.')}</p>
            )}
            {rows.map(({ name, city, address, phone }) => (
              <ListRow
                key={`${name} ${address}`}
                leading={kind === 'IMAGING' ? <IcOutlineMonitorHeart /> : <IcOutlineScience />}
                tone="ocean"
                title={name}
                subtitle={[city, address, phone].filter(Boolean).map((line) => (
                  <span key={line} className={styles.line}>
                    {line}
                  </span>
                ))}
              />
            ))}
          </>
        )}
      </AsyncContent>
    </PageBody>
  );
}
