import { useQuery } from '@tanstack/react-query';
import { workspaceAccessProvider } from '../../core/account/workspace_access';
import { usePickLocalized } from '../../core/text/language';
import { myAffiliationsProvider } from '../dossier/affiliations/affiliations';

const withWards = ['HOSPITAL', 'CLINIC', 'HEALTH_CENTER'];

/** For a newcomer without patients: what her workplace has yet to do before she sees those of a ward. */
export function useClosedWard(isEmpty: boolean): string | null {
  const pickLocalized = usePickLocalized();
  const { data: access } = useQuery(workspaceAccessProvider);
  const { data: works = [] } = useQuery({ ...myAffiliationsProvider, enabled: isEmpty });
  if (access?.departments.length !== 0) return null;
  const confirmed = access.organisations.find(({ type }) => withWards.includes(type))?.name;
  // The account of a hospital itself is nobody whom a department could take in.
  if (confirmed && access.verifiedProfessional) {
    return pickLocalized(
      `${confirmed} doit encore vous inscrire dans un service : ses patients apparaîtront ici.`,
      `${confirmed} has yet to register you in a department: its patients will appear here.`,
    );
  }
  const asked = works.find(
    ({ status, initiated_by }) => status === 'PENDING' && initiated_by === 'PROFESSIONAL',
  )?.org_name;
  return asked
    ? pickLocalized(
        `${asked} doit encore confirmer que vous y travaillez : les patients de votre service apparaîtront ici.`,
        `${asked} has yet to confirm that you work there: the patients of your department will appear here.`,
      )
    : null;
}
