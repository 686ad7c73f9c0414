import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../core/backend/backend';
import { type JsonMap, toJsonMapList, toJsonMapOrNull } from '../../core/backend/json_map';

/** The application of the signed-in professional, as it was last saved. */
export const myProfessionalApplicationProvider = queryOptions({
  queryKey: ['my_professional_application'],
  queryFn: async (): Promise<JsonMap> => {
    const application = toJsonMapOrNull(await callAppRpc('my_professional_application'));
    if (!application) throw new TypeError('The application is missing');
    return application;
  },
});

/** The applications of the organisations for which the account speaks. */
export const myOrganisationApplicationsProvider = queryOptions({
  queryKey: ['my_organization_applications'],
  queryFn: async () => toJsonMapList(await callAppRpc('my_organization_applications')),
});
