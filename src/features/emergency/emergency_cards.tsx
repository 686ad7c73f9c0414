import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';
import type { WorklistItem } from '../../core/account/professional_worklist';
import { toAppError } from '../../core/errors/app_error';
import { usePage } from '../../core/navigation/page_context';
import { isPageOpen } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { KnownAllergies } from '../../core/patient/known_allergies';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { Card } from '../../core/ui/lists/card';
import { HeldHeight } from '../../core/ui/lists/held_height';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';
import { openTransportRequestSheet } from '../transport/open_transport_request';
import styles from './emergency_cards.module.css';
import { openConversation } from './emergency_conversation';
import { emergencyStatusProvider } from './emergency_service';
import { emergencyCategories, emergencyStatuses, explainEmergency } from './emergency_words';
import { giveUpEmergency } from './give_up_emergency';
import { handOverEmergency } from './hand_over_dialog';
import { useRefusingFacility } from './hand_overs';
import { forgetTaken, useKeptAllergies, useNameOf, useRequesterConversation } from './taken_emergencies';
import { useReadAgain, useResponderAction } from './use_responder_action';
import { WorkspaceActions } from './workspace_actions';

/** What has happened, in words, and since when somebody waits. */
function WhatAndWhen({ item: { detail, createdAt } }: { item: WorklistItem }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <p className={styles.what}>
      {emergencyCategories.icon(detail.category)}
      <span>
        <strong>{emergencyCategories.label(pickLocalized, detail.category)}</strong> ·{' '}
        {format.moment(createdAt)}
      </span>
    </p>
  );
}

interface EmergencyCardProps {
  item: WorklistItem;
  title: string;
  alarming?: boolean;
  /** It is read aloud as soon as it is there. */
  isNews?: boolean;
  /** What can be done about it. */
  children: ReactNode;
}

const EmergencyCard = ({ item, title, alarming, isNews, children }: EmergencyCardProps) => (
  <Card alarming={alarming}>
    <p className={styles.title} role={isNews ? 'status' : undefined}>
      {title}
    </p>
    <WhatAndWhen item={item} />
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
  const format = useFormat();
  const { itemId } = item;
  const { distance_km } = item.detail;
  const distance = typeof distance_km === 'number' && format.quantity(distance_km);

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
      title={
        distance
          ? pickLocalized(`Urgence à ${distance} km`, `Emergency ${distance} km away`)
          : pickLocalized('Urgence, distance inconnue', 'Emergency, distance unknown')
      }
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

/** One that she has taken, with the next steps; the first of them stands out. */
export function TakenEmergency({ item, isOnlyOne }: { item: WorklistItem; isOnlyOne: boolean }) {
  const pickLocalized = usePickLocalized();
  const nameOf = useNameOf();
  const readAgain = useReadAgain();
  const { starts, running, unsent } = useResponderAction();
  const { itemId, patientId } = item;
  const { status } = item.detail;
  const allergies = useKeptAllergies(item);
  const isHeld = useBriefWait(patientId !== null && allergies.isPending);
  const refusing = useRefusingFacility(itemId);
  const findConversation = useRequesterConversation(item, isOnlyOne);
  const talk = useMutation({
    mutationFn: () => openConversation(findConversation()),
  });
  const report = (next: 'EN_ROUTE' | 'ON_SITE') =>
    starts(next, () => WorkspaceActions.updateEmergencyStatus(itemId, next));
  /** Its crew may not read the record, and hears here of what would be dangerous. */
  const askForAmbulance = () => {
    const substances = allergies.data?.map(({ substance }) => substance) ?? [];
    const known =
      substances.length > 0 && `${pickLocalized('allergies : ', 'allergies: ')}${substances.join(', ')}`;
    void openTransportRequestSheet({
      patientLabel: nameOf(item),
      emergencyId: itemId,
      start: {
        reason: emergencyCategories.label(pickLocalized, item.detail.category),
        info: [item.patientLabel, known].filter(Boolean).join(', '),
      },
    });
  };
  const OnSiteButton = status === 'ACCEPTED' ? OutlinedButton : PrimaryButton;

  const close = () =>
    confirmAction({
      title: pickLocalized('Clôturer cette urgence ?', 'Close this emergency?'),
      about: `${nameOf(item)} · ${emergencyCategories.label(pickLocalized, item.detail.category)}`,
      text: pickLocalized(
        "La personne qui a donné l'alerte lira que l'urgence est terminée. Aucun autre secours ne sera envoyé.",
        'Whoever raised the alert will read that the emergency is closed. No other help will be sent.',
      ),
      confirmLabel: pickLocalized('Clôturer', 'Close'),
      danger: true,
      explain: explainEmergency,
      act: () =>
        WorkspaceActions.updateEmergencyStatus(
          itemId,
          'CLOSED',
          pickLocalized('Urgence terminée.', 'Emergency closed.'),
        ),
    }).then(readAgain);
  return (
    <EmergencyCard item={item} title={`${nameOf(item)} · ${emergencyStatuses.label(pickLocalized, status)}`}>
      {status !== 'ON_SITE' && (
        <p>
          {pickLocalized(
            'Où aller : lisez votre conversation avec cette personne.',
            'Where to go: read your conversation with this person.',
          )}
        </p>
      )}
      {unsent && <ErrorBanner message={unsent} />}
      {refusing && (
        <p role="status">
          {pickLocalized(
            `${refusing} n'a pas admis cette personne : choisissez une autre structure.`,
            `${refusing} has not admitted this person: choose another facility.`,
          )}
        </p>
      )}
      {patientId && <KnownAllergies patientId={patientId} />}
      <div className={styles.answers} hidden={isHeld}>
        {status === 'ACCEPTED' && (
          <PrimaryButton label={pickLocalized('En route', 'On the way')} {...report('EN_ROUTE')} />
        )}
        {status !== 'ON_SITE' && (
          <OnSiteButton label={pickLocalized('Sur place', 'On site')} {...report('ON_SITE')} />
        )}
        {status === 'ON_SITE' && (
          <PrimaryButton
            label={pickLocalized('Remettre à une structure', 'Hand over to a facility')}
            disabled={running !== null}
            onPress={() => handOverEmergency({ eventId: itemId, name: nameOf(item), findConversation })}
          />
        )}
        {status === 'ON_SITE' && (
          <TonalButton
            label={pickLocalized('Demander une ambulance', 'Ask for an ambulance')}
            onPress={askForAmbulance}
          />
        )}
        <TonalButton
          label={pickLocalized('Écrire ou appeler', 'Message or call')}
          busy={talk.isPending}
          onPress={() => talk.mutate()}
        />
        {status !== 'ON_SITE' && (
          <OutlinedButton
            label={pickLocalized('Je ne peux plus venir', "I can't come any more")}
            disabled={running !== null}
            onPress={() =>
              void giveUpEmergency(pickLocalized, item, nameOf(item), findConversation).then(readAgain)
            }
          />
        )}
        <OutlinedButton
          label={pickLocalized('Clôturer', 'Close')}
          disabled={running !== null}
          onPress={() => void close()}
        />
      </div>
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
      title={`${nameOf(item)} · ${emergencyStatuses.label(pickLocalized, 'CANCELLED')}`}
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
