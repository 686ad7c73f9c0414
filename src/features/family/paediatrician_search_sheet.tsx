import { queryOptions } from '@tanstack/react-query';
import { useState } from 'react';
import IcRoundPerson from '~icons/ic/round-person';
import type { DirectoryRow } from '../../../contract/care_team';
import { callAppRpc } from '../../core/backend/backend';
import { consultationSentence } from '../../core/errors/consultation_error';
import { refusalSentences } from '../../core/errors/refusal';
import { usePage } from '../../core/navigation/page_context';
import { type Language, useLanguage, usePickLocalized } from '../../core/text/language';
import { confirmAction } from '../../core/ui/dialogs/confirm_action';
import { DialogFrame } from '../../core/ui/dialogs/dialog_frame';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { SearchField } from '../../core/ui/fields/search_field';
import { useSearch } from '../../core/ui/fields/use_search';
import { ListRow } from '../../core/ui/lists/list_row';
import { SearchResults } from '../../core/ui/lists/search_results';
import { ProfessionalInfoPanel } from '../pro_dossier/professional_info_panel';

type Doctors = 'PAEDIATRICIANS' | 'ALL';

const searchChildDoctors = (language: Language, doctors: Doctors, text: string) =>
  queryOptions({
    queryKey: ['professional_directory', language, doctors, text],
    queryFn: async () => {
      const { items } = await callAppRpc('professional_directory', {
        p_q: text || null,
        p_profession: 'DOCTOR',
        p_specialty: doctors === 'PAEDIATRICIANS' ? 'PEDIATRICS' : null,
        p_limit: 50,
        p_offset: 0,
        p_lang: language,
      });
      return items ?? [];
    },
  });

const explainRequest = refusalSentences(
  {
    ALREADY_EXISTS: [
      'Une demande attend déjà la réponse de ce médecin.',
      "A request is already awaiting this doctor's answer.",
    ],
  },
  consultationSentence,
);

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
    searchFor: (text) => searchChildDoctors(language, doctors, text),
    pause: 400,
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
      explain: explainRequest,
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
        {(found) =>
          found.map((doctor) => (
            <ListRow
              key={doctor.user_id}
              leading={<IcRoundPerson />}
              title={doctor.name}
              subtitle={<ProfessionalInfoPanel row={{ ...doctor }} />}
              onPress={() => requestChildDoctorFollow(doctor)}
            />
          ))
        }
      </SearchResults>
    </DialogFrame>
  );
}
