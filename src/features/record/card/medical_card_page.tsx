import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import IcRoundHealthAndSafety from '~icons/ic/round-health-and-safety';
import IcRoundQrCode from '~icons/ic/round-qr-code';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { cardPrefix } from '../../../../contract/record/record';
import { toAppError } from '../../../core/errors/app_error';
import { keptRecordProvider, type RecordOverview } from '../../../core/patient/record_overview';
import { useNow } from '../../../core/state/use_now';
import { ageInYears } from '../../../core/text/counted';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { nameInitials } from '../../../core/text/names';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardFactLine } from '../../../core/ui/facts/card_fact_line';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { PersonAvatar } from '../../../core/ui/facts/person_avatar';
import { QrCode } from '../../../core/ui/facts/qr_code';
import { Card } from '../../../core/ui/lists/card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { bloodGroupText } from '../overview/blood_group';
import { cardCodeProvider, createCardCode } from './card_code';
import styles from './medical_card_page.module.css';

/** What a patient shows at a desk or in an emergency, with a code that a professional can read for some minutes. */
export function MedicalCardPage() {
  const pickLocalized = usePickLocalized();
  const record = useQuery(keptRecordProvider);
  return (
    <SimplePage title={pickLocalized('Carte médicale', 'Medical card')}>
      <OwnRecord>
        <AsyncContent of={record}>
          {({ data: overview, savedAt }) => (
            <>
              <OfflineCopyBanner savedAt={savedAt} busy={record.isFetching} onRetry={record.refetch} />
              <MedicalCard overview={overview} />
              <CardCode />
            </>
          )}
        </AsyncContent>
      </OwnRecord>
    </SimplePage>
  );
}

function MedicalCard({ overview }: { overview: RecordOverview }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { record_number, full_name, date_of_birth, age, photo_path, allergies, conditions } = overview;
  const contact = overview.emergency_contact;
  const birth = date_of_birth && [format.date(date_of_birth), age != null && ageInYears(pickLocalized, age)];
  return (
    <section className={styles.card}>
      <header className={styles.header}>
        <IcRoundHealthAndSafety />
        <h2 className={styles.title}>{pickLocalized('CARTE MÉDICALE TUVELA', 'TUVELA MEDICAL CARD')}</h2>
        <span className={styles.number}>{record_number}</span>
      </header>
      <div className={styles.person}>
        <PersonAvatar photoPath={photo_path} initials={nameInitials(full_name ?? '')} radius={34} />
        <div className={styles.texts}>
          <p className={styles.name}>{full_name}</p>
          {birth && <p>{birth.filter(Boolean).join(' • ')}</p>}
          <p>
            {labelled(
              pickLocalized,
              ['Groupe sanguin', 'Blood group'],
              bloodGroupText(pickLocalized, overview) ?? pickLocalized('Non renseignée', 'Not provided'),
            )}
          </p>
        </div>
      </div>
      <CardFactLine
        label="Allergies"
        value={
          allergies.map(({ substance }) => substance).join(', ') ||
          pickLocalized('Aucune allergie déclarée', 'No allergy reported')
        }
      />
      <CardFactLine
        label={pickLocalized('Maladies et affections', 'Conditions')}
        value={
          conditions.map(({ label }) => label).join(', ') ||
          pickLocalized('Aucune maladie déclarée', 'No condition reported')
        }
      />
      {contact?.name && (
        <CardFactLine
          label={pickLocalized('Personne à contacter', 'Contact person')}
          value={[contact.name, contact.phone].filter(Boolean).join(' — ')}
        />
      )}
    </section>
  );
}

/** What is left of a time, "14:05". */
export function countdownText(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000);
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;
}

function CardCode() {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const holders = useQueryClient();
  const { data: code = null } = useQuery(cardCodeProvider);
  const creation = useMutation({
    mutationFn: createCardCode,
    onSuccess: (created) => holders.setQueryData(cardCodeProvider.queryKey, created),
  });
  const picture = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // It stands below the card, where a small phone would show only its edge.
    if (creation.data) picture.current?.scrollIntoView({ block: 'center' });
  }, [creation.data]);
  const now = useNow(code != null);
  const left = code ? code.endsAt - now : -1;
  const isValid = code != null && left >= 0;
  const newCodeLabel = code
    ? pickLocalized('Code expiré — en générer un nouveau', 'Code expired — generate a new one')
    : pickLocalized('Générer le code QR', 'Generate the QR code');
  return (
    <Card>
      <div className={styles.share}>
        <h2 className={styles.shareTitle}>{pickLocalized('Partager par code QR', 'Share with a QR code')}</h2>
        <p>
          {pickLocalized(
            'Montrez ce code à un professionnel de santé. Il est valable 15 minutes et chaque lecture est enregistrée.',
            'Show this code to a health professional. It is valid for 15 minutes and every access is recorded.',
          )}
        </p>
        {creation.error && <ErrorBanner message={toAppError(creation.error).messageIn(language)} />}
        {isValid && (
          <>
            <div ref={picture}>
              <QrCode
                text={code.qr}
                label={pickLocalized('Code QR de la carte médicale', 'QR code of the medical card')}
                size={220}
              />
            </div>
            {/* For a desk without a camera. */}
            <code className={styles.code}>{code.qr.replace(cardPrefix, '')}</code>
            <p className={styles.left} role="timer">
              {pickLocalized('Expire dans ', 'Expires in ') + countdownText(left)}
            </p>
          </>
        )}
        <PrimaryButton
          label={isValid ? pickLocalized('Nouveau code', 'New code') : newCodeLabel}
          icon={isValid ? <IcRoundRefresh /> : <IcRoundQrCode />}
          busy={creation.isPending}
          onPress={() => creation.mutate()}
        />
      </div>
    </Card>
  );
}
