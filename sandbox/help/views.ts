import type { HelpTables } from '../../contract/help';
import type { Views } from '../engine/implementation';
import { legalDocuments } from './legal/legal_documents';

export const helpViews: Views<HelpTables> = {
  /** For everybody: they are read before anybody signs up. */
  legal_documents: () => legalDocuments,
};
