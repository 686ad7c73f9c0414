import { Suspense } from 'react';
import IcOutlineMarkEmailUnread from '~icons/ic/outline-mark-email-unread';
import { mailLinkProvider } from '../../core/account/mail_link';
import { lateView } from '../../core/navigation/late_view';
import { usePickLocalized } from '../../core/text/language';
import { TextButton } from '../../core/ui/buttons/text_button';
import { InfoNote } from '../../core/ui/facts/info_note';

/** Few come by a link, and everybody loads the first page. */
const OpenedMailLink = lateView(async () => (await import('./opened_mail_link')).OpenedMailLink);

/** Tells somebody whom a link from a mail has brought here how she goes on. */
export function MailLinkNotice() {
  const pickLocalized = usePickLocalized();
  const { outcome } = mailLinkProvider();
  if (!outcome) return null;
  // Without a network nothing else would come.
  if (outcome === 'failed') {
    return (
      <InfoNote icon={<IcOutlineMarkEmailUnread />} tone="orange">
        {pickLocalized(
          "Votre adresse e-mail n'a pas encore pu être confirmée. Vérifiez votre réseau puis réessayez.",
          'Your email address could not be confirmed yet. Check your network and try again.',
        )}
        <TextButton label={pickLocalized('Réessayer', 'Try again')} onPress={() => location.reload()} />
      </InfoNote>
    );
  }
  return (
    <Suspense>
      <OpenedMailLink outcome={outcome} />
    </Suspense>
  );
}
