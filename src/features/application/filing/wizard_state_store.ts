import type { JsonMap } from '../../../core/backend/json_map';
import { readSecureMap, writeSecureMap } from '../../../core/offline/secure_map';
import { deleteSecure } from '../../../core/platform/secure_storage';

const storageKey = 'tuvela.registration_wizard.v1';

/** The application of a professional or an organisation waits on this phone until the account can file it. */
export const WizardStateStore = {
  save: (form: JsonMap): Promise<void> => writeSecureMap(storageKey, form),
  load: (): Promise<JsonMap | null> => readSecureMap(storageKey),
  clear: (): Promise<void> => deleteSecure(storageKey),
};
