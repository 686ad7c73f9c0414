import type { MessageRequests, MessageTables } from '../../contract/connect/messages';
import type { Requests, Views } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { signedPath } from '../engine/storage/links';
import type { World } from '../engine/world';
import type { MessageAttachment } from './tables';

const linkSeconds = 300;

const scanStatus = ({ scannedAt, isMalware }: MessageAttachment, { clock }: World) => {
  if (clock.now() < scannedAt) return 'PENDING';
  return isMalware ? 'BLOCKED' : 'CLEAN';
};

export const attachmentViews: Views<MessageTables> = {
  message_attachments: (caller, tables, world) =>
    tables.messageAttachments
      .where(({ messageId }) => caller.takesPartIn(tables.messages.get(messageId)?.conversationId ?? ''))
      .map((attachment) => ({
        id: attachment.id,
        message_id: attachment.messageId,
        kind: attachment.kind,
        duration_ms: attachment.durationMs,
        scan_status: scanStatus(attachment, world),
      })),
};

export const attachmentRequests: Requests<MessageRequests> = {
  'GET /attachments/{id}/link': ({ parts }, caller, tables, world) => {
    const attachment = tables.messageAttachments.mustGet(parts.id);
    const message = tables.messages.mustGet(attachment.messageId);
    caller.must(caller.takesPartIn(message.conversationId) && !message.deletedAt);
    const status = scanStatus(attachment, world);
    if (status === 'PENDING') throw new Refusal('FILE_SCAN_PENDING');
    if (status === 'BLOCKED') throw new Refusal('FILE_BLOCKED_MALWARE');
    const path = signedPath('connect-attachments', attachment.path, linkSeconds, world);
    return { url: `/backend/storage/v1${path}` };
  },
};
