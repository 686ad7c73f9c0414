import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineLocalHospital from '~icons/ic/outline-local-hospital';
import IcOutlineMedicalServices from '~icons/ic/outline-medical-services';
import IcOutlineSchool from '~icons/ic/outline-school';
import IcOutlineWorkHistory from '~icons/ic/outline-work-history';
import type { ProfessionalExtras } from '../../../../contract/dossier/professional';
import { workspaceAccessProvider } from '../../../core/account/workspace_access';
import { callAppRpc } from '../../../core/backend/backend';
import { FormMapProvider } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import { FormItems } from '../../../core/form/form_items';
import { createFormMap } from '../../../core/form/form_map';
import { checkForm } from '../../../core/form/form_problems';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { showMessageSnack } from '../../../core/navigation/snack';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { myAffiliationsProvider } from '../affiliations/affiliations';
import { myProfessionalApplicationProvider } from '../applications';
import {
  educationQuestion,
  practiceStartQuestion,
  specialtiesQuestion,
  workplacesQuestion,
} from '../career/career_questions';
import { primarySpecialtyCode } from '../career/specialties';
import {
  careerParams,
  careerValues,
  professionalExtrasProvider,
  professionalProfileErrorMessage,
  withPresentWorkplaces,
} from './professional_profile';
import styles from './professional_profile_editor.module.css';

type Extras = Partial<ProfessionalExtras>;

const ownField: Record<string, string> = { DOCTOR: 'MEDICINE', NURSE: 'NURSING', MIDWIFE: 'MIDWIFERY' };

function careerItems({ profession = '', license_verified, specialties = [] }: Extras): FormItem[] {
  const lockedMain = license_verified === true ? primarySpecialtyCode(specialties) : null;
  const specialtiesSection: FormItem = {
    kind: 'section',
    icon: <IcOutlineMedicalServices />,
    title: ['Spécialités', 'Specialties'],
    items: [specialtiesQuestion(lockedMain)],
  };
  return [
    {
      kind: 'section',
      icon: <IcOutlineWorkHistory />,
      title: ['Expérience', 'Experience'],
      items: [practiceStartQuestion],
    },
    {
      kind: 'section',
      icon: <IcOutlineLocalHospital />,
      title: ['Établissements', 'Facilities'],
      items: [workplacesQuestion(profession === 'PARAMEDIC')],
    },
    ...(profession === 'DOCTOR' ? [specialtiesSection] : []),
    {
      kind: 'section',
      icon: <IcOutlineSchool />,
      title: ['Formation', 'Education'],
      items: [educationQuestion(ownField[profession] ?? null, false)],
    },
  ];
}

/** A professional's experience, workplaces, specialties and diplomas. */
export function ProfessionalProfileEditor() {
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const extras = useQuery(professionalExtrasProvider(language));
  return (
    <SimplePage title={pickLocalized('Mon profil professionnel', 'My professional profile')} wide>
      <AsyncContent of={extras}>
        {(known) => (
          <WithKeptAnswers of="professional_career">
            {(answers) => <CareerForm extras={known} {...answers} />}
          </WithKeptAnswers>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

interface CareerFormProps extends KeptAnswers {
  extras: Extras;
}

function CareerForm({ extras, kept, keptAs }: CareerFormProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const language = useLanguage();
  const [form] = useState(() =>
    createFormMap(careerValues(extras), kept.workplaces ? withPresentWorkplaces(kept, extras) : kept),
  );
  const [isIncomplete, setIncomplete] = useState(false);
  const markSaved = useUnsavedAnswers(form, keptAs);
  const hasProblems = useStore(form.state, ({ problems }) => Object.keys(problems).length > 0);
  const items = careerItems(extras);

  async function saveProfessionalExtras() {
    const isComplete = checkForm(form, items);
    setIncomplete(!isComplete);
    if (!isComplete) return;
    // A facility may have confirmed her since the page was opened, or ended her work there.
    const present = (await callAppRpc('my_professional_extras', { p_lang: language })) ?? extras;
    const params = careerParams(extras.profession, withPresentWorkplaces(form.values(), present));
    showSaved(await callAppRpc('save_professional_extras', { p: params }));
  }

  function showSaved(saved: ProfessionalExtras) {
    holders.setQueryData(professionalExtrasProvider(language).queryKey, saved);
    const { workplaces, education } = careerValues(saved);
    form.change({ workplaces, education, removed_workplaces: undefined });
    markSaved();
    // The file is saved together with the main specialty, which mustn't be the one from before.
    holders.setQueryData(
      myProfessionalApplicationProvider.queryKey,
      (file) => file && { ...file, specialty: primarySpecialtyCode(saved.specialties) ?? file.specialty },
    );
    void holders.invalidateQueries(myProfessionalApplicationProvider);
    void holders.invalidateQueries(myAffiliationsProvider);
    void holders.invalidateQueries(workspaceAccessProvider);
    showMessageSnack(pickLocalized('Profil professionnel enregistré.', 'Professional profile saved.'));
  }

  return (
    <TaskForm
      submitLabel={pickLocalized('Enregistrer', 'Save')}
      onSubmit={saveProfessionalExtras}
      refusal={
        isIncomplete && hasProblems
          ? pickLocalized('Complétez les champs obligatoires.', 'Complete the required fields.')
          : null
      }
      explain={professionalProfileErrorMessage}
    >
      <Numbers {...extras} />
      <FormMapProvider form={form}>
        <FormItems items={items} />
      </FormMapProvider>
    </TaskForm>
  );
}

/** By which the platform and the professional's own body know her. */
function Numbers({ tuvela_number, license_number, license_verified }: Extras) {
  const pickLocalized = usePickLocalized();
  const license = pickLocalized("Numéro d'ordre professionnel", 'Professional licence number');
  const state = license_verified
    ? pickLocalized('vérifié', 'verified')
    : pickLocalized('en attente de vérification', 'pending verification');
  return (
    <div>
      <ListRow
        leading={<IcOutlineBadge />}
        title={labelled(pickLocalized, ['Identifiant Tuvela', 'Tuvela ID'], tuvela_number ?? '—')}
        subtitle={
          license_number
            ? labelled(pickLocalized, license, `${license_number} (${state})`)
            : pickLocalized(
                "Numéro d'ordre professionnel : non renseigné",
                'Professional licence number: not provided',
              )
        }
      />
      <p className={styles.note}>
        {pickLocalized(
          "L'identifiant Tuvela est interne à la plateforme : ce n'est pas un numéro délivré par un ordre professionnel.",
          'The Tuvela ID is internal to the platform: it is not a number issued by a professional body.',
        )}
      </p>
    </div>
  );
}
