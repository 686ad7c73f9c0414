import IcOutlineGroup from '~icons/ic/outline-group';
import IcOutlineHome from '~icons/ic/outline-home';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlinePerson from '~icons/ic/outline-person';
import { contactRelationLabel, contactRelations } from '../../../../core/reference/contact_relations';
import { usePickLocalized } from '../../../../core/text/language';
import { normaliseDrcPhoneDigits } from '../../../../core/text/phone_number';
import { InfoNote } from '../../../../core/ui/facts/info_note';
import { PhoneField } from '../../../../core/ui/fields/phone_field';
import { SelectField } from '../../../../core/ui/fields/select_field';
import { TextField } from '../../../../core/ui/fields/text_field';
import type { DraftForm } from '../draft_form';
/** Whom to call when something happens to the patient. The phone's own address book mustn't fill in hers. */
export function ContactPersonStep({ draft, change, errorOf }: DraftForm) {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <InfoNote icon={<IcOutlineInfo />} tone="blue">
        {pickLocalized(
          "Cette personne sera prévenue en cas d'urgence ou si l'on ne peut pas vous joindre.",
          'This person will be contacted in an emergency or if you cannot be reached.',
        )}
      </InfoNote>
      <TextField
        label={pickLocalized('Nom complet', 'Full name')}
        required
        icon={<IcOutlinePerson />}
        hint={pickLocalized('Ex. : Ilunga Christian', 'E.g. Ilunga Christian')}
        autoCapitalize="words"
        autoComplete="off"
        spellCheck={false}
        maxLength={100}
        defaultValue={draft.contactName}
        onChange={(contactName) => change({ contactName })}
        error={errorOf('contactName')}
      />
      <SelectField
        label={pickLocalized('Lien avec vous', 'Relationship to you')}
        required
        icon={<IcOutlineGroup />}
        options={contactRelations.map((code) => ({
          value: code,
          label: contactRelationLabel(pickLocalized, code),
        }))}
        value={draft.contactRelation}
        onChange={(contactRelation) => change({ contactRelation })}
        error={errorOf('contactRelation')}
      />
      <PhoneField
        label={pickLocalized('Téléphone de la personne à contacter', "Contact person's phone")}
        required
        autoComplete="off"
        defaultValue={normaliseDrcPhoneDigits(draft.contactPhone)}
        onChange={(contactPhone) => change({ contactPhone })}
        error={errorOf('contactPhone')}
      />
      <TextField
        label={pickLocalized('Adresse de la personne à contacter', "Contact person's address")}
        icon={<IcOutlineHome />}
        hint={pickLocalized('Ex. : N° 12, avenue des Héros', 'E.g. No. 12, avenue des Héros')}
        autoComplete="off"
        maxLength={300}
        defaultValue={draft.contactAddress}
        onChange={(contactAddress) => change({ contactAddress })}
      />
    </>
  );
}
