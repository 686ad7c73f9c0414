/*
 * Builds the signature section that closes an organisation's application: a declaration in the
 * manager's name, a typed signature, a position and a consent. The expected name is not stored
 * here but put together from the `manager` part of the same answers, so the step with the managers
 * has to come earlier. The view and the problem check share one question object, which keeps what
 * is shown and what is enforced the same.
 */
import IcOutlineDraw from '~icons/ic/outline-draw';
import type { JsonMap } from '../../../core/backend/json_map';
import { useFormResult } from '../../../core/form/form_field';
import type { FormItem, TextQuestion } from '../../../core/form/form_item';
import { mapAt } from '../../../core/form/form_map';
import { problemsIn } from '../../../core/form/form_problems';
import { textOf } from '../../../core/form/text_answer';
import { TypedField } from '../../../core/form/typed_field';
import { foldForSearch } from '../../../core/text/fold_for_search';
import { usePickLocalized } from '../../../core/text/language';
import { joinNames } from '../../../core/text/names';
import { functionTitles } from './shared_questions';

function managerFullName(form: JsonMap): string {
  const { last_name, middle_name, first_name } = mapAt(form, ['manager']);
  return joinNames(textOf(last_name), textOf(middle_name), textOf(first_name));
}

/** Many keyboards hide their accents. */
const folded = (name: string) => foldForSearch(joinNames(name));

const signatoryQuestion: TextQuestion = {
  kind: 'text',
  name: 'signatory_name',
  label: ['Nom complet du gérant (signature)', "Manager's full name (signature)"],
  required: true,
  // Both names are folded before they are compared, but the message shows the manager's name as it
  // was entered. The check reads the current answers, so a later correction of the manager's name
  // makes an earlier signature fail until it is typed again.
  check(name, values) {
    const manager = managerFullName(values);
    return folded(name) === folded(manager)
      ? null
      : [`Écrivez le nom complet du gérant : ${manager}`, `Write the manager's full name: ${manager}`];
  },
};

/** What the manager signs. */
export const organisationDeclarationSection: FormItem = {
  kind: 'section',
  icon: <IcOutlineDraw />,
  title: 'Signature',
  items: [
    {
      kind: 'own',
      view: <Declaration />,
      // The signature field is drawn inside the view and is not among the section's items, so its
      // rules have to be reported from here.
      problems: (values) => problemsIn([signatoryQuestion], values),
    },
    {
      kind: 'choice',
      name: 'signatory_function',
      label: ['Fonction', 'Position'],
      required: true,
      options: functionTitles,
      other: true,
    },
    {
      kind: 'consent',
      name: 'signature_certified',
      label: [
        "Je certifie l'exactitude des informations et des documents fournis.",
        'I certify that the information and documents provided are accurate.',
      ],
      required: true,
    },
  ],
};

function Declaration() {
  const pickLocalized = usePickLocalized();
  const manager = useFormResult(managerFullName);
  // The dash stands only in the sentence while no manager is named; the hint below gets the name
  // itself.
  const name = manager || '—';
  return (
    <>
      <p>
        {pickLocalized(
          `Je soussigné(e), ${name}, gérant(e) de la structure, demande l'inscription de la structure sur Tuvela RDC.`,
          `I, the undersigned ${name}, manager of the organisation, request its registration on Tuvela RDC.`,
        )}
      </p>
      <TypedField {...signatoryQuestion} hint={manager} />
    </>
  );
}
