import { useQuery } from '@tanstack/react-query';
import IcRoundPayments from '~icons/ic/round-payments';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { labelled } from '../../core/text/wording';
import { lapsedFollowsProvider, rememberLapses } from '../../features/care_team/lapsed_follows';
import type { PatientLines } from './patient_news';

/** Nothing else says that the month is over for which a private doctor was paid; she may still read the record. */
export function useLapsedFollow(): PatientLines {
  const pickLocalized = usePickLocalized();
  const { data = [], isLoading } = useQuery(lapsedFollowsProvider);
  return {
    isLoading,
    lines: data.map(({ doctor_name }) => ({
      icon: <IcRoundPayments />,
      tone: 'orange',
      title: labelled(pickLocalized, ['Mois payé terminé', 'Paid month over'], doctor_name),
      subtitle: pickLocalized(
        'Suivi privé : payez le mois suivant',
        'Private follow-up: pay for the next month',
      ),
      opens: () => {
        void rememberLapses(data);
        void push('/choose-doctor');
      },
    })),
  };
}
