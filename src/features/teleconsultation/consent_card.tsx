import { queryOptions, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { MinorOpinion } from '../../../contract/teleconsultation/consultation';
import { usePickLocalized } from '../../core/text/language';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { CheckRow } from '../../core/ui/fields/check_row';
import { RadioRows } from '../../core/ui/fields/radio_rows';
import { Card } from '../../core/ui/lists/card';
import { Expandable } from '../../core/ui/lists/expandable';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import styles from './consent_card.module.css';
import { ConsultationRecordsRepository } from './consultation_records_repository';
import type { TranscriptionState } from './transcription_state';

export interface ConsentAnswer {
  accept: boolean;
  version: string;
  minorInformed: boolean | null;
  minorOpinion: MinorOpinion | null;
}

interface ConsentCardProps {
  state: TranscriptionState;
  /** The answer that is being sent. */
  sending: ConsentAnswer | null;
  disabled: boolean;
  onAnswer: (answer: ConsentAnswer) => void;
}

/** A text is read after its version, so that nobody agrees to a newer one than what she has before her. */
const consentTextProvider = (version: string) =>
  queryOptions({
    queryKey: ['teleconsult_consent_text', version],
    queryFn: async () => (await ConsultationRecordsRepository.consentText()) ?? { fr: '', en: '' },
    staleTime: Number.POSITIVE_INFINITY,
  });

/** Asks one side of a consultation whether it may be written down. A child is told, and asked by the professional. */
export function ConsentCard({ state, sending, disabled, onAnswer }: ConsentCardProps) {
  const pickLocalized = usePickLocalized();
  // What she reads doesn't change under her eyes, and her answer names it.
  const [version] = useState(state.consentVersion);
  const consentText = useQuery(consentTextProvider(version));
  const [isInformed, setInformed] = useState(false);
  const [opinion, setOpinion] = useState<MinorOpinion | null>(null);
  const { isMinor, isPractitioner } = state;
  const asksOpinion = isMinor && isPractitioner;
  const isReady = !isMinor || (isInformed && (!asksOpinion || opinion != null));
  const answer = (accept: boolean) =>
    onAnswer({
      accept,
      version,
      minorInformed: isMinor && accept ? isInformed : null,
      minorOpinion: asksOpinion && accept ? opinion : null,
    });
  return (
    <AsyncContent of={consentText}>
      {(text) => (
        <Card>
          <h2 className={styles.question}>
            {pickLocalized(
              'Accepter la transcription de la consultation ?',
              'Accept transcription of the consultation?',
            )}
          </h2>
          <p>
            {pickLocalized(
              "La conversation est écrite en texte pour aider à rédiger le rapport. Aucun son ni image n'est enregistré. Si vous refusez, la consultation a lieu normalement.",
              'The conversation is written as text to help write the report. No sound or image is recorded. If you decline, the consultation takes place normally.',
            )}
          </p>
          <Expandable title={pickLocalized('Lire le texte complet', 'Read the full text')}>
            <p className={styles.text}>{pickLocalized(text.fr, text.en)}</p>
            <p className={styles.version}>
              {pickLocalized('Version du texte : ', 'Text version: ')}
              {version}
            </p>
          </Expandable>
          {isMinor && (
            <>
              <p className={styles.minor}>
                {pickLocalized(
                  "Patient mineur : l'enfant doit être informé avec des mots adaptés à son âge.",
                  'Minor patient: the child must be told in words suited to their age.',
                )}
              </p>
              <CheckRow
                label={pickLocalized(
                  "J'ai informé l'enfant de la transcription, selon son âge et sa maturité",
                  'I have told the child about the transcript, according to their age and maturity',
                )}
                checked={isInformed}
                onChange={setInformed}
              />
            </>
          )}
          {asksOpinion && (
            <RadioRows<MinorOpinion>
              label={pickLocalized(
                "Avis de l'enfant (recueilli par le médecin) :",
                "The child's opinion (asked by the doctor):",
              )}
              options={[
                { value: 'AGREES', label: pickLocalized("Il est d'accord", 'Agrees') },
                {
                  value: 'DISAGREES',
                  label: pickLocalized(
                    "Il n'est pas d'accord (pas de transcription)",
                    'Does not agree (no transcript)',
                  ),
                },
                {
                  value: 'UNABLE_TO_EXPRESS',
                  label: pickLocalized(
                    "Il ne peut pas encore exprimer d'avis",
                    'Cannot express an opinion yet',
                  ),
                },
              ]}
              value={opinion}
              onChange={setOpinion}
            />
          )}
          <BottomBar>
            <PrimaryButton
              label={pickLocalized('Oui', 'Yes')}
              busy={sending?.accept === true}
              disabled={disabled || !isReady}
              onPress={() => answer(true)}
            />
            <OutlinedButton
              label={pickLocalized('Non', 'No')}
              busy={sending?.accept === false}
              disabled={disabled}
              onPress={() => answer(false)}
            />
          </BottomBar>
        </Card>
      )}
    </AsyncContent>
  );
}
