import type { HomeSummaryRow } from '../../contract/account';
import { callAppRpc, readBackendClient } from '../core/backend/backend';
import { fieldsOf } from '../core/backend/json_map';
import { signFileLink } from '../core/backend/storage';
import { BackendException } from '../core/errors/backend_exception';
import { push } from '../core/navigation/page_stack';

/** Never runs: `npm run check` makes sure that none of these compiles. */
export async function wrongWords(): Promise<void> {
  const { rest } = await readBackendClient();
  const notifications = rest.from('notifications').select('id, created_at');
  const id = String(Math.random());

  // @ts-expect-error
  rest.from('notificatons');
  // @ts-expect-error
  rest.from('notifications').select('id, tilte_key');
  // @ts-expect-error
  notifications.order('craeted_at');
  // @ts-expect-error
  notifications.gte('craeted_at', id);
  // @ts-expect-error
  notifications.or(`created_at.lt."${id}",and(created_at.eq."${id}",di.lt."${id}")`);
  // @ts-expect-error
  rest.from('appointments').select('id').notIn('status', ['canceled']);
  // @ts-expect-error
  callAppRpc('mark_notification_read', { p_notification: id });
  const more = { p_id: id, p_reason: null };
  // @ts-expect-error
  callAppRpc('mark_notification_read', more);
  // @ts-expect-error
  (await notifications.throwOnError()).data[0]?.read_at;
  // @ts-expect-error
  fieldsOf<HomeSummaryRow>({}).text('fullname');
  // @ts-expect-error
  push('/recrods');
  // @ts-expect-error
  push(`/conect/${id}`);
  push(`/connect/${id}`);
  push(`/sign-up/form?kind=${id}`);
  // @ts-expect-error
  signFileLink('profile-photo', id, 60);
  // @ts-expect-error
  new BackendException(400, id).code === 'RETRY_LATR';
}
