import { useQuery } from '@tanstack/react-query';
import { aboutSamePatient } from '../../core/account/active_patient';
import { useOnboardingState } from '../../core/account/onboarding';
import { useRepresentedNames } from '../../core/account/represented_names';
import { putFirst } from '../../core/state/put_first';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { OfflineCopyBanner } from '../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { AiHelpButton } from '../assistant/ai_help_button';
import { OwnDoctorButton } from '../care_team/own_doctor';
import { LabOrderCard } from './lab_order_card';
import { isDangerNow, type LabOrder, myLabOrdersProvider, testsOf } from './lab_orders';
import styles from './my_results_page.module.css';
import { SpecimensToRetake } from './specimens_to_retake';

/** What laboratories have found about the signed-in person and those whom she represents. */
export function MyResultsPage() {
  const pickLocalized = usePickLocalized();
  const orders = useQuery(myLabOrdersProvider);
  return (
    <SimplePage title={pickLocalized('Mes résultats', 'My results')} onRefresh={() => orders.refetch()}>
      <OfflineCopyBanner
        savedAt={orders.data?.savedAt ?? null}
        busy={orders.isFetching}
        onRetry={orders.refetch}
      />
      <AsyncContent
        of={orders}
        isEmpty={({ data }) => data.length === 0}
        empty={pickLocalized('Aucun examen.', 'No tests.')}
        emptyHint={pickLocalized(
          'Les examens que votre médecin demande apparaissent ici, puis leurs résultats.',
          'Tests that your doctor orders appear here, then their results.',
        )}
      >
        {({ data }) => <Orders orders={data} />}
      </AsyncContent>
    </SimplePage>
  );
}

function Orders({ orders }: { orders: LabOrder[] }) {
  const pickLocalized = usePickLocalized();
  const ownId = useOnboardingState()?.patientId ?? null;
  const names = useRepresentedNames(orders.some(({ patient_id }) => patient_id !== ownId));
  /** A mother must never take her child's results for her own. */
  const nameOf = (patientId: string): string | undefined =>
    patientId === ownId
      ? undefined
      : (names.get(patientId) ??
        pickLocalized('Une personne que vous représentez', 'Somebody you represent'));
  const withResults = orders.filter((order) => testsOf(order).some(({ result }) => result));
  const [latest] = withResults;
  /** Of each in the family: no result of a child lies folded below those of her mother. */
  const isLatest = (order: LabOrder) =>
    order === withResults.find(({ patient_id }) => patient_id === order.patient_id);
  return (
    <>
      <SpecimensToRetake orders={orders} nameOf={nameOf} />
      {putFirst(orders, isLatest).map((order) => (
        <LabOrderCard
          key={order.id}
          order={order}
          patientName={nameOf(order.patient_id)}
          isLatest={isLatest(order)}
          isDanger={isDangerNow(order, orders, serverNow())}
        />
      ))}
      <p className={styles.note}>
        {pickLocalized(
          'Seuls les résultats validés par un biologiste ou un radiologue sont affichés. Parlez-en à votre médecin.',
          'Only results validated by a biologist or radiologist are shown. Discuss them with your doctor.',
        )}
      </p>
      {latest &&
        aboutSamePatient(
          latest.patient_id === ownId
            ? null
            : { id: latest.patient_id, label: nameOf(latest.patient_id) ?? '' },
          <OwnDoctorButton />,
        )}
      <BottomBar>
        {orders.some(({ patient_id }) => patient_id !== ownId) && (
          <p className={styles.note}>
            {pickLocalized('Explique seulement vos propres résultats.', 'Explains your own results only.')}
          </p>
        )}
        <AiHelpButton
          task="LAB_EXPLANATION"
          label={pickLocalized('Expliquer mes résultats', 'Explain my results')}
        />
      </BottomBar>
    </>
  );
}
