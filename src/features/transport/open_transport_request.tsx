import { lazyForm } from '../../core/navigation/lazy_page';
import { pushView } from '../../core/navigation/page_stack';

const form = lazyForm(async () => (await import('./transport_request_form')).TransportRequestForm);

/** Lets somebody ask an ambulance service to carry a patient; resolves with true once that has been sent. */
export const openTransportRequestSheet = (
  patientId: string | null = null,
  patientLabel: string | null = null,
): Promise<true | undefined> => pushView<true>(form({ patientId, patientLabel }), 'sheet');
