import type { JsonMap } from '../../../core/backend/json_map';
import { keptByPerson } from '../../../core/offline/kept_by_person';

const forms = keptByPerson('tuvela.registration_wizard.v1', ({ login_email }) =>
  String(login_email).toLowerCase(),
);

/** The application of a professional or an organisation waits on this phone until the account can file it. */
export const WizardStateStore = {
  save: (form: JsonMap): Promise<void> => forms.save(form),
  load: (email: string): Promise<JsonMap | null> => forms.load(email.toLowerCase()),
  clear: (email: string): Promise<void> => forms.clear(email.toLowerCase()),
};
