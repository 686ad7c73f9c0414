import { useState } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { DirectoryRow } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import { usePage } from '../../core/navigation/page_context';
import { useLanguage, usePickLocalized } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { SearchField } from '../../core/ui/fields/search_field';
import { useSearch } from '../../core/ui/fields/use_search';
import { SearchResults } from '../../core/ui/lists/search_results';
import { DoctorRow } from '../care_team/doctor_row';
import { explainFollowRequest } from '../care_team/follow_request_sentences';
import { hasFoundNobody, professionalDirectory } from '../care_team/professional_directory';

type Doctors = 'PAEDIATRICIANS' | 'ALL';

interface PaediatricianSearchSheetProps {
  patientId: string;
  childName: string;
}

/** Finds the doctor who is to follow a child; closes with true once she has been asked. */
export function PaediatricianSearchSheet({ patientId, childName }: PaediatricianSearchSheetProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const language = useLanguage();
  const [doctors, setDoctors] = useState<Doctors>('PAEDIATRICIANS');
  const search = useSearch({
    searchFor: (text) =>
      professionalDirectory(text, {
        p_specialty: doctors === 'PAEDIATRICIANS' ? 'PEDIATRICS' : null,
        p_limit: 50,
        p_lang: language,
      }),
    pause: 400,
    isEmpty: hasFoundNobody,
  });

  async function requestChildDoctorFollow({ user_id, name }: DirectoryRow) {
    const isSent = await confirmAction({
      title: pickLocalized(
        `Demander à ${name} de suivre ${childName} comme médecin principal ?`,
        `Ask ${name} to follow ${childName} as main doctor?`,
      ),
      text: pickLocalized(
        "Le médecin reçoit la demande et l'accepte ou la refuse. S'il accepte, il voit le dossier de l'enfant ; vous êtes prévenu.",
        "The doctor receives the request and accepts or declines it. If accepted, the doctor can see the child's record; you are notified.",
      ),
      confirmLabel: pickLocalized('Envoyer la demande', 'Send the request'),
      act: () =>
        callAppRpc('request_child_doctor_follow', {
          p_patient: patientId,
          p_doctor: user_id,
          p_kind: 'GENERAL',
          p_message: pickLocalized('Suivi pédiatrique de mon enfant', 'Paediatric follow-up of my child'),
        }),
      explain: explainFollowRequest,
    });
    if (isSent) page.close(true);
  }

  return (
    <DialogFrame isTall title={pickLocalized('Déclarer le pédiatre', 'Declare the paediatrician')}>
      <SearchField {...search.field} label={pickLocalized('Nom du pédiatre', "Paediatrician's name")} />
      <ChoiceChips<Doctors>
        isLabelHidden
        label={pickLocalized('Médecins', 'Doctors')}
        options={[
          { value: 'PAEDIATRICIANS', label: pickLocalized('Pédiatres', 'Paediatricians') },
          { value: 'ALL', label: pickLocalized('Tous les médecins', 'All doctors') },
        ]}
        value={doctors}
        onChange={setDoctors}
      />
      <SearchResults of={search} empty={pickLocalized('Aucun médecin trouvé.', 'No doctor found.')}>
        {({ doctors: found }) =>
          found.map((doctor) => (
            <DoctorRow
              key={doctor.user_id}
              doctor={doctor}
              trailing={<IcRoundChevronRight aria-hidden="true" />}
              onPress={() => requestChildDoctorFollow(doctor)}
            />
          ))
        }
      </SearchResults>
    </DialogFrame>
  );
}
