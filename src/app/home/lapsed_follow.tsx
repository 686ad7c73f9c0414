import { useQuery } from '@tanstack/react-query';
import IcRoundPayments from '~icons/ic/round-payments';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { labelled } from '../../core/text/wording';
import { lapsedFollowsProvider, rememberLapses } from '../../features/care_team/lapsed_follows';
import type { PatientLines } from './patient_news';

/** A private doctor follows nobody any more whose paid month is over, and nothing else says so. */
export function useLapsedFollow(): PatientLines {
  const pickLocalized = usePickLocalized();
  const { data = [], isLoading } = useQuery(lapsedFollowsProvider);
  return {
    isLoading,
    lines: data.map(({ doctor_name }) => ({
      icon: <IcRoundPayments />,
      tone: 'orange',
      title: labelled(pickLocalized, ['Suivi privé terminé', 'Private follow-up ended'], doctor_name),
      subtitle: pickLocalized(
        'Le mois payé est fini : payez le suivant',
        'The paid month is over: pay the next one',
      ),
      opens: () => {
        void rememberLapses(data);
        void push('/choose-doctor');
      },
    })),
  };
}
