import { useMutation } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import IcRoundQrCodeScanner from '~icons/ic/round-qr-code-scanner';
import type { SharedSummaryRow } from '../../../../contract/record/record';
import { useOnboardingState } from '../../../core/account/onboarding';
import { callAppRpc } from '../../../core/backend/backend';
import { mustBeOk, refusalSentences, refusalText } from '../../../core/errors/refusal';
import { callAddress, inOneLine } from '../../../core/platform/emergency_numbers';
import { contactRelationLabel } from '../../../core/reference/contact_relations';
import { ageInYears } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { nameInitials } from '../../../core/text/names';
import { useFormat } from '../../../core/text/use_format';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { LabelledFact } from '../../../core/ui/facts/labelled_fact';
import { PersonAvatar } from '../../../core/ui/facts/person_avatar';
import { Form } from '../../../core/ui/fields/form';
import { TextField } from '../../../core/ui/fields/text_field';
import { Card } from '../../../core/ui/lists/card';
import { openQrScanner } from '../../../core/ui/pages/open_qr_scanner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { bloodGroupText } from '../overview/blood_group';
import { cardPayload, normaliseCardCode } from './card_code';
import styles from './card_reader_page.module.css';

const explain = refusalSentences({
  PROFESSIONAL_REQUIRED: [
    'Seul un professionnel de santé vérifié peut lire une carte médicale.',
    'Only a verified health professional can read a medical card.',
  ],
  other: [
    'Code invalide ou expiré. Demandez au patient de générer un nouveau code.',
    'Invalid or expired code. Ask the patient to generate a new one.',
  ],
});

/** Reads the card that a patient shows to a professional. */
export function CardReaderPage() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [typed, setTyped] = useState('');
  const reading = useMutation({
    mutationFn: async (code: string) =>
      mustBeOk(await callAppRpc('open_record_share', { p_qr: cardPayload(code) })),
  });
  const isOrganisation = useOnboardingState()?.isOrganisation;
  const title = pickLocalized('Lire une carte médicale', 'Read a medical card');

  function open(written: string) {
    const code = normaliseCardCode(written);
    if (code && !reading.isPending) reading.mutate(code);
  }

  async function scan() {
    const code = normaliseCardCode((await openQrScanner(title)) ?? '');
    if (!code) return;
    setTyped(code);
    open(code);
  }

  return (
    <SimplePage title={title}>
      <p className={styles.intro}>
        {pickLocalized(
          'Scannez le code QR présenté par le patient sur son téléphone.',
          'Scan the QR code shown by the patient on their phone.',
        )}
      </p>
      <PrimaryButton
        label={pickLocalized('Scanner le code QR', 'Scan the QR code')}
        icon={<IcRoundQrCodeScanner />}
        disabled={reading.isPending}
        onPress={scan}
      />
      <Form onSubmit={() => open(typed)}>
        <TextField
          label={pickLocalized('Ou saisir le code', 'Or enter the code')}
          autoCapitalize="none"
          autoComplete="off"
          spellCheck={false}
          value={typed}
          onChange={setTyped}
        />
        <OutlinedButton type="submit" label={pickLocalized('Ouvrir', 'Open')} busy={reading.isPending} />
      </Form>
      {reading.error && <ErrorBanner message={text(explain(reading.error))} />}
      {isOrganisation && refusalText(reading.error).includes('PROFESSIONAL_REQUIRED') && (
        <p>
          {pickLocalized(
            'Un soignant de votre équipe peut la lire avec son propre compte.',
            'A health worker of your team can read it with their own account.',
          )}
        </p>
      )}
      {reading.data && <SharedSummary summary={reading.data} />}
    </SimplePage>
  );
}

/** Comes into sight by itself, and is read aloud from its name on. */
function SharedSummary({ summary }: { summary: SharedSummaryRow }) {
  const heading = useRef<HTMLHeadingElement>(null);
  useEffect(() => heading.current?.focus(), []);
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { full_name, photo_path, age, record_number, allergies, covid_last, emergency_contact } = summary;
  const list = (items: readonly string[] | null, none: string) => items?.join(', ') || none;
  return (
    <Card>
      <div className={styles.person}>
        <PersonAvatar photoPath={photo_path} initials={nameInitials(full_name ?? '')} radius={30} />
        <div>
          <h2 ref={heading} tabIndex={-1} className={styles.name}>
            {full_name}
          </h2>
          <p>{[age != null && ageInYears(pickLocalized, age), record_number].filter(Boolean).join(' • ')}</p>
        </div>
      </div>
      <LabelledFact
        label={pickLocalized('Groupe sanguin', 'Blood group')}
        value={bloodGroupText(pickLocalized, summary) ?? pickLocalized('Non renseignée', 'Not provided')}
      />
      <LabelledFact
        label="Allergies"
        value={list(allergies, pickLocalized('Aucune allergie déclarée', 'No allergy reported'))}
        alert={allergies.length > 0}
      />
      <LabelledFact
        label={pickLocalized('Maladies et affections', 'Conditions')}
        value={list(summary.conditions, pickLocalized('Aucune maladie déclarée', 'No condition reported'))}
      />
      <LabelledFact
        label={pickLocalized('Traitements en cours', 'Current treatments')}
        value={list(summary.treatments, pickLocalized('Aucun traitement en cours', 'No current treatment'))}
      />
      {summary.insurance.length > 0 && (
        <LabelledFact
          label={pickLocalized('Assurance / mutuelle de santé', 'Health insurance / mutual')}
          value={summary.insurance.join(', ')}
        />
      )}
      {covid_last && (
        <LabelledFact
          label={pickLocalized('Dernier test COVID', 'Last COVID test')}
          value={`${
            covid_last.result === 'POSITIVE'
              ? pickLocalized('Positif', 'Positive')
              : pickLocalized('Négatif', 'Negative')
          } — ${format.date(covid_last.tested_on)}`}
        />
      )}
      {emergency_contact?.name && (
        <LabelledFact
          label={pickLocalized('Personne à contacter', 'Contact person')}
          value={
            <>
              {[
                emergency_contact.name,
                emergency_contact.relation && contactRelationLabel(pickLocalized, emergency_contact.relation),
              ]
                .filter(Boolean)
                .join(' — ')}
              {emergency_contact.phone && (
                <>
                  {' — '}
                  <a className={styles.phone} href={callAddress(emergency_contact.phone)}>
                    {inOneLine(emergency_contact.phone)}
                  </a>
                </>
              )}
            </>
          }
        />
      )}
      <p className={styles.log}>
        {pickLocalized(
          "Cette lecture est enregistrée dans le journal d'accès du patient.",
          "This access is recorded in the patient's access log.",
        )}
      </p>
    </Card>
  );
}
