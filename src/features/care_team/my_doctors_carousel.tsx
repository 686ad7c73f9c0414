import { useQuery } from '@tanstack/react-query';
import { type UIEvent, useState } from 'react';
import IcRoundAdd from '~icons/ic/round-add';
import IcRoundChat from '~icons/ic/round-chat';
import IcRoundEvent from '~icons/ic/round-event';
import { accountKindBadge } from '../../core/account/account_kinds';
import { useOnboardingState } from '../../core/account/onboarding';
import { goTo, push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { nameInitials } from '../../core/text/names';
import buttons from '../../core/ui/buttons/button_pair.module.css';
import { TonalButton } from '../../core/ui/buttons/tonal_button';
import { WhatAbout } from '../../core/ui/buttons/what_about';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { Card } from '../../core/ui/lists/card';
import { IconTile } from '../../core/ui/lists/icon_tile';
import { KeptRoom } from '../../core/ui/pages/kept_room';
import { ConnectService } from '../connect/messages/connect_service';
import { useStartConversation } from '../connect/new_conversation/start_conversation';
import { type CareDoctor, careRoleLabel, myCareDoctorsProvider } from './care_doctors';
import styles from './my_doctors_carousel.module.css';

/** The patient's doctors, one beside the other. */
export function MyDoctorsCarousel() {
  const read = useQuery(myCareDoctorsProvider);
  return (
    <KeptRoom of={read} name="my_doctors" usualHeight={180}>
      {read.data && (read.data.length > 0 ? <Doctors doctors={read.data} /> : <NoDoctor />)}
    </KeptRoom>
  );
}

function Doctors({ doctors }: { doctors: CareDoctor[] }) {
  const [page, setPage] = useState(0);
  const follow = ({ currentTarget: { scrollLeft, scrollWidth } }: UIEvent<HTMLElement>) =>
    setPage(Math.round((scrollLeft / scrollWidth) * doctors.length));
  return (
    <div>
      <ul className={styles.strip} onScroll={follow}>
        {doctors.map((doctor) => (
          <li key={doctor.memberUserId} className={styles.page}>
            <DoctorCard doctor={doctor} />
          </li>
        ))}
      </ul>
      {doctors.length > 1 && (
        <div className={styles.dots} aria-hidden="true">
          {doctors.map(({ memberUserId }, index) => (
            <span key={memberUserId} className={index === page ? styles.current : styles.dot} />
          ))}
        </div>
      )}
    </div>
  );
}

function DoctorCard({ doctor }: { doctor: CareDoctor }) {
  const pickLocalized = usePickLocalized();
  const patientId = useOnboardingState()?.patientId;
  const { memberUserId, fullName, careRole, specialtyFr, specialtyEn, photoPath, organization } = doctor;
  const conversation = useStartConversation((ownId: string) => {
    const subject = pickLocalized('Échange avec mon médecin', 'Conversation with my doctor');
    return ConnectService.startCareConversation(ownId, memberUserId, subject);
  });
  const specialty = pickLocalized(specialtyFr, specialtyEn);
  return (
    <div className={styles.card}>
      <PersonAvatar photoPath={photoPath} initials={nameInitials(fullName)} radius={34} tone="teal" />
      <div className={styles.texts}>
        <h3 className={styles.name}>{fullName}</h3>
        <p className={styles.role}>
          {[careRoleLabel(pickLocalized, careRole), specialty].filter(Boolean).join(' • ')}
        </p>
        {organization && <p>{organization}</p>}
      </div>
      <WhatAbout value={fullName}>
        <div className={`${styles.buttons} ${buttons.pair}`}>
          <TonalButton
            icon={<IcRoundChat />}
            label={pickLocalized('Écrire', 'Message')}
            busy={conversation.asked !== undefined}
            onPress={patientId ? () => conversation.start(patientId) : undefined}
          />
          <TonalButton
            icon={<IcRoundEvent />}
            label={pickLocalized('RDV', 'Book')}
            onPress={() => goTo('/appointments')}
          />
        </div>
      </WhatAbout>
    </div>
  );
}

function NoDoctor() {
  const pickLocalized = usePickLocalized();
  return (
    <Card>
      <div className={styles.none}>
        <IconTile icon={accountKindBadge('DOCTOR').icon} tone="teal" size={48} />
        <div className={styles.texts}>
          <h3 className={styles.name}>{pickLocalized("Il n'y a aucun médecin", 'There is no doctor')}</h3>
          <p>
            {pickLocalized(
              'Touchez « Ajouter » pour choisir votre médecin.',
              'Tap “Add” to choose your doctor.',
            )}
          </p>
        </div>
      </div>
      <TonalButton
        icon={<IcRoundAdd />}
        label={pickLocalized('Ajouter', 'Add')}
        onPress={() => push('/choose-doctor')}
      />
    </Card>
  );
}
