import { QueryClient, QueryClientProvider, queryOptions, useQuery } from '@tanstack/react-query';
import { createRoot } from 'react-dom/client';
import { signedInUserId } from '../../../src/core/backend/stored_session';
import { readEncryptedFile, writeEncryptedFile } from '../../../src/core/offline/encrypted_file_store';
import { keptByPerson } from '../../../src/core/offline/kept_by_person';
import { keptCopy, onlyOne } from '../../../src/core/offline/kept_copy';
import { keptQueue } from '../../../src/core/offline/kept_queue';
import { leaveNothing } from '../../../src/core/offline/leave_nothing';
import { outbox } from '../../../src/core/offline/outbox';
import { readSecure, writeSecure } from '../../../src/core/platform/secure_storage';
import { AsyncContent } from '../../../src/core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../src/core/ui/pages/offline_copy_banner';
import '../../../src/core/ui/theme.css';

interface Message {
  client_id: string;
  user_id: string;
  body: string;
  voice_file?: string;
}

/** An outbox as messages have it. */
const messages = outbox<Message>('tuvela.connect_outbox.v1', {
  idOf: ({ client_id }) => client_id,
  groupOf: () => 'one conversation',
  async send([{ client_id }]) {
    await fetch('/send', { method: 'POST', body: client_id });
    return [];
  },
  fileOf: ({ voice_file }) => voice_file,
});

const answers = keptByPerson('tuvela.unsaved_answers.v1', ({ owner }) => String(owner));

const readings = keptQueue<{ client_id: string }>('tuvela.measurement_outbox.v1');

/** With a voice note when there is one. */
const write = (body: string, voice_file?: string) =>
  messages.add(
    { client_id: body, user_id: signedInUserId(), body, ...(voice_file && { voice_file }) },
    voice_file ? new Blob(['sound']) : undefined,
  );

async function readNames(): Promise<string[]> {
  const answer = await fetch('/names');
  const names = await answer.json();
  if (!answer.ok) throw names;
  return names;
}

const namesProvider = queryOptions({
  queryKey: ['names'],
  queryFn: keptCopy('timeline', readNames, onlyOne),
  retry: false,
});

function Names() {
  const names = useQuery(namesProvider);
  return (
    <AsyncContent of={names}>
      {({ data, savedAt }) => (
        <>
          <OfflineCopyBanner savedAt={savedAt} onRetry={names.refetch} busy={names.isFetching} />
          <ul>
            {data.map((name) => (
              <li key={name}>{name}</li>
            ))}
          </ul>
        </>
      )}
    </AsyncContent>
  );
}

const holders = new QueryClient();

const trial = {
  readAgain: () => holders.refetchQueries(),
  messages,
  readings,
  answers,
  write,
  leaveNothing,
  readSecure,
  writeSecure,
  readEncryptedFile,
  writeEncryptedFile,
  signIn(id: string) {
    const session = { access_token: id, refresh_token: id, expires_at: 9e9, user: { id } };
    localStorage.setItem('tuvela.session', JSON.stringify(session));
  },
};
Object.assign(window, { trial });
export type Trial = typeof trial;

createRoot(document.getElementById('root') ?? document.body).render(
  <QueryClientProvider client={holders}>
    <Names />
  </QueryClientProvider>,
);
