import { useQueryClient } from '@tanstack/react-query';
import IcRoundQrCode from '~icons/ic/round-qr-code';
import type { OpenedLabItem } from '../../../../contract/laboratory';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PatientLine } from '../../../core/ui/facts/patient_line';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { rereadAlerts } from '../../workspace/tasks/clinical_alerts';
import { registerSpecimen } from '../specimens/register_specimen';
import { openSpecimenActions } from '../specimens/specimen_action_sheet';
import { SpecimenCard } from '../specimens/specimen_card';
import { namedTube } from '../specimens/tube_patient';
import { LabOrderItemCard } from './lab_order_item_card';
import { enteredResultsProvider, type OpenedOrder } from './opened_order';
import { MissedTubes, useTubesOf } from './tubes_of_request';

const resultEntry = lazyForm(async () => (await import('./lab_result_entry_dialog')).LabResultEntryDialog);

interface OpenedRequestProps {
  opened: OpenedOrder;
  organisationId: string;
  /** Another code is being opened. */
  disabled: boolean;
  openAgain: () => void;
}

/** What was ordered for whoever stands at the bench or has sent a tube, and what has come of it. */
export function OpenedRequest({ opened, organisationId, disabled, openAgain }: OpenedRequestProps) {
  const { order, items, results } = opened;
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const orderId = order.lab_order_id;
  const tubes = useTubesOf({ orderId, organisationId }).map((tube) => namedTube(tube, order));

  async function enterLabResult(item: OpenedLabItem) {
    let isSent = false;
    const onSent = () => {
      isSent = true;
    };
    const known = results.filter(({ order_item_id }) => order_item_id === item.item_id);
    holders.setQueryData(enteredResultsProvider(item.item_id).queryKey, known);
    await pushView(
      resultEntry({
        item,
        organisationId,
        onSent,
        replaced: known[0],
        patient: order,
        children: <MissedTubes {...{ orderId, organisationId }} />,
      }),
      'dialog',
    );
    if (!isSent) return;
    openAgain();
    rereadAlerts(holders);
  }
  return (
    <>
      <PatientLine patient={order} />
      {order.clinical_info != null && (
        <p>
          {pickLocalized('Renseignement clinique\u00a0: ', 'Clinical information: ')}
          {order.clinical_info}
        </p>
      )}
      {orderId && (
        <OutlinedButton
          label={pickLocalized(
            'Enregistrer le prélèvement (code + étiquette)',
            'Register specimen (code + label)',
          )}
          icon={<IcRoundQrCode />}
          disabled={disabled}
          onPress={() => void registerSpecimen({ orderId, organisationId, patient: order })}
        />
      )}
      <MissedTubes {...{ orderId, organisationId }} />
      <CardColumns>
        {items.map((item) => (
          <LabOrderItemCard
            key={item.item_id}
            item={item}
            organisationId={organisationId}
            result={results.find(({ order_item_id }) => order_item_id === item.item_id)}
            isValidated={results.some(
              ({ order_item_id, status }) => order_item_id === item.item_id && status === 'VALIDATED',
            )}
            disabled={disabled}
            onEnter={() => void enterLabResult(item)}
            openAgain={openAgain}
          />
        ))}
      </CardColumns>
      {tubes.length > 0 && (
        <SectionTitle title={pickLocalized('Prélèvements de cette demande', 'Specimens of this request')} />
      )}
      <CardColumns>
        {tubes.map((tube) => (
          <SpecimenCard
            key={tube.id}
            specimen={tube}
            onPress={() =>
              void openSpecimenActions(holders, { specimen: tube, organisationId, isRequestOpen: true })
            }
          />
        ))}
      </CardColumns>
    </>
  );
}
