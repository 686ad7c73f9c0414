import { useQuery } from '@tanstack/react-query';
import { useId } from 'react';
import IcRoundGavel from '~icons/ic/round-gavel';
import type { LegalDocumentRow } from '../../../contract/help';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';
import { BulletList } from '../../core/ui/lists/bullet_list';
import { Card } from '../../core/ui/lists/card';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { legalBlocks } from './legal_blocks';
import { legalDocumentsProvider } from './legal_documents';
import styles from './legal_documents_page.module.css';

export function LegalDocumentsPage() {
  const pickLocalized = usePickLocalized();
  const documents = useQuery(legalDocumentsProvider);
  return (
    <SimplePage title={pickLocalized('Conditions et confidentialité', 'Terms and privacy')}>
      <AsyncContent
        of={documents}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun document pour le moment.', 'No documents yet.')}
      >
        {(rows) => rows.map((row) => <LegalDocument key={row.code} document={row} />)}
      </AsyncContent>
    </SimplePage>
  );
}

function LegalDocument({ document }: { document: LegalDocumentRow }) {
  const pickLocalized = usePickLocalized();
  const titleId = useId();
  return (
    <Card>
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: there is nothing else from which the keyboard could scroll */}
      <article className={styles.document} tabIndex={0} aria-labelledby={titleId}>
        <h2 id={titleId} className={styles.title}>
          {pickLocalized(document.title_fr, document.title_en)}
        </h2>
        <p className={styles.version}>Version {document.version}</p>
        {document.status === 'DRAFT_PENDING_LEGAL_REVIEW' && (
          <InfoNote icon={<IcRoundGavel />} tone="orange">
            {pickLocalized(
              "Projet en attente de validation juridique. La version définitive vous sera présentée avant l'ouverture au public.",
              'Draft pending legal review. The final version will be shown to you before public launch.',
            )}
          </InfoNote>
        )}
        <LegalText body={pickLocalized(document.body_fr, document.body_en)} />
      </article>
    </Card>
  );
}

const LegalText = ({ body }: { body: string }) =>
  legalBlocks(body).map((block, index) => {
    if (block.kind === 'list') return <BulletList key={index} lines={block.lines} empty="" />;
    const Line = ({ chapter: 'h3', article: 'h4', paragraph: 'p' } as const)[block.kind];
    return (
      <Line key={index} className={styles[block.kind]}>
        {block.text}
      </Line>
    );
  });
