import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import { homeSummaryProvider } from '../../core/account/home_summary';
import { callAppRpc } from '../../core/backend/backend';
import { FormMapProvider } from '../../core/form/form_field';
import { FormItems } from '../../core/form/form_items';
import { createFormMap } from '../../core/form/form_map';
import { checkForm } from '../../core/form/form_problems';
import { useKeptAnswers, useUnsavedAnswers } from '../../core/form/unsaved_answers';
import { usePage } from '../../core/navigation/page_context';
import { popOrGo, pushView } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { joinNames } from '../../core/text/names';
import { TextButton } from '../../core/ui/buttons/text_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { SectionCard } from '../../core/ui/lists/section_card';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { TaskForm } from '../../core/ui/pages/task_form';
import { NameChangeDialog } from './name_change_dialog';
import {
  changedWeight,
  type PersonalInformation,
  personalInfoParams,
  personalInformationProvider,
  personalValues,
  recordWeight,
} from './personal_information';
import { personalItems } from './personal_items';

const keptAs = 'personal_information';

/** Lets somebody keep up to date what others need to reach her and to treat her. */
export function PersonalInformationPage() {
  const pickLocalized = usePickLocalized();
  const information = useQuery(personalInformationProvider);
  const kept = useKeptAnswers(keptAs);
  return (
    <SimplePage title={pickLocalized('Informations personnelles', 'Personal information')}>
      <AsyncContent of={information}>
        {(known) =>
          kept && (
            <>
              <OwnName known={known} />
              <PersonalForm known={known} kept={kept} />
            </>
          )
        }
      </AsyncContent>
    </SimplePage>
  );
}

interface KnownProps {
  known: PersonalInformation;
}

function OwnName({ known: { profile, pendingName } }: KnownProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { last_name = '', middle_name = '', first_name = '' } = profile ?? {};
  const names = { last: last_name ?? '', middle: middle_name ?? '', first: first_name ?? '' };
  async function requestNameChange() {
    if (await pushView<true>(<NameChangeDialog names={names} />, 'dialog')) {
      void holders.invalidateQueries(personalInformationProvider);
    }
  }
  return (
    <SectionCard
      icon={<IcOutlineBadge />}
      title={pickLocalized('Nom, postnom et prénom', 'Last name, middle name and first name')}
    >
      <strong>{joinNames(names.last.toUpperCase(), names.middle.toUpperCase(), names.first)}</strong>
      {pendingName ? (
        <InfoNote icon={<IcRoundHourglassTop />} tone="orange">
          {pickLocalized(
            'Demande de changement de nom en cours de vérification : ',
            'Name change request being checked: ',
          ) + pendingName}
        </InfoNote>
      ) : (
        <div>
          <TextButton
            label={pickLocalized('Demander une modification du nom', 'Request a name change')}
            onPress={requestNameChange}
          />
        </div>
      )}
    </SectionCard>
  );
}

function PersonalForm({ known, kept }: KnownProps & { kept: ReturnType<typeof personalValues> }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { patient } = known;
  const [shown] = useState(() => personalValues(known));
  const [form] = useState(() => createFormMap(shown, kept));
  const [items] = useState(() => personalItems(patient !== null, Boolean(patient?.blood_group_verified_at)));
  const [refusal, setRefusal] = useState<string | null>(null);
  // A try after a lost answer is the same reading, unless she has corrected it.
  const [readings] = useState(() => new Map<number, string>());
  const markSaved = useUnsavedAnswers(form, keptAs);

  async function savePersonalInformation() {
    setRefusal(null);
    if (!checkForm(form, items)) return;
    const answers = form.values();
    await callAppRpc('update_my_personal_info', personalInfoParams(answers));
    const weight = changedWeight(answers, shown);
    if (patient && weight !== null) {
      const clientId = readings.get(weight) ?? crypto.randomUUID();
      readings.set(weight, clientId);
      if ((await recordWeight(patient.id, weight, clientId)) !== null) {
        setRefusal(
          pickLocalized(
            "Le poids n'a pas été accepté. Valeur impossible : vérifiez la saisie.",
            'The weight was not accepted. Impossible value: please check your entry.',
          ),
        );
        return;
      }
    }
    markSaved(answers);
    void holders.invalidateQueries(homeSummaryProvider);
    showMessageSnack(pickLocalized('Modifications enregistrées', 'Changes saved'));
    popOrGo(page, '/profile');
  }

  return (
    <TaskForm
      submitLabel={pickLocalized('Enregistrer', 'Save')}
      refusal={refusal}
      onSubmit={savePersonalInformation}
    >
      <FormMapProvider form={form}>
        <FormItems items={items} />
      </FormMapProvider>
    </TaskForm>
  );
}
