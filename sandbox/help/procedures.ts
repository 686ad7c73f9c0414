import type { HelpProcedures } from '../../contract/help';
import { openConversation } from '../connect/conversations';
import type { Implementation } from '../engine/implementation';
import { supportUserId } from './seeds';

export const helpProcedures: Implementation<HelpProcedures> = {
  start_support_conversation: ({ p_subject: subject }, caller, _tables, world) =>
    openConversation(world, { context: 'SUPPORT', subject }, [caller.mustBeSignedIn(), supportUserId]),
};
