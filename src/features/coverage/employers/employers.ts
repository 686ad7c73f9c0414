import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../../core/backend/backend';
import { mustHold, requireJsonMap } from '../../../core/backend/json_map';
import { refusalSentences } from '../../../core/errors/refusal';

export const insurerProgrammesProvider = (organisationId: string) =>
  queryOptions({
    queryKey: ['insurer_employer_programs', organisationId],
    queryFn: async () =>
      mustHold((await callAppRpc('insurer_employer_programs', { p_org: organisationId })) ?? [], {
        id: 'string',
        employer_name: 'string',
      }),
    staleTime: 0,
  });

/** What the signed-in person looks after for her company. */
export const managedProgrammesProvider = queryOptions({
  queryKey: ['my_employer_programs'],
  queryFn: async () =>
    mustHold((await callAppRpc('my_employer_programs')) ?? [], { id: 'string', employer_name: 'string' }),
  staleTime: 0,
});

export const programmeProvider = (programmeId: string) =>
  queryOptions({
    queryKey: ['employer_program_view', programmeId],
    queryFn: async () =>
      requireJsonMap(await callAppRpc('employer_program_view', { p_program: programmeId })),
    staleTime: 0,
  });

export const explainEmployee = refusalSentences({
  ALREADY_EXISTS: ['Ce matricule existe déjà.', 'This employee ID already exists.'],
  FIELDS_MISSING: ['Écrivez le matricule et le nom complet.', 'Write the employee ID and the full name.'],
});
