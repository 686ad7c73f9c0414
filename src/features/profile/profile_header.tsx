import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundCameraAlt from '~icons/ic/round-camera-alt';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import { accountKindBadge, accountKindLabel } from '../../core/account/account_kinds';
import { homeSummaryProvider } from '../../core/account/home_summary';
import { uploadProfilePhoto } from '../../core/account/upload_profile_photo';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { ageInYears } from '../../core/text/counted';
import { usePickLocalized } from '../../core/text/language';
import { nameInitials } from '../../core/text/names';
import { toneStyle } from '../../core/text/tone';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { pickPortraitPhoto } from '../../core/ui/fields/photo_source_sheet';
import { Card } from '../../core/ui/lists/card';
import { Spinner } from '../../core/ui/pages/spinner';
import styles from './profile_header.module.css';

export function ProfileHeader() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const summary = useQuery(homeSummaryProvider).data;
  const changeProfilePhoto = useMutation({
    async mutationFn() {
      const picked = await pickPortraitPhoto();
      if (!picked) return;
      await uploadProfilePhoto(picked);
      void holders.invalidateQueries(homeSummaryProvider);
      showMessageSnack(pickLocalized('Photo de profil mise à jour', 'Profile photo updated'));
    },
    onError: showErrorSnack,
  });
  return (
    <Card>
      <div className={styles.header}>
        <div className={styles.portrait}>
          <PersonAvatar
            photoPath={summary?.photoPath}
            initials={nameInitials(summary?.fullName ?? '')}
            radius={26}
          />
          <IconButton
            label={pickLocalized('Changer la photo', 'Change photo')}
            icon={
              <span className={styles.camera}>
                {changeProfilePhoto.isPending ? <Spinner /> : <IcRoundCameraAlt />}
              </span>
            }
            disabled={changeProfilePhoto.isPending}
            onPress={() => changeProfilePhoto.mutate()}
          />
        </div>
        {summary && (
          <>
            <h2 className={styles.name}>
              {summary.fullName}
              {summary.verified && (
                <IcRoundCheckCircle
                  className={styles.verified}
                  aria-label={pickLocalized('Compte certifié', 'Verified account')}
                />
              )}
            </h2>
            <p className={styles.kind} style={toneStyle(accountKindBadge(summary.accountKind).tone)}>
              {[
                accountKindLabel(pickLocalized, summary.accountKind),
                summary.age != null && ageInYears(pickLocalized, summary.age),
              ]
                .filter(Boolean)
                .join(' • ')}
            </p>
            {summary.email && <p>{summary.email}</p>}
            {summary.phone && <p>{summary.phone}</p>}
          </>
        )}
      </div>
    </Card>
  );
}
