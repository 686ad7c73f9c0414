import { queryOptions } from '@tanstack/react-query';
import { create } from 'zustand';
import { Refusal } from '../../../../core/errors/refusal';
import { outbox } from '../../../../core/offline/outbox';
import { ConnectService } from '../connect_service';
import { rejectedOutboxCodes } from '../outbox_entry';

/** A picture for a conversation that lies on this phone until the backend has it. */
interface WaitingPicture {
  /** Of the message and of its file: whoever sends it again sends the same one. */
  client_id: string;
  conversation_id: string;
  type: string;
}

const fileOf = ({ client_id }: WaitingPicture): string => `picture-${client_id}`;

/** The picture that is on its way, and how much of it has gone. */
export const pictureSendingProvider = create<{ id: string | null; share: number | null }>(() => ({
  id: null,
  share: null,
}));

/** They don't stand in the row of the texts, which are far quicker. */
const pictures = outbox<WaitingPicture>('tuvela.picture_outbox.v1', {
  idOf: ({ client_id }) => client_id,
  fileOf,
  isFinal: (code) => rejectedOutboxCodes.has(code),
  async send([picture]) {
    const { client_id: id, conversation_id } = picture;
    const file = await readPicture(picture);
    if (!file) throw new Refusal('ATTACHMENT_FILE_NOT_FOUND');
    const show = (share: number | null) => pictureSendingProvider.setState({ id, share });
    show(null);
    try {
      await ConnectService.sendImageMessage(conversation_id, id, file, show);
    } finally {
      pictureSendingProvider.setState({ id: null, share: null });
    }
    return [];
  },
});

async function readPicture(picture: WaitingPicture): Promise<Blob | null> {
  const bytes = await pictures.readFile(picture);
  return bytes && new Blob([bytes], { type: picture.type });
}

export const PictureOutbox = {
  ...pictures,

  /** Answers once the picture is safe on this phone; `flush` sends it. */
  keep: (conversation_id: string, picture: Blob): Promise<void> =>
    pictures.add({ client_id: crypto.randomUUID(), conversation_id, type: picture.type }, picture),
};

/** The pictures of a conversation that are still only on this phone, the oldest first. */
export const waitingPicturesProvider = (conversationId: string) =>
  queryOptions({
    queryKey: ['picture_outbox', conversationId],
    queryFn: async () => {
      const waiting = (await pictures.read()).filter(
        ({ conversation_id }) => conversation_id === conversationId,
      );
      return Promise.all(waiting.map(async (picture) => ({ ...picture, file: await readPicture(picture) })));
    },
    staleTime: 0,
  });
