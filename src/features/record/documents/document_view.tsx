import { queryOptions, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundOpenInNew from '~icons/ic/round-open-in-new';
import { signFileLink } from '../../../core/backend/storage';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import styles from './document_view.module.css';

const linkSeconds = 600;
const renewEvery = (linkSeconds * 1000) / 2;

export const documentLinkProvider = (path: string) =>
  queryOptions({
    queryKey: ['medical-documents', path],
    queryFn: () => signFileLink('medical-documents', path, linkSeconds),
    staleTime: renewEvery,
    refetchInterval: renewEvery,
    refetchOnWindowFocus: true,
  });

export const isPdf = (path: string): boolean => path.toLowerCase().endsWith('.pdf');

/** The link is renewed while the dialog stands open, and never offered once it has ended. */
export function DocumentView({ title, path }: { title: string; path: string }) {
  const { data, dataUpdatedAt, error, ...read } = useQuery(documentLinkProvider(path));
  const link = Date.now() - dataUpdatedAt < linkSeconds * 1000 ? data : undefined;
  return (
    <DialogFrame title={title}>
      <AsyncContent of={{ ...read, data: link, error: link ? null : error }}>
        {(address) =>
          isPdf(path) ? <PdfLink link={address} /> : <LinkedPicture title={title} link={address} />
        }
      </AsyncContent>
    </DialogFrame>
  );
}

function PdfLink({ link }: { link: string }) {
  const pickLocalized = usePickLocalized();
  return (
    // Only a tap may lead out of the application, and the one before it has waited for the link.
    <a className={styles.open} href={link} target="_blank" rel="noreferrer">
      <IcRoundOpenInNew aria-hidden="true" />
      {pickLocalized('Ouvrir le PDF', 'Open the PDF')}
    </a>
  );
}

function LinkedPicture({ title, link }: { title: string; link: string }) {
  // With each new link it would come over the line again.
  const [source] = useState(link);
  return (
    <a href={link} target="_blank" rel="noreferrer">
      <img className={styles.picture} src={source} alt={title} />
    </a>
  );
}
