import { useQuery, useQueryClient } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { mustBeOk } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { SelectField } from '../../../core/ui/fields/select_field';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { insuranceCatalogProvider } from '../catalogue/insurance_catalog';
import { explainMembership, isRunning, membershipsNow } from './insurance_overview';

const questions = [
  { kind: 'own', name: 'organisation', read: textOf, view: <OrganisationField /> },
  { kind: 'text', name: 'number', label: ["Numéro d'adhérent", 'Member number'] },
] as const satisfies Questions;

function OrganisationField() {
  const pickLocalized = usePickLocalized();
  const catalogue = useQuery(insuranceCatalogProvider);
  const { value, change } = useFormField('organisation');
  return (
    <AsyncContent of={catalogue}>
      {(organisations) => (
        <SelectField
          label={pickLocalized('Organisme', 'Organisation')}
          hint={pickLocalized('Choisissez', 'Choose')}
          options={organisations.map(({ org_id, name }) => ({ value: org_id, label: name }))}
          value={textOf(value) || null}
          onChange={change}
        />
      )}
    </AsyncContent>
  );
}

/** For who is a member already of an organisation that is on Tuvela; it closes with true. */
export function LinkMembershipSheet() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  return (
    <FormDialog
      name="insurance link"
      about={null}
      title={pickLocalized(
        "Je suis déjà adhérent d'un organisme Tuvela",
        "I'm already a member of a Tuvela organisation",
      )}
      saveLabel={pickLocalized("Envoyer à l'organisme", 'Send to the organisation')}
      questions={questions}
      isReady={({ organisation, number }) => organisation !== '' && number.length >= 3}
      explain={explainMembership}
      save={async function linkExistingMembership({ organisation, number }, { createOnce }) {
        const organisations = await holders.ensureQueryData(insuranceCatalogProvider);
        const name = organisations.find(({ org_id }) => org_id === organisation)?.name;
        await createOnce(
          {
            list: membershipsNow,
            rowsOf: (rows) => rows,
            isSame: (row, sent) =>
              row.organisation === name && row.memberNumber === sent.p_member_number && isRunning(row),
            create: async (sent: { p_org: string; p_member_number: string }) =>
              mustBeOk(await callAppRpc('link_existing_insurance', { ...sent, p_form: {} })),
          },
          { p_org: organisation, p_member_number: number },
        );
        showMessageSnack(
          pickLocalized(
            "Demande envoyée : l'organisme va confirmer votre couverture.",
            'Request sent: the organisation will confirm your coverage.',
          ),
        );
        return true;
      }}
    >
      <p>
        {pickLocalized(
          "Choisissez votre mutuelle, assurance ou association et donnez votre numéro d'adhérent : l'organisme confirme votre prise en charge.",
          'Choose your mutual, insurer or association and enter your member number: the organisation confirms your coverage.',
        )}
      </p>
    </FormDialog>
  );
}
