import type { MembershipForm } from '../../../../contract/coverage/memberships';
import type { CatalogueOfferRow, CatalogueOrganisationRow } from '../../../../contract/coverage/plans';
import { callAppRpc } from '../../../core/backend/backend';
import { mustBeOk } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { toDrcInternationalPhone } from '../../../core/text/phone_number';
import { PhoneField } from '../../../core/ui/fields/phone_field';
import { explainMembership, isRunning, membershipsNow } from '../membership/insurance_overview';

/** The organisation decides what to do with a number that can't be one. */
const readPhone = (value: unknown): string => toDrcInternationalPhone(textOf(value)) ?? textOf(value).trim();

const questions = [
  { kind: 'text', name: 'occupation', label: ['Profession', 'Occupation'] },
  { kind: 'text', name: 'employer', label: ['Employeur (facultatif)', 'Employer (optional)'] },
  { kind: 'digits', name: 'dependants', label: ['Personnes à charge', 'Dependants'] },
  { kind: 'own', name: 'phone', read: readPhone, view: <ContactPhone /> },
  { kind: 'text', name: 'notes', label: ['Remarques (facultatif)', 'Notes (optional)'] },
] as const satisfies Questions;

function ContactPhone() {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('phone');
  return (
    <PhoneField
      label={pickLocalized('Téléphone de contact', 'Contact phone')}
      defaultValue={textOf(value)}
      onChange={change}
    />
  );
}

interface MembershipFormSheetProps {
  organisation: CatalogueOrganisationRow;
  offer: CatalogueOfferRow;
}

/** What an organisation asks before it accepts somebody; it closes with the new member's number. */
export function MembershipFormSheet({ organisation, offer }: MembershipFormSheetProps) {
  const pickLocalized = usePickLocalized();
  const p_offer = offer.offer_id;
  return (
    <FormDialog
      name="insurance membership"
      about={p_offer}
      stays
      title={pickLocalized("Formulaire d'adhésion", 'Membership form')}
      saveLabel={pickLocalized('Souscrire', 'Subscribe')}
      questions={questions}
      start={{ dependants: '0' }}
      explain={explainMembership}
      save={async (p_form, { createOnce }) => {
        const { memberNumber } = await createOnce(
          {
            list: membershipsNow,
            rowsOf: (rows) => rows,
            // A request that was refused since then isn't this one.
            isSame: (row) => row.organisation === organisation.name && isRunning(row),
            async create(sent: MembershipForm) {
              const answer = await callAppRpc('subscribe_insurance_offer_form', { p_offer, p_form: sent });
              return { memberNumber: mustBeOk(answer).member_number };
            },
          },
          p_form,
        );
        return memberNumber ?? '';
      }}
    >
      <p>
        {pickLocalized(
          "Ces informations sont envoyées à l'organisme, qui accepte ou refuse votre adhésion.",
          'This information is sent to the organisation, which accepts or declines your membership.',
        )}
      </p>
    </FormDialog>
  );
}
