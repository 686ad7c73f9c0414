import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect } from 'react';
import { PictureOutbox } from '../messages/attachments/picture_outbox';
import { ConnectOutbox } from '../messages/connect_outbox';

/** What has become of something that is still on this phone. */
export type Unsent = 'waiting' | 'refused';

const unsentProvider = queryOptions({
  queryKey: ['unsent_by_conversation'],
  async queryFn(): Promise<Record<string, Unsent>> {
    const unsent: Record<string, Unsent> = {};
    const entries = [...(await ConnectOutbox.read()), ...(await PictureOutbox.read())];
    for (const { conversation_id: id, rejected_code } of entries)
      if (unsent[id] !== 'refused') unsent[id] = rejected_code ? 'refused' : 'waiting';
    return unsent;
  },
  staleTime: 0,
});

/** By conversation; where something was refused, that counts. */
export function useUnsent(): Readonly<Record<string, Unsent>> | undefined {
  const holders = useQueryClient();
  useEffect(() => {
    const readAgain = () => void holders.invalidateQueries(unsentProvider);
    const ends = [ConnectOutbox.onChange(readAgain), PictureOutbox.onChange(readAgain)];
    return () => {
      for (const end of ends) end();
    };
  }, [holders]);
  return useQuery(unsentProvider).data;
}
