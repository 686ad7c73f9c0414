import { startOngoingCallNotification, stopOngoingCallNotification } from '../../core/push/ongoing_call';
import { currentLanguage } from '../../core/text/language';
import { wordingIn } from '../../core/text/wording';
import { callKind } from './call_texts';

/** The notification by which a person finds back to her call from other applications. */
export class OngoingNotice {
  private state: 'off' | 'coming' | 'shown' = 'off';
  private isRemoved = false;

  constructor(private readonly video: boolean) {}

  /** To be asked again as long as the call goes on: a phone may only let it through later. */
  async showOngoingCallNotification(peerName: string | null): Promise<void> {
    if (this.state !== 'off' || this.isRemoved) return;
    this.state = 'coming';
    const isShown = await startOngoingCallNotification(
      peerName ?? wordingIn(currentLanguage(), callKind(this.video)),
      wordingIn(currentLanguage(), [
        'Appel en cours — touchez pour revenir',
        'Call in progress — tap to return',
      ]),
    );
    this.state = isShown ? 'shown' : 'off';
    if (isShown && this.isRemoved) this.remove();
  }

  /** For good. */
  remove(): void {
    this.isRemoved = true;
    if (this.state === 'shown') void stopOngoingCallNotification();
  }
}
