import { useQuery } from '@tanstack/react-query';
import IcRoundChildCare from '~icons/ic/round-child-care';
import { aboutSamePatient } from '../../core/account/active_patient';
import { useOnboardingState } from '../../core/account/onboarding';
import { useHasGrownUp, useRepresentedNames } from '../../core/account/represented_names';
import { serverNow } from '../../core/state/server_clock';
import { usePickLocalized } from '../../core/text/language';
import { InfoNote } from '../../core/ui/facts/info_note';
import { AsyncContent } from '../../core/ui/pages/async_content';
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
    <SimplePage
      title={pickLocalized('Mes résultats', 'My results')}
      icons={
        <AiHelpButton
          task="LAB_EXPLANATION"
          label={pickLocalized('Expliquer mes résultats', 'Explain my results')}
          compact
        />
      }
      onRefresh={() => orders.refetch()}
    >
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

function Orders({ orders: all }: { orders: LabOrder[] }) {
  const pickLocalized = usePickLocalized();
  const ownId = useOnboardingState()?.patientId ?? null;
  const isOthers = (patientId: string | null) => patientId != null && patientId !== ownId;
  const hasGrownUp = useHasGrownUp(all.some(({ patient_id }) => isOthers(patient_id)));
  const orders = all.filter(({ patient_id }) => !hasGrownUp(patient_id));
  const isOfFamily = orders.some(({ patient_id }) => isOthers(patient_id));
  const names = useRepresentedNames(isOfFamily);
  /** A mother must never take her child's results for her own. */
  const nameOf = (patientId: string | null): string | undefined =>
    isOthers(patientId)
      ? (names.get(patientId ?? '') ??
        pickLocalized('Une personne que vous représentez', 'Somebody you represent'))
      : undefined;
  const withResults = orders.filter((order) => testsOf(order).some(({ result }) => result));
  const [latest] = withResults;
  /** Of each in the family: no result of a child lies folded below those of her mother. */
  const isLatest = (order: LabOrder) =>
    order === withResults.find(({ patient_id }) => patient_id === order.patient_id);
  const aboutId = latest && isOthers(latest.patient_id) ? latest.patient_id : null;
  return (
    <>
      <SpecimensToRetake orders={orders} nameOf={nameOf} />
      <p className={styles.note}>
        {pickLocalized(
          'Seuls les résultats validés par un biologiste ou un radiologue sont affichés. Parlez-en à votre médecin.',
          'Only results validated by a biologist or radiologist are shown. Discuss them with your doctor.',
        )}
      </p>
      {orders.some(({ patient_id }) => patient_id == null) && (
        <InfoNote icon={<IcRoundChildCare />} tone="orange">
          {pickLocalized(
            'Si vous représentez un enfant, ses résultats peuvent être parmi ceux-ci.',
            'If you represent a child, their results may be among these.',
          )}
        </InfoNote>
      )}
      {isOfFamily && (
        <p className={styles.note}>
          {pickLocalized(
            "L'aide de l'IA explique seulement vos propres résultats.",
            'AI help explains your own results only.',
          )}
        </p>
      )}
      {orders.map((order) => (
        <LabOrderCard
          key={order.id}
          order={order}
          patientName={nameOf(order.patient_id)}
          isLatest={isLatest(order)}
          isDanger={isDangerNow(order, orders, serverNow())}
        />
      ))}
      {latest &&
        aboutSamePatient(aboutId ? { id: aboutId, label: nameOf(aboutId) ?? '' } : null, <OwnDoctorButton />)}
    </>
  );
}
