import type { ReactNode } from 'react';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import type { Evaluation } from './evaluations';
import { forgetUntold } from './measurement_outbox';
import { OutcomeNote } from './outcome_note';
import { groupsOf, type ReadingHere, roundsOf, useReadingsHere, useRoundText } from './readings_here';
import { measurementRejectionText } from './rejection_text';

export interface ReadingMeaning {
  evaluation: Evaluation;
  /** Only this phone has said so. */
  isWaiting: boolean;
  /** Nobody else has heard of it, nor will. */
  isKnownHereAlone?: boolean;
  /** The readings that it is said of. */
  children: ReactNode;
}

const MeaningToPatient = ({ evaluation, isKnownHereAlone, children }: ReadingMeaning) => (
  <OutcomeNote outcome={{ evaluation, isKnownHereAlone }}>{children}</OutcomeNote>
);

interface AnsweredReadingsProps {
  patientId: string;
  /** Says what readings mean, to whoever has taken them. */
  Meaning?: (meaning: ReadingMeaning) => ReactNode;
  /** Of which the page says the same in another place for as long as they wait. */
  saidBeside?: readonly string[];
}

/** What readings mean that were sent, or that still wait, while nobody was looking; nothing when all was told. */
export function AnsweredReadings({
  patientId,
  Meaning = MeaningToPatient,
  saidBeside = [],
}: AnsweredReadingsProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const roundText = useRoundText();
  const { waiting = [], answered = [] } = useReadingsHere(patientId) ?? {};
  const refused = answered.filter(({ evaluation }) => !evaluation);
  const meanings = (readings: readonly ReadingHere[], isWaiting: boolean) =>
    groupsOf(readings, ({ evaluation }) => evaluation).map((alike) => {
      const evaluation = alike[0]?.evaluation;
      return (
        evaluation && (
          <Meaning
            key={evaluation}
            evaluation={evaluation}
            isWaiting={isWaiting}
            isKnownHereAlone={alike.some((reading) => reading.isKnownHereAlone)}
          >
            {roundsOf(alike).map((round) => (
              <p key={round[0]?.client_id}>{roundText(round)}</p>
            ))}
          </Meaning>
        )
      );
    });
  return (
    <>
      {meanings(
        waiting.filter(({ client_id }) => !saidBeside.includes(client_id)),
        true,
      )}
      {meanings(answered, false)}
      {refused.length > 0 && (
        <InfoNote icon={<IcRoundErrorOutline />} tone="red">
          <p>{pickLocalized('Pas enregistré :', 'Not saved:')}</p>
          {refused.map((reading) => (
            <p key={reading.client_id}>
              {roundText([reading])}. {text(measurementRejectionText(reading.reason))}
            </p>
          ))}
        </InfoNote>
      )}
      {answered.length > 0 && (
        <TextButton
          label={pickLocalized("J'ai compris", 'Got it')}
          onPress={() => void forgetUntold(answered.map(({ client_id }) => client_id))}
        />
      )}
    </>
  );
}
