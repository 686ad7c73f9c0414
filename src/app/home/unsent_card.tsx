import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import IcRoundCloudOff from '~icons/ic/round-cloud-off';
import type { PageLocation } from '../../core/navigation/paths';
import { keptQueue } from '../../core/offline/kept_queue';
import type { OutboxName } from '../../core/platform/kept_names';
import { isOffline } from '../../core/platform/network';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import { PromptCard } from './prompt_card';
import { openTile } from './tool_grid';

/** What may wait on this phone, and where it was written. */
const places = {
  'tuvela.connect_outbox.v1': { one: 'message', more: 'messages', opens: '/connect' },
  'tuvela.picture_outbox.v1': { one: ['image', 'picture'], more: ['images', 'pictures'], opens: '/connect' },
  'tuvela.photo_outbox.v1': { one: 'photo', more: 'photos', opens: '/photos' },
  'tuvela.measurement_outbox.v1': {
    one: ['mesure', 'reading'],
    more: ['mesures', 'readings'],
    opens: '/measurements',
  },
  'tuvela.smart_session_outbox.v1': {
    one: ['enregistrement de capteur', 'sensor recording'],
    more: ['enregistrements de capteurs', 'sensor recordings'],
    opens: '/smart-health',
  },
} as const satisfies Record<OutboxName, { one: Wording; more: Wording; opens: PageLocation }>;

const outboxes = Object.entries(places).map(([name, words]) => ({
  queue: keptQueue<{ rejected_code?: string }>(name as OutboxName),
  ...words,
}));

async function readUnsent() {
  const read = outboxes.map(async ({ queue, ...words }) => {
    const entries = await queue.read();
    return { ...words, count: entries.length, isRefused: entries.some((entry) => entry.rejected_code) };
  });
  return (await Promise.all(read)).filter(({ count }) => count > 0);
}

/** What is just being sent has gone by then, and needs no word. */
const timeToSend = 3_000;

const unsentProvider = queryOptions({
  queryKey: ['unsent'],
  async queryFn() {
    const unsent = await readUnsent();
    if (unsent.length === 0 || isOffline()) return unsent;
    await new Promise((resolve) => setTimeout(resolve, timeToSend));
    return readUnsent();
  },
  staleTime: 0,
});

/** Says that something hasn't reached anybody yet, and leads there; nothing when all has. */
export function UnsentCard() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const { data: unsent = [] } = useQuery(unsentProvider);
  useEffect(() => {
    const readAgain = () => void holders.invalidateQueries(unsentProvider);
    const ends = outboxes.map(({ queue }) => queue.onChange(readAgain));
    return () => {
      for (const end of ends) end();
    };
  }, [holders]);
  const refused = unsent.find(({ isRefused }) => isRefused);
  const first = refused ?? unsent[0];
  if (!first) return null;
  const counts = unsent.map(({ count, one, more }) => `${count} ${text(count > 1 ? more : one)}`);
  return (
    <PromptCard
      icon={<IcRoundCloudOff />}
      tone={refused ? 'red' : 'orange'}
      title={`${pickLocalized('Pas encore envoyé :', 'Not sent yet:')} ${counts.join(', ')}`}
      subtitle={
        refused
          ? pickLocalized('Un envoi a été refusé : voyez pourquoi.', 'Something was refused: see why.')
          : pickLocalized('Sera envoyé dès que le réseau revient.', 'Will be sent once there is a network.')
      }
      onPress={() => openTile(first.opens)}
    />
  );
}
