import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import IcRoundOpenInNew from '~icons/ic/round-open-in-new';
import type { Bucket } from '../../../../contract/bucket';
import { loadStorage } from '../../backend/stored_files';
import { usePage } from '../../navigation/page_context';
import { isPageOnTop, pushView } from '../../navigation/page_stack';
import { showErrorSnack } from '../../navigation/snack';
import { typeByName } from '../../platform/document_file';
import { usePickLocalized } from '../../text/language';
import { DialogFrame } from '../dialogs/dialog_frame';
import { usePictureAddress } from '../fields/picture_address';
import { AsyncContent } from './async_content';
import styles from './document_view.module.css';

/** Where a document lies, and for how many seconds a link to it holds. */
export interface StoredDocument {
  bucket: Bucket;
  path: string;
  seconds: number;
}

/** A document, held in memory and nowhere else: from a link of its own the browser would open it after a sign-out. */
const documentProvider = ({ bucket, path, seconds }: StoredDocument) =>
  queryOptions({
    queryKey: [bucket, path],
    async queryFn({ signal }) {
      const { readLinkedFile, signFileLink } = await loadStorage();
      const file = await readLinkedFile(await signFileLink(bucket, path, seconds), signal);
      // What the server calls a page would open as one of the application's, and reach the session.
      return file.slice(0, file.size, typeByName(path));
    },
    staleTime: Number.POSITIVE_INFINITY,
  });

export const isPdf = (path: string): boolean => path.toLowerCase().endsWith('.pdf');

/** Opens a document above the page once it has been read; above another page it would pass for what that is about. */
export function useOpenDocument(): (title: string, stored: StoredDocument) => Promise<void> {
  const page = usePage();
  const holders = useQueryClient();
  const isOpening = useRef(false);
  return async (title, stored) => {
    if (isOpening.current) return;
    isOpening.current = true;
    try {
      await holders.fetchQuery(documentProvider(stored));
      if (isPageOnTop(page)) void pushView(<DocumentView title={title} stored={stored} />, 'dialog');
    } catch (failure) {
      if (isPageOnTop(page)) showErrorSnack(failure);
    } finally {
      isOpening.current = false;
    }
  };
}

function DocumentView({ title, stored }: { title: string; stored: StoredDocument }) {
  return (
    <DialogFrame title={title}>
      <AsyncContent of={useQuery(documentProvider(stored))}>
        {(file) => <OpenedDocument file={file} title={title} isPdf={isPdf(stored.path)} />}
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
