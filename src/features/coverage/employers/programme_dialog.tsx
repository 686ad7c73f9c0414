import { useQueryClient } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePickLocalized } from '../../../core/text/language';
import { insurerProgrammesProvider } from './employers';

const questions = [
  { kind: 'text', name: 'employer_name', label: ['Entreprise', 'Company'] },
  {
    kind: 'text',
    name: 'premium_terms',
    label: ['Cotisations et conditions', 'Premiums and terms'],
    lines: 2,
    note: [
      "Le gestionnaire de l'entreprise se désigne ensuite depuis le programme.",
      'The company manager is then designated from the programme.',
    ],
  },
] as const satisfies Questions;

const explainProgramme = refusalSentences({
  FIELDS_MISSING: ["Écrivez le nom de l'entreprise.", 'Write the name of the company.'],
});

/** Begins to cover the employees of a company. */
export function ProgrammeDialog({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const list = insurerProgrammesProvider(organisationId);
  return (
    <FormDialog
      name="employer_programme"
      about={organisationId}
      title={pickLocalized('Programme employeur', 'Employer programme')}
      saveLabel={pickLocalized('Créer', 'Create')}
      questions={questions}
      explain={explainProgramme}
      save={async function createEmployerProgramme(p, { createOnce }) {
        await createOnce(
          {
            list,
            rowsOf: (rows) => rows,
            isSame: (row, sent) => row.employer_name === sent.employer_name,
            create: (sent: typeof p) =>
              callAppRpc('create_employer_program', { p_org: organisationId, p: sent }),
          },
          p,
        );
        await holders.invalidateQueries(list);
      }}
    />
  );
}
