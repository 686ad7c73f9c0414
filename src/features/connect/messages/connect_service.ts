import type { MessageRow, SentAttachment } from '../../../../contract/connect/messages';
import { callAppRpc, mustBeText, readBackendClient, repeatable } from '../../../core/backend/backend';
import { fieldsOf, type JsonMap, toJsonMapList } from '../../../core/backend/json_map';
import { getServiceApi } from '../../../core/backend/service_api';
import { loadStorage } from '../../../core/backend/stored_files';
import { mustStillBe, signedInUserId } from '../../../core/backend/stored_session';

export interface ConversationMessage {
  id: string;
  senderUserId: string;
  body: string;
  /** In milliseconds. */
  createdAt: number;
  /** As the backend wrote it; older messages are asked for by this text. */
  createdAtText: string;
  /** "TEXT", "VOICE", "FILE" or another one. */
  messageType: string;
  edited: boolean;
  withdrawn: boolean;
}

export interface VoiceAttachment {
  id: string;
  durationMs: number;
}

/** How far one of the reader's own messages has got. */
export type DeliveryState = 'local' | 'sent' | 'delivered' | 'read' | 'failed';

/** How many messages come at a time. */
export const pageLength = 30;

function toConversationMessage(row: JsonMap): ConversationMessage {
  const fields = fieldsOf<MessageRow>(row);
  const createdAtText = fields.requiredText('created_at');
  const createdAt = Date.parse(createdAtText);
  if (Number.isNaN(createdAt)) throw new TypeError('"created_at" is not an instant');
  return {
    id: fields.requiredText('id'),
    senderUserId: fields.requiredText('sender_user_id'),
    body: fields.requiredText('body'),
    createdAt,
    createdAtText,
    messageType: fields.text('message_type') ?? 'TEXT',
    edited: (row.edited_at ?? null) != null,
    withdrawn: (row.deleted_at ?? null) != null,
  };
}

const states: Readonly<Record<string, DeliveryState>> = { READ: 'read', DELIVERED: 'delivered' };

const sendMessage = async (
  conversationId: string,
  body: string | null,
  clientMessageId: string,
  attachments?: SentAttachment[],
): Promise<string> =>
  mustBeText(
    await repeatable(() =>
      callAppRpc('send_message', {
        p_conv: conversationId,
        p_body: body,
        p_client_message_id: clientMessageId,
        ...(attachments && { p_attachments: attachments }),
      }),
    ),
  );

/** Everything that conversations ask of the backend. Failures reach whoever asks as they are. */
export const ConnectService = {
  /** The newest messages, or those before one that is known; the newest first. */
  async readConversation(
    conversationId: string,
    before: ConversationMessage | null = null,
  ): Promise<ConversationMessage[]> {
    const rows = await callAppRpc('read_conversation', {
      p_conv: conversationId,
      p_before: before?.createdAtText ?? null,
      p_before_id: before?.id ?? null,
      p_limit: pageLength,
    });
    if (rows == null) throw new TypeError('The answer is not a list');
    return toJsonMapList(rows).map(toConversationMessage);
  },

  async fetchMessageStates(
    conversationId: string,
    messageIds: string[],
  ): Promise<Record<string, DeliveryState>> {
    if (messageIds.length === 0) return {};
    const rows = await callAppRpc('message_states', { p_conv: conversationId, p_messages: messageIds });
    return Object.fromEntries(rows.map(({ message_id, state }) => [message_id, states[state] ?? 'sent']));
  },

  ackDelivered: (conversationId: string) =>
    repeatable(() => callAppRpc('ack_delivered', { p_conv: conversationId })),

  /** Answers the id of the message, as do the other two that send. */
  sendTextMessage: (conversationId: string, body: string, clientMessageId: string): Promise<string> =>
    sendMessage(conversationId, body, clientMessageId),

  async sendVoiceMessage(
    conversationId: string,
    bytes: Uint8Array<ArrayBuffer>,
    durationMs: number,
    clientMessageId: string,
  ): Promise<string> {
    const sender = signedInUserId();
    const path = `${conversationId}/${clientMessageId}.m4a`;
    const contentType = 'audio/mp4';
    const file = new Blob([bytes], { type: contentType });
    const { uploadFile } = await loadStorage();
    await uploadFile({ bucket: 'connect-attachments', path, file, contentType });
    mustStillBe(sender);
    const attachment: SentAttachment = { path, kind: 'VOICE', duration_ms: Math.trunc(durationMs) };
    return sendMessage(conversationId, null, clientMessageId, [attachment]);
  },

  /** Whoever sends it again gives the same id, so that nothing travels or arrives twice. */
  async sendImageMessage(
    conversationId: string,
    clientId: string,
    file: Blob,
    onProgress?: (share: number) => void,
  ): Promise<string> {
    const sender = signedInUserId();
    const contentType = file.type;
    const path = `${conversationId}/${clientId}.${contentType === 'image/png' ? 'png' : 'jpg'}`;
    const { uploadFile } = await loadStorage();
    await uploadFile({ bucket: 'connect-attachments', path, file, contentType, onProgress });
    mustStillBe(sender);
    return sendMessage(conversationId, null, clientId, [{ path, kind: 'IMAGE' }]);
  },

  editMessage: (messageId: string, body: string) =>
    callAppRpc('edit_message', { p_message: messageId, p_body: body }),

  withdrawMessage: (messageId: string) => callAppRpc('delete_message', { p_message: messageId }),

  reactToMessage: (messageId: string, reaction: string) =>
    callAppRpc('react_to_message', { p_message: messageId, p_reaction: reaction }),

  /** The file of a message that has no sound; null for one without a picture. */
  async fetchPicture(messageId: string): Promise<Blob | null> {
    const { rest } = await readBackendClient();
    const { data } = await rest
      .from('message_attachments')
      .select('id')
      .eq('kind', 'IMAGE')
      .eq('message_id', messageId)
      .limit(1)
      .maybeSingle()
      .throwOnError();
    if (!data) return null;
    const { url } = await getServiceApi(`/attachments/${data.id}/link`);
    return (await loadStorage()).readLinkedFile(url);
  },

  /** By the ids of their messages. */
  async fetchVoiceAttachments(messageIds: string[]): Promise<Record<string, VoiceAttachment>> {
    if (messageIds.length === 0) return {};
    const { rest } = await readBackendClient();
    const { data } = await rest
      .from('message_attachments')
      .select('id, message_id, duration_ms, scan_status')
      .eq('kind', 'VOICE')
      .in('message_id', messageIds)
      .throwOnError();
    return Object.fromEntries(
      data.map(({ id, message_id, duration_ms }) => [message_id, { id, durationMs: duration_ms ?? 0 }]),
    );
  },

  async startCareConversation(patientId: string, professionalUserId: string, subject: string) {
    const answer = await callAppRpc('start_care_conversation', {
      p_patient: patientId,
      p_professional: professionalUserId,
      p_kind: 'CLINICAL',
      p_subject: subject,
    });
    return mustBeText(answer);
  },

  startSupportConversation: async (subject: string): Promise<string> =>
    mustBeText(await callAppRpc('start_support_conversation', { p_subject: subject })),
};

/** The conversation that belongs to an appointment. */
export const openAppointmentConversation = async (appointmentId: string): Promise<string> =>
  mustBeText(await callAppRpc('open_appointment_conversation', { p_appointment: appointmentId }));
