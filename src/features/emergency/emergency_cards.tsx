import { useQuery, useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { toAppError } from '../../core/errors/app_error';
import { usePage } from '../../core/navigation/page_context';
import { isPageOpen } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { Card } from '../../core/ui/lists/card';
import { HeldHeight } from '../../core/ui/lists/held_height';
import styles from './emergency_cards.module.css';
import { emergencyStatusProvider } from './emergency_service';
import { emergencyCategories, emergencyStatuses } from './emergency_words';
import { forgetTaken, useNameOf } from './taken_emergencies';
import { useResponderAction } from './use_responder_action';
import { WorkspaceActions } from './workspace_actions';

interface WhatAndWhenProps {
  item: WorklistItem;
  /** How far the help has got. */
  state?: string;
}

/** What has happened, in words, and since when somebody waits. */
function WhatAndWhen({ item: { detail, createdAt }, state }: WhatAndWhenProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <p className={styles.what}>
      {emergencyCategories.icon(detail.category)}
      <span>
        <strong>{emergencyCategories.label(pickLocalized, detail.category)}</strong> ·{' '}
        {state && `${state} · `}
        {format.moment(createdAt)}
      </span>
    </p>
  );
}

interface EmergencyCardProps extends WhatAndWhenProps {
  title: string;
  alarming?: boolean;
  /** It is read aloud as soon as it is there. */
  isNews?: boolean;
  /** What can be done about it. */
  children: ReactNode;
}

/** What all of them show, and what can be done below it. */
export const EmergencyCard = ({ item, state, title, alarming, isNews, children }: EmergencyCardProps) => (
  <Card alarming={alarming}>
    <p className={styles.title} role={isNews ? 'status' : undefined}>
      {title}
    </p>
    <WhatAndWhen item={item} state={state} />
    <WhatAbout value={title}>{children}</WhatAbout>
  </Card>
);

interface OfferedEmergencyProps {
  item: WorklistItem;
  /** Those that she has taken already. */
  taken: readonly WorklistItem[];
  /** She has said that she can't go; the card keeps its place, so that no other one lies under her finger. */
  isDeclined: boolean;
  onDecline: () => void;
}

/** An emergency that nobody has taken yet. Who it is about isn't told. */
export function OfferedEmergency({ item, taken, isDeclined, onDecline }: OfferedEmergencyProps) {
  const pickLocalized = usePickLocalized();
  const nameOf = useNameOf();
  const page = usePage();
  const { starts, unsent } = useResponderAction();
  const { itemId } = item;
  const { category, distance_km } = item.detail;
  const distance = distance_km ?? '—';

  const mayTakeAnother = () =>
    confirmAction({
      title: pickLocalized('Prendre une autre urgence ?', 'Take another emergency?'),
      text: pickLocalized(
        `Vous êtes déjà attendu par : ${taken.map((each) => nameOf(each)).join(', ')}.`,
        `Already waiting for you: ${taken.map((each) => nameOf(each)).join(', ')}.`,
      ),
      confirmLabel: pickLocalized('Je prends aussi celle-ci', 'I take this one too'),
    });
  const decline = async () => {
    await WorkspaceActions.declineEmergency(itemId);
    onDecline();
  };
  const accept = async () => {
    if (taken.length > 0 && !(await mayTakeAnother())) return;
    const isFirst = await WorkspaceActions.acceptEmergency(itemId);
    if (!isPageOpen(page)) return;
    showMessageSnack(
      isFirst
        ? pickLocalized('Vous êtes le premier répondant.', 'You are the first responder.')
        : pickLocalized(
            'Déjà prise en charge par un autre répondant. Merci.',
            'Already taken by another responder. Thank you.',
          ),
    );
  };
  return (
    <EmergencyCard
      item={item}
      title={pickLocalized(
        `Urgence ${category} à ${distance} km`,
        `${category} emergency ${distance} km away`,
      )}
      alarming={!isDeclined}
    >
      {unsent && <ErrorBanner message={unsent} />}
      <HeldHeight isHeld={isDeclined}>
        {isDeclined ? (
          <p role="status">
            {pickLocalized(
              'Vous avez dit que vous ne pouviez pas y aller.',
              "You said that you couldn't go.",
            )}
          </p>
        ) : (
          <div className={styles.answers}>
            <PrimaryButton
              label={pickLocalized('Je prends en charge', 'I take it')}
              {...starts('accept', accept)}
            />
            <OutlinedButton
              label={pickLocalized('Je ne peux pas', 'I cannot')}
              {...starts('decline', decline)}
            />
          </div>
        )}
      </HeldHeight>
    </EmergencyCard>
  );
}

/** Whoever is on her way to somebody who has cancelled must read so, and not just find her list empty. */
export function GoneEmergency({ item }: { item: WorklistItem }) {
  const pickLocalized = usePickLocalized();
  const nameOf = useNameOf();
  const holders = useQueryClient();
  const { itemId } = item;
  const { data, isFetchedAfterMount } = useQuery({
    ...emergencyStatusProvider(itemId),
    refetchInterval: false,
    retry: (_failures, failure) => toAppError(failure).kind === 'network',
  });
  const isCancelled = data?.status === 'CANCELLED';
  const isHerOwnEnd = isFetchedAfterMount && data !== undefined && !isCancelled;
  useEffect(() => {
    if (isHerOwnEnd) forgetTaken(holders, itemId);
  }, [isHerOwnEnd, holders, itemId]);
  if (!isCancelled) return null;
  return (
    <EmergencyCard
      item={item}
      title={`${nameOf(item)} · CANCELLED`}
      state={emergencyStatuses.label(pickLocalized, 'CANCELLED')}
      isNews
    >
      <p>
        {pickLocalized(
          "La personne qui a donné l'alerte l'a annulée : elle ne vous attend plus.",
          'Whoever raised the alert has cancelled it: nobody is waiting for you any more.',
        )}
      </p>
      <OutlinedButton
        label={pickLocalized("J'ai compris", 'Got it')}
        onPress={() => forgetTaken(holders, itemId)}
      />
    </EmergencyCard>
  );
}
