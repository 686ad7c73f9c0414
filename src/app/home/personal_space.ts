import { create } from 'zustand';
import { sessionProvider } from '../../core/account/session';

/** Whether a professional or an organisation looks at its home as a patient. It begins anew with everybody. */
export const personalSpaceModeProvider = create<{ isPersonal: boolean }>(() => ({ isPersonal: false }));

export const enterPersonalSpace = () => personalSpaceModeProvider.setState({ isPersonal: true });
export const leavePersonalSpace = () => personalSpaceModeProvider.setState({ isPersonal: false });

sessionProvider.subscribe((now, before) => {
  if (now.userId !== before.userId) leavePersonalSpace();
});
