import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { FacilityIdentityRow, FacilityProfileField } from '../../../../contract/facility/facilities';
import { callAppRpc } from '../../../core/backend/backend';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { explainingClashes, useJoinedChanges } from '../../../core/form/use_joined_changes';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { Card } from '../../../core/ui/lists/card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import { SideBySide } from '../../../core/ui/pages/side_by_side';
import type { FacilityTabProps } from './console_tab';
import { facilityDashboardProvider, profileOf } from './facility_dashboard';

const questions = [
  { kind: 'text', name: 'trade_name', label: ["Nom d'usage", 'Trade name'] },
  { kind: 'text', name: 'address', label: ['Adresse', 'Address'] },
  { kind: 'text', name: 'province', label: 'Province' },
  { kind: 'text', name: 'city', label: ['Ville ou territoire', 'City or territory'] },
  { kind: 'anyPhone', name: 'phone', label: ['Téléphone officiel', 'Official phone'], autoComplete: 'off' },
  { kind: 'email', name: 'email', label: ['E-mail officiel', 'Official email'], autoComplete: 'off' },
  { kind: 'text', name: 'opening_hours', label: ['Horaires', 'Opening hours'], lines: 3 },
  {
    kind: 'text',
    name: 'operational_info',
    label: ['Informations opérationnelles', 'Operational information'],
    lines: 3,
  },
] as const satisfies Questions;

const describe = (name: FacilityProfileField, value: string) => ({
  label: questions.find((question) => question.name === name)?.label ?? name,
  value,
});

/** Who the facility is, and what its managers can change of that. */
export function FacilityIdentityTab({ facilityId }: FacilityTabProps) {
  const dashboard = useQuery(facilityDashboardProvider(facilityId));
  // After each save the form begins anew with what has been saved.
  const [round, setRound] = useState(0);
  return (
    <PageBody wide>
      <AsyncContent of={dashboard}>
        {({ organization }) =>
          organization && (
            <SideBySide
              beside={
                <ProfileForm
                  key={round}
                  facilityId={facilityId}
                  organisation={organization}
                  onSaved={() => setRound(round + 1)}
                />
              }
            >
              <Identity organisation={organization} />
            </SideBySide>
          )
        }
      </AsyncContent>
    </PageBody>
  );
}

function Identity({ organisation }: { organisation: FacilityIdentityRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { legal_name, internal_code, type, registration_number, status, created_at } = organisation;
  const lines: [label: string, value: string][] = [
    [pickLocalized('Nom officiel', 'Legal name'), legal_name],
    [pickLocalized('Identifiant interne', 'Internal ID'), internal_code ?? '—'],
    ['Type', type],
    [pickLocalized("N° d'enregistrement", 'Registration no.'), registration_number ?? '—'],
    [pickLocalized('Statut', 'Status'), status],
    [pickLocalized('Créé le', 'Created on'), format.date(created_at)],
  ];
  return (
    <>
      <Card>
        {lines.map(([label, value]) => (
          <LabelValueLine key={label} label={label} value={value} />
        ))}
      </Card>
      <p>
        {pickLocalized(
          "Le nom officiel, le numéro d'enregistrement et le statut ne changent qu'à travers le circuit de vérification ; remplir ce formulaire ne vaut pas approbation.",
          'Legal name, registration number and status only change through the verification process; filling in this form is not an approval.',
        )}
      </p>
    </>
  );
}

interface ProfileFormProps extends FacilityTabProps {
  organisation: FacilityIdentityRow;
  onSaved: () => void;
}

function ProfileForm({ facilityId, organisation, onSaved }: ProfileFormProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [start] = useState(() => profileOf(organisation));
  const join = useJoinedChanges(start, describe);
  return (
    <FormTask
      name="facility_profile"
      about={facilityId}
      submitLabel={pickLocalized('Enregistrer', 'Save')}
      questions={questions}
      start={start}
      explain={explainingClashes()}
      save={async (typed) => {
        const dashboard = facilityDashboardProvider(facilityId);
        const { organization } = await holders.fetchQuery(dashboard);
        const p = join(typed, profileOf(organization));
        await callAppRpc('update_facility_profile', { p_org: facilityId, p });
        // The form begins anew with it, whether or not anything can be read now.
        holders.setQueryData(
          dashboard.queryKey,
          (known) =>
            known && { ...known, organization: known.organization && { ...known.organization, ...p } },
        );
      }}
      onSaved={() => {
        showMessageSnack(pickLocalized('Informations enregistrées.', 'Information saved.'));
        onSaved();
      }}
    />
  );
}
