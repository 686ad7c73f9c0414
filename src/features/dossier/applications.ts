import { queryOptions } from '@tanstack/react-query';
import { callAppRpc } from '../../core/backend/backend';
import { toJsonMapList, toJsonMapOrNull } from '../../core/backend/json_map';

/** The application of the signed-in professional, as it was last saved. */
export const myProfessionalApplicationProvider = queryOptions({
  queryKey: ['my_professional_application'],
  queryFn: async () => {
    const application = await callAppRpc('my_professional_application');
    if (!toJsonMapOrNull(application)) throw new TypeError('The application is missing');
    return application;
  },
});

/** The applications of the organisations for which the account speaks. */
export const organisationApplicationsProvider = queryOptions({
  queryKey: ['my_organization_applications'],
  queryFn: async () => {
    const applications = await callAppRpc('my_organization_applications');
    toJsonMapList(applications);
    return applications ?? [];
  },
});
