import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundChildCare from '~icons/ic/round-child-care';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundPerson from '~icons/ic/round-person';
import { keptFamilyProvider } from '../../core/account/kept_family';
import { useOnboardingState } from '../../core/account/onboarding';
import { displayName } from '../../core/account/represented_patients';
import { usePage } from '../../core/navigation/page_context';
import { push } from '../../core/navigation/page_stack';
import { tellInAddress } from '../../core/navigation/tell_in_address';
import { usePickLocalized } from '../../core/text/language';
import { useWording, type Wording } from '../../core/text/wording';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { OwnRecord } from '../../core/ui/pages/own_record';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { useBriefWait } from '../../core/ui/pages/use_brief_wait';

/** Whom a doctor is asked for. */
export interface ForWhomChosen {
  patientId: string | null;
  /** None when it is for whoever asks. */
  childName: string | undefined;
}

interface ForWhomProps {
  /** Whom the address names. */
  named: string | null;
  at: '/consult-now' | '/appointment-book';
  title: Wording;
  children: (chosen: ForWhomChosen) => ReactNode;
}

/**
 * Whoever has children first says for whom it is: the doctor reads the age and the allergies of that person, and
 * prescribes for her. Then the address says so too.
 */
export function ForWhom({ named, at, title, children }: ForWhomProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const page = usePage();
  const account = useOnboardingState();
  const ownId = account?.patientId ?? null;
  const family = useQuery(keptFamilyProvider);
  const [chosen, setChosen] = useState(named);
  const represented = family.data?.data.filter(({ status }) => status === 'VERIFIED');
  const child = represented?.find(({ patient_id }) => patient_id === chosen);
  const isForOther = chosen != null && chosen !== ownId;
  // The request would be refused once a doctor and an hour are chosen.
  const isForNobody = chosen == null && represented?.length === 0 && account?.patientId === null;
  // Nobody asks a doctor before she has read for whom.
  const isNameComing = useBriefWait(isForOther && family.isPending);

  if (!isNameComing && !isForNobody && (chosen != null || represented?.length === 0)) {
    const name = child ? displayName(child) : pickLocalized('un enfant', 'a child');
    return children({ patientId: chosen ?? ownId, childName: isForOther ? name : undefined });
  }
  const choose = (id: string) => {
    setChosen(id);
    // Below the page for a child lies the child's own.
    tellInAddress(page, `${at}?patient=${id}${id === ownId ? '' : '&acting'}`);
  };
  return (
    <SimplePage
      title={text(title)}
      action={{
        label: pickLocalized('Urgence', 'Emergency'),
        icon: <IcRoundEmergency />,
        danger: true,
        onPress: () => void push('/emergency'),
      }}
    >
      <AsyncContent of={{ ...family, data: represented }}>
        {(people) =>
          isForNobody ? (
            <OwnRecord />
          ) : (
            <>
              <SectionTitle title={pickLocalized('Pour qui ?', 'Who is it for?')} />
              {ownId && (
                <ListRow
                  leading={<IcRoundPerson />}
                  title={pickLocalized('Pour moi', 'For me')}
                  trailing={<IcRoundChevronRight aria-hidden="true" />}
                  onPress={() => choose(ownId)}
                />
              )}
              {people.map((each) => (
                <ListRow
                  key={each.patient_id}
                  leading={<IcRoundChildCare />}
                  title={pickLocalized(`Pour ${displayName(each)}`, `For ${displayName(each)}`)}
                  trailing={<IcRoundChevronRight aria-hidden="true" />}
                  onPress={() => choose(each.patient_id)}
                />
              ))}
            </>
          )
        }
      </AsyncContent>
    </SimplePage>
  );
}
