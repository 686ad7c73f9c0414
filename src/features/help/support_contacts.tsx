import IcRoundCall from '~icons/ic/round-call';
import IcRoundMail from '~icons/ic/round-mail';
import { usePickLocalized } from '../../core/text/language';
import { ListRow } from '../../core/ui/lists/list_row';
import { operatingCompany } from './operating_company';

const { supportEmail, supportPhone } = operatingCompany;

export const hasSupportContacts = Boolean(supportEmail || supportPhone);

/** How people reach support outside the application; what isn't given isn't offered. */
export function SupportContacts() {
  const pickLocalized = usePickLocalized();
  return (
    <>
      {supportEmail && (
        <ListRow
          leading={<IcRoundMail />}
          tone="blue"
          title={pickLocalized('Écrire au support par e-mail', 'Write to support by email')}
          subtitle={<b>{supportEmail}</b>}
          href={`mailto:${supportEmail}?subject=${encodeURIComponent('Support Tuvela')}`}
        />
      )}
      {supportPhone && (
        <ListRow
          leading={<IcRoundCall />}
          tone="blue"
          title={pickLocalized('Appeler Tuvela', 'Call Tuvela')}
          subtitle={<b>{supportPhone}</b>}
          href={`tel:${supportPhone.replaceAll(' ', '')}`}
        />
      )}
    </>
  );
}
