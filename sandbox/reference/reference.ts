import { referenceProcedures } from './procedures';
import { referenceRequests } from './requests';
import { referenceViews } from './views';

export const reference = {
  procedures: [referenceProcedures],
  views: [referenceViews],
  requests: [referenceRequests],
};
