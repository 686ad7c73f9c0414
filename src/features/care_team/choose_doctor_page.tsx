import { useQueryClient } from '@tanstack/react-query';
import { Activity, useState } from 'react';
import IcRoundEmergency from '~icons/ic/round-emergency';
import type { FollowKind } from '../../../contract/care_team';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { ChoiceChips } from '../../core/ui/fields/choice_chips';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { OwnRecord } from '../../core/ui/pages/own_record';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { DoctorSearch } from './doctor_search';
import { followKinds, renewMyDoctors } from './follow_requests';
import { GeneralDoctorProposal } from './general_doctor_proposal';
import { MyFollowRequestsSection } from './my_follow_requests_section';

/** Where a patient asks doctors to follow her. */
export function ChooseDoctorPage() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const [kind, setKind] = useState<FollowKind>('GENERAL');
  const isGeneral = kind === 'GENERAL';
  return (
    <SimplePage
      title={pickLocalized('Ajouter un médecin', 'Add a doctor')}
      action={{
        label: pickLocalized('Urgence', 'Emergency'),
        icon: <IcRoundEmergency />,
        danger: true,
        onPress: () => void push('/emergency'),
      }}
      onRefresh={() => renewMyDoctors(holders)}
      wide
    >
      <OwnRecord>
        <MyFollowRequestsSection />
        <ChoiceChips<FollowKind>
          isLabelHidden
          label={pickLocalized('Type de suivi', 'Kind of follow-up')}
          options={[
            { value: 'GENERAL', label: pickLocalized('Généraliste', 'General') },
            { value: 'PRIVATE', label: pickLocalized('Médecin privé', 'Private doctor') },
            { value: 'SPECIALIST', label: pickLocalized('Spécialiste', 'Specialist') },
            { value: 'CONSULTANT', label: 'Consultant' },
          ]}
          value={kind}
          onChange={setKind}
        />
        {/* A proposal still waits for its answer when she has looked at the other kinds. */}
        <Activity mode={isGeneral ? 'visible' : 'hidden'}>
          <GeneralDoctorProposal />
        </Activity>
        {isGeneral ? (
          <SectionTitle
            title={pickLocalized('Ou choisissez vous-même un médecin :', 'Or choose a doctor yourself:')}
          />
        ) : (
          <>
            <SectionTitle title={followKinds.label(pickLocalized, kind)} />
            <p>
              {pickLocalized(
                'Choisissez un médecin et envoyez votre demande : le médecin accepte ou refuse, en motivant sa réponse.',
                'Choose a doctor and send your request: the doctor accepts or declines, with a reason.',
              )}
            </p>
          </>
        )}
        <DoctorSearch kind={kind} />
      </OwnRecord>
    </SimplePage>
  );
}
