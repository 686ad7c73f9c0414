import { useState } from 'react';
import { useOnboardingState } from '../../../core/account/onboarding';
import { usePickLocalized } from '../../../core/text/language';
import { SegmentedChoice } from '../../../core/ui/fields/segmented_choice';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { DirectorySearchPanel } from './directory_search_panel';
import { MyPatientsTab } from './my_patients_tab';

/** Whom to write to: professionals write to their patients too. */
export function NewConversationPage() {
  const pickLocalized = usePickLocalized();
  const isPatient = useOnboardingState()?.isPatient ?? true;
  const [segment, setSegment] = useState<'patients' | 'directory'>('patients');
  return (
    <SimplePage title={pickLocalized('Nouvelle conversation', 'New conversation')} wide>
      {!isPatient && (
        <SegmentedChoice
          label={pickLocalized('À qui écrire', 'Whom to write to')}
          options={[
            { value: 'patients', label: pickLocalized('Mes patients', 'My patients') },
            { value: 'directory', label: pickLocalized('Annuaire', 'Directory') },
          ]}
          value={segment}
          onChange={setSegment}
        />
      )}
      {isPatient || segment === 'directory' ? <DirectorySearchPanel /> : <MyPatientsTab />}
    </SimplePage>
  );
}
