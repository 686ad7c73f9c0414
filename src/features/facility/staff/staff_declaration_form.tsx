import { useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import type { StaffRow } from '../../../../contract/dossier/affiliations';
import type {
  DuplicateRow,
  StaffDeclarationFields,
  StaffRegisterRow,
} from '../../../../contract/facility/staff';
import type { StaffDeclarationDetail } from '../../../../contract/facility/staff_declarations';
import { callAppRpc } from '../../../core/backend/backend';
import { FormTask } from '../../../core/form/form_task';
import { explainingClashes, useJoinedChanges } from '../../../core/form/use_joined_changes';
import { usePage } from '../../../core/navigation/page_context';
import { pushView } from '../../../core/navigation/page_stack';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { joinNames, normaliseFamilyName } from '../../../core/text/names';
import { vocabulary } from '../../../core/text/vocabulary';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { BulletList } from '../../../core/ui/lists/bullet_list';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { fieldsOf, typedFields } from './declaration_fields';
import { declarationQuestions, labelOfField } from './declaration_questions';
import { reloadStaff, staffDeclarationProvider, staffRegisterProvider } from './staff';
import { explainStaffRefusal } from './staff_words';

/** Somebody who works at the facility already, though it hasn't declared her. */
export interface Colleague extends StaffRow {
  /** Where she works: approved without it, she would lose the patients whom she cares for. */
  department_id: string | null;
}

interface StaffDeclarationFormProps {
  facilityId: string;
  colleague?: Colleague;
  /** The declaration that is completed; without one somebody is declared. */
  declaration?: StaffDeclarationDetail;
  isTrainee?: boolean;
}

const nameOf = ({ last_name, middle_name, first_name }: StaffDeclarationFields): string =>
  joinNames(last_name, middle_name, first_name);

const isSame = (row: StaffRegisterRow, sent: StaffDeclarationFields): boolean =>
  row.name === nameOf(sent) && row.category === sent.category;

/** What is known of a colleague; her names stand in one line, the last name first. */
function knownOf(colleague: Colleague): Partial<StaffDeclarationFields> {
  const { full_name, license_number, function_title, department_id } = colleague;
  const [last_name = '', ...others] = (full_name ?? '').split(' ');
  return {
    last_name: normaliseFamilyName(last_name),
    middle_name: normaliseFamilyName(others.slice(0, -1).join(' ')),
    first_name: others.at(-1) ?? '',
    professional_number: license_number ?? '',
    function_title: function_title ?? '',
    department_id,
  };
}

/** Declares somebody, or completes her declaration; closes with its id once it has been saved. */
export function StaffDeclarationForm(props: StaffDeclarationFormProps) {
  const { facilityId, colleague, declaration, isTrainee } = props;
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const opened = fieldsOf(
    declaration ?? {
      starts_on: formatIsoDate(localNow()),
      ...(isTrainee && { category: 'TRAINEE', relation_type: 'TRAINEE' }),
      ...(colleague && knownOf(colleague)),
    },
  );
  const join = useJoinedChanges<StaffDeclarationFields>(declaration ? opened : null, (name) => ({
    label: labelOfField(name),
    value: null,
  }));
  const saved = useRef<{ id: string; duplicates?: DuplicateRow[] | null }>(null);
  const saveStaffDeclaration = (p_id: string | null, p: StaffDeclarationFields) =>
    callAppRpc('save_staff_declaration', { p_org: facilityId, p_id, p });

  return (
    <SimplePage
      wide
      title={
        declaration
          ? pickLocalized('Compléter la déclaration', 'Complete the declaration')
          : pickLocalized('Nouvelle déclaration', 'New declaration')
      }
    >
      <FormTask
        name="staff_declaration"
        about={
          declaration?.id ?? colleague?.affiliation_id ?? `${facilityId} ${isTrainee ? 'trainee' : 'staff'}`
        }
        stays
        questions={declarationQuestions}
        start={{ ...opened, facilityId }}
        today={declaration ? undefined : { starts_on: opened.starts_on }}
        submitLabel={pickLocalized('Enregistrer', 'Save')}
        explain={explainingClashes(explainStaffRefusal)}
        save={async ({ facilityId: _, ...answers }, { createOnce }) => {
          const fields = fieldsOf(answers);
          if (declaration) {
            const present = await holders.fetchQuery(staffDeclarationProvider(declaration.id));
            saved.current = await saveStaffDeclaration(
              declaration.id,
              join(typedFields(fields, opened), fieldsOf(present)),
            );
            return;
          }
          saved.current = await createOnce(
            {
              list: staffRegisterProvider(facilityId),
              rowsOf: (rows) => rows,
              isSame,
              create: (sent: StaffDeclarationFields) => saveStaffDeclaration(null, sent),
            },
            fields,
          );
        }}
        onSaved={async () => {
          reloadStaff(holders);
          const duplicates = saved.current?.duplicates ?? [];
          if (duplicates.length > 0) {
            await pushView(<PossibleDuplicates duplicates={duplicates} />, 'dialog');
          }
          page.close(saved.current?.id);
        }}
      />
    </SimplePage>
  );
}

const reasons = vocabulary<DuplicateRow['reason']>(
  {
    SAME_ACCOUNT: ['même compte', 'same account'],
    SAME_NUMBER: ['même numéro professionnel', 'same professional number'],
    SAME_NAME: ['même nom et date de naissance', 'same name and birth date'],
  },
  'SAME_NAME',
);

/** The declaration has been saved all the same. */
function PossibleDuplicates({ duplicates }: { duplicates: DuplicateRow[] }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame
      title={pickLocalized('Doublon possible', 'Possible duplicate')}
      actions={<PrimaryButton label="OK" onPress={() => page.close()} />}
    >
      <p>
        {pickLocalized(
          'Une déclaration en cours ressemble à celle-ci :',
          'An active declaration looks like this one:',
        )}
      </p>
      <BulletList
        empty=""
        lines={duplicates.map(
          ({ name, reference, reason }) => `${name} (${reference}) — ${reasons.label(pickLocalized, reason)}`,
        )}
      />
      <p>
        {pickLocalized(
          'Vérifiez avant de soumettre pour éviter deux identités pour la même personne.',
          'Check before submitting to avoid two identities for one person.',
        )}
      </p>
    </DialogFrame>
  );
}
