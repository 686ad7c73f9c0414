import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineFolderShared from '~icons/ic/outline-folder-shared';
import IcRoundCalendarMonth from '~icons/ic/round-calendar-month';
import IcRoundChatBubbleOutline from '~icons/ic/round-chat-bubble-outline';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundDelete from '~icons/ic/round-delete';
import IcRoundEdit from '~icons/ic/round-edit';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundEventAvailable from '~icons/ic/round-event-available';
import IcRoundInfo from '~icons/ic/round-info';
import IcRoundPregnantWoman from '~icons/ic/round-pregnant-woman';
import { toAppError } from '../../core/errors/app_error';
import { goTo, push, pushView } from '../../core/navigation/page_stack';
import { showErrorSnack } from '../../core/navigation/snack';
import { forgetLastPeriod, lastPeriodDateProvider, termSince } from '../../core/patient/last_period';
import { currentPregnancy } from '../../core/patient/pregnancies';
import { beginningOf } from '../../core/patient/pregnancy_beginning';
import { localNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionCard } from '../../core/ui/lists/section_card';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { Spinner } from '../../core/ui/pages/spinner';
import { LastPeriodDialog } from './last_period_dialog';
import styles from './maternity_home_screen.module.css';
import { NoLongerPregnantButton } from './no_longer_pregnant_button';
import { OwnPregnancyHistory } from './pregnancy/own_pregnancy_history';
import { pregnancyStatuses } from './pregnancy/pregnancy_words';
import { isRecentBirth } from './pregnancy/recent_birth';
import { useAwaitPregnancies, useOwnPregnancies, useOwnPregnancy } from './use_own_pregnancy';

/** A woman follows her pregnancy: by what her midwife has recorded, else by a date that never leaves her phone. */
export function MaternityHomeScreen() {
  const pickLocalized = usePickLocalized();
  const { data: lastPeriod = null } = useQuery(lastPeriodDateProvider);
  const pregnancy = useOwnPregnancy();
  const latest = currentPregnancy(useOwnPregnancies().data?.data ?? []);
  // Nobody asks then when her last period was.
  const hasJustGivenBirth = pregnancy == null && isRecentBirth(latest?.delivery?.delivered_at);
  const isComing = useAwaitPregnancies();
  const isCountedByRecord = Boolean(pregnancy?.recorded && beginningOf(pregnancy.recorded));
  const title = pickLocalized('Maternité', 'Maternity');
  if (isComing) {
    return (
      <SimplePage title={title}>
        <Spinner />
      </SimplePage>
    );
  }
  return (
    <SimplePage title={title}>
      {!hasJustGivenBirth && (
        <>
          <TermCard lastPeriod={pregnancy?.began ?? null} />
          <LastPeriodRow lastPeriod={lastPeriod} />
          {pregnancy && !pregnancy.recorded && <NoLongerPregnantButton />}
          <InfoNote icon={<IcRoundInfo />} tone="pink">
            {pickLocalized(
              "Estimation calculée à partir de la date des dernières règles (40 semaines). Elle doit être confirmée par votre sage-femme ou votre médecin, notamment par l'échographie. Cette date reste sur votre téléphone.",
              'Estimate based on the first day of your last period (40 weeks). It must be confirmed by your midwife or doctor, in particular by ultrasound. This date stays on your phone.',
            )}
          </InfoNote>
          {isCountedByRecord && (
            <InfoNote icon={<IcRoundInfo />} tone="pink">
              {pickLocalized(
                'Les semaines et le terme ci-dessus viennent du dossier de votre sage-femme ou de votre médecin.',
                "The weeks and the due date above come from your midwife's or doctor's record.",
              )}
            </InfoNote>
          )}
        </>
      )}
      <SectionTitle title={pickLocalized('Accompagnement', 'Support')} />
      <SupportRows isAfterBirth={hasJustGivenBirth} />
      <RecordedPregnancy />
    </SimplePage>
  );
}

/** What professionals have written about her latest pregnancy, as far as she may read it. */
function RecordedPregnancy() {
  const pickLocalized = usePickLocalized();
  const pregnancies = useOwnPregnancies();
  const latest = currentPregnancy(pregnancies.data?.data ?? []);
  const isRefused = pregnancies.error != null && toAppError(pregnancies.error).kind !== 'network';
  if (isRefused || (!latest && !pregnancies.isError)) return null;
  return (
    <SectionCard
      icon={<IcRoundPregnantWoman />}
      tone="pink"
      title={pickLocalized(
        'Noté par votre sage-femme ou votre médecin',
        'Recorded by your midwife or doctor',
      )}
      description={latest && pregnancyStatuses.label(pickLocalized, latest.status)}
    >
      <AsyncContent of={pregnancies}>
        {({ savedAt }) => (
          <>
            <OfflineCopyBanner
              savedAt={savedAt}
              busy={pregnancies.isFetching}
              onRetry={pregnancies.refetch}
            />
            {latest && <OwnPregnancyHistory pregnancy={latest} />}
          </>
        )}
      </AsyncContent>
    </SectionCard>
  );
}

function TermCard({ lastPeriod }: { lastPeriod: Date | null }) {
  const pickLocalized = usePickLocalized();
  // It also draws the page again at midnight, when a new day of the pregnancy begins.
  const format = useFormat();
  const term = lastPeriod && termSince(lastPeriod, localNow());
  return (
    <div className={styles.header}>
      <IcRoundPregnantWoman aria-hidden="true" />
      <div>
        <h2 className={styles.title}>{pickLocalized('Suivi de grossesse', 'Pregnancy follow-up')}</h2>
        {term ? (
          <>
            <p>
              {pickLocalized(
                `${term.weeks} semaines et ${term.days} jours d'aménorrhée`,
                `${term.weeks} weeks and ${term.days} days of pregnancy`,
              )}
            </p>
            <p>
              {pickLocalized('Terme estimé : ', 'Estimated due date: ')}
              {format.date(term.estimatedDueDate)}
            </p>
          </>
        ) : (
          <p>
            {pickLocalized(
              "Indiquez la date de vos dernières règles pour suivre l'avancée de la grossesse.",
              'Enter the first day of your last period to follow the pregnancy.',
            )}
          </p>
        )}
      </div>
    </div>
  );
}

function LastPeriodRow({ lastPeriod }: { lastPeriod: Date | null }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const pickLastPeriodDate = () => void pushView(<LastPeriodDialog known={lastPeriod} />, 'dialog');
  const clearLastPeriodDate = () =>
    void forgetLastPeriod()
      .then(() => holders.invalidateQueries(lastPeriodDateProvider))
      .catch(showErrorSnack);
  return (
    <ListRow
      leading={<IcRoundCalendarMonth />}
      tone="pink"
      title={pickLocalized('Premier jour des dernières règles', 'First day of last period')}
      subtitle={lastPeriod ? format.date(lastPeriod) : pickLocalized('Non renseignée', 'Not provided')}
      action={
        lastPeriod ? (
          <>
            <IconButton
              label={pickLocalized('Modifier', 'Edit')}
              icon={<IcRoundEdit />}
              onPress={pickLastPeriodDate}
            />
            <IconButton
              label={pickLocalized('Supprimer', 'Delete')}
              icon={<IcRoundDelete />}
              onPress={clearLastPeriodDate}
            />
          </>
        ) : (
          <PrimaryButton label={pickLocalized('Ajouter', 'Add')} onPress={pickLastPeriodDate} />
        )
      }
    />
  );
}

function SupportRows({ isAfterBirth }: { isAfterBirth: boolean }) {
  const pickLocalized = usePickLocalized();
  const trailing = <IcRoundChevronRight aria-hidden="true" />;
  return (
    <Card>
      <ListRow
        leading={<IcRoundEventAvailable />}
        tone="pink"
        title={
          isAfterBirth
            ? pickLocalized('Consultation postnatale (rendez-vous)', 'Postnatal visit (appointment)')
            : pickLocalized('Consultation prénatale (rendez-vous)', 'Prenatal visit (appointment)')
        }
        trailing={trailing}
        onPress={() => goTo('/appointments')}
      />
      <ListRow
        leading={<IcRoundChatBubbleOutline />}
        tone="pink"
        title={pickLocalized('Écrire à mon médecin ou ma sage-femme', 'Message my doctor or midwife')}
        trailing={trailing}
        onPress={() => goTo('/connect')}
      />
      <ListRow
        leading={<IcOutlineFolderShared />}
        tone="pink"
        title={pickLocalized('Mon carnet de santé (dossier)', 'My health record')}
        trailing={trailing}
        onPress={() => void push('/records')}
      />
      <ListRow
        leading={<IcRoundEmergency />}
        tone="red"
        title={<span className={styles.emergency}>{pickLocalized('Urgence', 'Emergency')}</span>}
        subtitle={pickLocalized(
          "En cas de doute ou d'inquiétude, n'attendez pas.",
          'If in doubt or worried, do not wait.',
        )}
        trailing={trailing}
        onPress={() => void push('/emergency?pregnancy')}
      />
    </Card>
  );
}
