import { queryOptions } from '@tanstack/react-query';
import { create } from 'zustand';
import { Refusal } from '../../../../core/errors/refusal';
import { outbox } from '../../../../core/offline/outbox';
import { proveClock, type WrittenMoment, writtenNow } from '../../../../core/offline/written_moment';
import { serverNow } from '../../../../core/state/server_clock';
import { ConnectService } from '../connect_service';
import { rejectedOutboxCodes } from '../outbox_entry';
import { timeOfMaking } from '../time_of_writing';

/** A picture for a conversation that lies on this phone until the backend has it. */
interface WaitingPicture extends WrittenMoment {
  /** Of the message and of its file: whoever sends it again sends the same one. */
  client_id: string;
  conversation_id: string;
  type: string;
  /** When it was added, and the identifier of the text that says so; older entries have neither. */
  created_at?: string;
  time_id?: string;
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
    await tellTime(picture);
    return [];
  },
});

/** Pictures that were added within that time have one text together. */
const together = 15 * 60_000;

/** Says below the last of several pictures when they were added, should they have waited for long. */
async function tellTime({ client_id, conversation_id, created_at, time_id, ...written }: WaitingPicture) {
  if (!created_at || !time_id) return;
  await proveClock([written]);
  const time = timeOfMaking(['Ajouté', 'Added'], { createdAt: created_at, written });
  const isFollowed = (await pictures.read()).some(
    (other) =>
      other.conversation_id === conversation_id &&
      other.client_id !== client_id &&
      !other.rejected_code &&
      Math.abs(Date.parse(other.created_at ?? '') - Date.parse(created_at)) < together,
  );
  if (time && !isFollowed) await ConnectService.sendTextMessage(conversation_id, time, time_id);
}

async function readPicture(picture: WaitingPicture): Promise<Blob | null> {
  const bytes = await pictures.readFile(picture);
  return bytes && new Blob([bytes], { type: picture.type });
}

export const PictureOutbox = {
  ...pictures,

  /** Answers once the picture is safe on this phone; `flush` sends it. */
  keep(conversation_id: string, picture: Blob): Promise<void> {
    const [client_id, time_id] = [crypto.randomUUID(), crypto.randomUUID()];
    const created_at = serverNow().toISOString();
    const entry = { client_id, conversation_id, type: picture.type, created_at, time_id, ...writtenNow() };
    return pictures.add(entry, picture);
  },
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
