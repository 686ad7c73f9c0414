import IcOutlineContactPhone from '~icons/ic/outline-contact-phone';
import IcOutlineEmail from '~icons/ic/outline-email';
import type { ZoneCascade } from '../../../../core/geo/zone_cascade';
import { usePickLocalized } from '../../../../core/text/language';
import { normaliseDrcPhoneDigits } from '../../../../core/text/phone_number';
import { FieldGroup } from '../../../../core/ui/fields/field_group';
import { PhoneField } from '../../../../core/ui/fields/phone_field';
import { TextField } from '../../../../core/ui/fields/text_field';
import type { DraftForm } from '../draft_form';
import { HomeAddress } from './home_address';

interface ContactStepProps extends DraftForm {
  zones: ZoneCascade;
  /** Somebody who is signed in has given her address already. */
  asksForEmail: boolean;
}

export function ContactStep({ zones, asksForEmail, ...form }: ContactStepProps) {
  const pickLocalized = usePickLocalized();
  const { draft, change, errorOf } = form;
  return (
    <>
      <FieldGroup icon={<IcOutlineContactPhone />} title={pickLocalized('Coordonnées', 'Contact details')}>
        <PhoneField
          label={pickLocalized('Numéro de téléphone', 'Phone number')}
          required
          defaultValue={normaliseDrcPhoneDigits(draft.phone)}
          onChange={(phone) => change({ phone })}
          error={errorOf('phone')}
        />
        {asksForEmail && (
          <TextField
            type="email"
            label={pickLocalized('Adresse e-mail', 'Email address')}
            required
            icon={<IcOutlineEmail />}
            hint={pickLocalized('nom@exemple.cd', 'name@example.cd')}
            autoComplete="email"
            autoCapitalize="none"
            spellCheck={false}
            defaultValue={draft.email}
            onChange={(email) => change({ email })}
            error={errorOf('email')}
          />
        )}
      </FieldGroup>
      <HomeAddress zones={zones} {...form} />
    </>
  );
}
