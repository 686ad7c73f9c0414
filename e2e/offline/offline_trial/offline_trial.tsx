import { QueryClient, QueryClientProvider, queryOptions, useQuery } from '@tanstack/react-query';
import { createRoot } from 'react-dom/client';
import { signedInUserId } from '../../../src/core/backend/stored_session';
import {
  deleteEncryptedFile,
  readEncryptedFile,
  writeEncryptedFile,
} from '../../../src/core/offline/encrypted_file_store';
import { keptCopy } from '../../../src/core/offline/kept_copy';
import { keptQueue } from '../../../src/core/offline/kept_queue';
import { leaveNothing } from '../../../src/core/offline/leave_nothing';
import { oneAtATime } from '../../../src/core/platform/one_at_a_time';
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
const messages = keptQueue<Message>('tuvela.connect_outbox.v1', {
  owner: 'user_id',
  others: (gone) => Promise.all(gone.map(({ voice_file }) => voice_file && deleteEncryptedFile(voice_file))),
});

const readings = keptQueue<{ client_id: string }>('tuvela.measurement_outbox.v1', { others: 'wait' });

const flush = oneAtATime('trial', async (replaced) => {
  for (let sent = 0; ; sent += 1) {
    const [first] = await messages.read();
    if (!first || replaced.aborted) return sent;
    await fetch('/send', { method: 'POST', body: first.client_id });
    await messages.change((mine) => mine.filter(({ client_id }) => client_id !== first.client_id));
  }
});

const write = (body: string) => {
  const message = { client_id: body, user_id: signedInUserId(), body };
  return messages.change((mine) => [...mine, message]);
};

async function readNames(): Promise<string[]> {
  const answer = await fetch('/names');
  const names = await answer.json();
  if (!answer.ok) throw names;
  return names;
}

const namesProvider = queryOptions({
  queryKey: ['names'],
  queryFn: keptCopy('timeline', readNames),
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
  write,
  flush,
  leaveNothing,
  readSecure,
  writeSecure,
  readEncryptedFile,
  writeEncryptedFile,
  signIn: (id: string) => localStorage.setItem('tuvela.session', JSON.stringify({ user: { id } })),
};
Object.assign(window, { trial });
export type Trial = typeof trial;

createRoot(document.getElementById('root') ?? document.body).render(
  <QueryClientProvider client={holders}>
    <Names />
  </QueryClientProvider>,
);
