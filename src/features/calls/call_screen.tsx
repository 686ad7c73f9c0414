import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import IcRoundCall from '~icons/ic/round-call';
import IcRoundCallEnd from '~icons/ic/round-call-end';
import IcRoundVideocam from '~icons/ic/round-videocam';
import { useBackGuard, usePage, useWhileOpen } from '../../core/navigation/page_context';
import { useLateHeading } from '../../core/navigation/page_focus';
import { keepOpen, push, withdraw } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { silentToneProvider } from '../../core/platform/tone_player';
import { onReturnToCall } from '../../core/push/ongoing_call';
import { usePickLocalized } from '../../core/text/language';
import { nameInitials } from '../../core/text/names';
import { useWording } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { AppTopBar } from '../../core/ui/pages/app_top_bar';
import { PageBody } from '../../core/ui/pages/page_body';
import { Spinner } from '../../core/ui/pages/spinner';
import visuallyHidden from '../../core/ui/visually_hidden.module.css';
import { askToHangUp } from './ask_to_hang_up';
import styles from './call_screen.module.css';
import { callKind, reachText, signInToConfirm } from './call_texts';
import { allConversationCalls } from './conversation_calls';
import { type Call, callOriginOf, uncoverCall } from './open_call';
import { CallRoomPanel } from './room/call_room_panel';
import { RoundCallButton } from './round_call_button';
import { type CallState, RunningCall } from './running_call';

interface CallScreenProps extends Call {
  /** What `openCall` has passed on; nothing when a link has led here. */
  opened: unknown;
}

export function CallScreen({ id, video, opened }: CallScreenProps) {
  const pickLocalized = usePickLocalized();
  const wording = useWording();
  const page = usePage();
  const holders = useQueryClient();
  const { waits } = silentToneProvider();
  const [call] = useState(
    () => new RunningCall({ id, video }, callOriginOf(opened), () => withdraw(page, '/')),
  );
  const state = useStore(call.state);
  const { room, peerName, peerPhotoPath, outcome, isOver } = state;

  useWhileOpen(() => {
    const stopListening = onReturnToCall(() => uncoverCall(id));
    const stop = call.start();
    return () => {
      stopListening();
      stop();
      // The conversation and the inbox tell what has become of it.
      void call.farewell.then(() => {
        void holders.invalidateQueries(allConversationCalls);
        void holders.invalidateQueries({ queryKey: ['my_inbox'] });
      });
    };
  });
  useWhileOpen(() =>
    keepOpen(page, (leave) => (call.state.getState().isOver ? leave() : void askToHangUp(leave))),
  );
  useBackGuard(() => {
    if (isOver) return false;
    showMessageSnack(
      pickLocalized(
        "Pour quitter l'appel, raccrochez avec le bouton rouge.",
        'To leave the call, hang up with the red button.',
      ),
    );
    return true;
  });

  const reach = reachText({ ...state, name: state.calleeName ?? peerName ?? '' });
  const avatar = (radius: number) => (
    <PersonAvatar photoPath={peerPhotoPath} initials={nameInitials(peerName ?? '')} radius={radius} />
  );
  if (room) {
    const line = outcome ?? (call.isIncoming ? null : reach);
    return (
      <>
        <RoomHeading>{wording(callKind(video))}</RoomHeading>
        <CallRoomPanel
          serverUrl={room.url}
          accessToken={room.token}
          audioOnly={!video}
          onHangUp={() => call.hangUpCall()}
          onGivenUp={(isElsewhere) => call.giveUpCall(isElsewhere)}
          renewPlace={() => call.renewPlace()}
          standalone
          title={peerName ?? wording(callKind(video))}
          avatar={avatar(60)}
          statusLine={line ? wording(line) : undefined}
        />
      </>
    );
  }
  const told = outcome ?? (call.isIncoming ? (['Appel entrant', 'Incoming call'] as const) : reach);
  return (
    <>
      <AppTopBar title={wording(callKind(video))} automaticNavigation={isOver} />
      <PageBody>
        <div className={styles.call}>
          {avatar(52)}
          {peerName && <p className={styles.name}>{peerName}</p>}
          <p className={styles.kind}>
            {video ? <IcRoundVideocam /> : <IcRoundCall />}
            {wording(callKind(video))}
          </p>
          <div role="status" className={styles.state}>
            {!isOver && <p>{wording(told)}</p>}
            {state.failure && <p className={styles.failure}>{wording(state.failure)}</p>}
            {waits && (
              <p>
                {pickLocalized(
                  "Touchez l'écran pour entendre la sonnerie.",
                  'Touch the screen to hear the ringing.',
                )}
              </p>
            )}
          </div>
          {!isOver && state.failure === signInToConfirm && (
            <TonalButton
              label={pickLocalized('Confirmer ma connexion', 'Confirm my sign-in')}
              onPress={async () => {
                await push('/mfa');
                call.state.setState({ failure: null });
              }}
            />
          )}
          <Answers call={call} video={video} {...state} />
        </div>
      </PageBody>
    </>
  );
}

/** Says on which page one is, where the room itself only shows with whom. */
function RoomHeading({ children }: { children: string }) {
  const heading = useLateHeading();
  return (
    <h1 ref={heading} className={visuallyHidden.hidden} tabIndex={-1}>
      {children}
    </h1>
  );
}

function Answers({ call, video, isBusy, isOver }: CallState & { call: RunningCall; video: boolean }) {
  const pickLocalized = usePickLocalized();
  if (isOver) {
    return <PrimaryButton label={pickLocalized('Fermer', 'Close')} onPress={() => call.hangUpCall()} />;
  }
  // On a bad line the way into the call takes long, and nobody has to wait for it.
  if (isBusy || !call.isIncoming) {
    return (
      <>
        {isBusy && <Spinner label={pickLocalized('Connexion…', 'Connecting…')} />}
        <PrimaryButton
          danger
          icon={<IcRoundCallEnd />}
          label={pickLocalized('Raccrocher', 'Hang up')}
          onPress={() => call.hangUpCall()}
        />
      </>
    );
  }
  return (
    <div className={styles.answers}>
      <RoundCallButton
        answer="decline"
        icon={<IcRoundCallEnd />}
        label={pickLocalized('Refuser', 'Decline')}
        onPress={() => call.respondToCall(false)}
      />
      <RoundCallButton
        answer="accept"
        icon={video ? <IcRoundVideocam /> : <IcRoundCall />}
        label={pickLocalized('Répondre', 'Answer')}
        onPress={() => void call.respondToCall(true)}
      />
    </div>
  );
}
