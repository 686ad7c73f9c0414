import { queryOptions, useQuery } from '@tanstack/react-query';
import IcRoundOpenInNew from '~icons/ic/round-open-in-new';
import { readLinkedFile, signFileLink } from '../../../core/backend/storage';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { usePictureAddress } from '../../../core/ui/fields/picture_address';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import styles from './document_view.module.css';

const linkSeconds = 600;

/** A document, held in memory and nowhere else: from a link of its own the browser would open it after a sign-out. */
export const documentProvider = (path: string) =>
  queryOptions({
    queryKey: ['medical-documents', path],
    queryFn: async ({ signal }) =>
      readLinkedFile(await signFileLink('medical-documents', path, linkSeconds), signal),
    staleTime: Number.POSITIVE_INFINITY,
  });

export const isPdf = (path: string): boolean => path.toLowerCase().endsWith('.pdf');

export function DocumentView({ title, path }: { title: string; path: string }) {
  return (
    <DialogFrame title={title}>
      <AsyncContent of={useQuery(documentProvider(path))}>
        {(file) => <OpenedDocument file={file} title={title} isPdf={isPdf(path)} />}
      </AsyncContent>
    </DialogFrame>
  );
}

interface OpenedDocumentProps {
  file: Blob;
  title: string;
  isPdf: boolean;
}

function OpenedDocument({ file, title, isPdf }: OpenedDocumentProps) {
  const pickLocalized = usePickLocalized();
  const address = usePictureAddress(file);
  if (!address) return null;
  return (
    // Only a tap may lead out of the application, and the one before it has waited for the file.
    <a className={isPdf ? styles.open : undefined} href={address} target="_blank" rel="noreferrer">
      {isPdf ? (
        <>
          <IcRoundOpenInNew aria-hidden="true" />
          {pickLocalized('Ouvrir le PDF', 'Open the PDF')}
        </>
      ) : (
        <img className={styles.picture} src={address} alt={title} />
      )}
    </a>
  );
}
