import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import {
  type AuthorisedPatient,
  authorisedPatientsProvider,
} from '../../../core/account/authorised_patients';
import { foldForSearch } from '../../../core/text/fold_for_search';
import { usePickLocalized } from '../../../core/text/language';
import { nameInitials } from '../../../core/text/names';
import { SearchField } from '../../../core/ui/fields/search_field';
import { ListRow } from '../../../core/ui/lists/list_row';
import { RowColumns } from '../../../core/ui/lists/row_columns';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { Spinner } from '../../../core/ui/pages/spinner';
import { AvailabilityWord } from '../availability/availability_word';
import { useCallAvailability } from '../availability/call_availability';
import { PresenceAvatar } from '../availability/presence_avatar';
import { openCareConversation, useStartConversation } from './start_conversation';

/** The patients of a professional, to write to one of them. */
export function MyPatientsTab() {
  const pickLocalized = usePickLocalized();
  const [text, setText] = useState('');
  const patients = useQuery(authorisedPatientsProvider);
  const wanted = foldForSearch(text.trim());
  return (
    <>
      <SearchField
        label={pickLocalized('Nom du patient…', 'Patient name…')}
        value={text}
        onChange={setText}
      />
      <AsyncContent of={patients}>
        {(all) => <PatientList all={all} isWanted={({ label }) => foldForSearch(label).includes(wanted)} />}
      </AsyncContent>
    </>
  );
}

interface PatientListProps {
  all: readonly AuthorisedPatient[];
  isWanted: (patient: AuthorisedPatient) => boolean;
}

function PatientList({ all, isWanted }: PatientListProps) {
  const pickLocalized = usePickLocalized();
  const availability = useCallAvailability(all.map(({ patientId }) => patientId));
  const conversation = useStartConversation(openCareConversation);
  const shown = all.filter(isWanted);
  if (shown.length === 0) {
    return <EmptyNote>{pickLocalized('Aucun patient autorisé.', 'No authorised patient.')}</EmptyNote>;
  }
  return (
    <RowColumns>
      {shown.map((patient) => {
        const { patientId, label, birthYear } = patient;
        const isAvailable = availability[patientId];
        return (
          <ListRow
            key={patientId}
            leading={
              <PresenceAvatar
                photoPath={null}
                initials={nameInitials(label)}
                radius={20}
                isAvailable={isAvailable}
              />
            }
            title={label}
            subtitle={birthYear && pickLocalized(`Né(e) en ${birthYear}`, `Born in ${birthYear}`)}
            trailing={
              conversation.asked === patient ? <Spinner /> : <AvailabilityWord isAvailable={isAvailable} />
            }
            onPress={() => conversation.start(patient)}
          />
        );
      })}
    </RowColumns>
  );
}
