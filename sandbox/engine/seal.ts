import { createHash } from 'node:crypto';

/** What stands beside a sealed transcript or a signed report, so that any later change shows. */
export const fingerprint = (content: unknown): string =>
  createHash('sha256').update(JSON.stringify(content)).digest('hex');
