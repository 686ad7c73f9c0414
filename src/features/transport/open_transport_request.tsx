import { lazyForm } from '../../core/navigation/lazy_page';
import { pushView } from '../../core/navigation/page_stack';
import type { NewTransport } from './transport_request_form';

const form = lazyForm(async () => (await import('./transport_request_form')).TransportRequestForm);

/** Lets somebody ask an ambulance service to carry a patient; resolves with true once that has been sent. */
export const openTransportRequestSheet = (transport: NewTransport = {}): Promise<true | undefined> =>
  pushView<true>(form(transport), 'sheet');
