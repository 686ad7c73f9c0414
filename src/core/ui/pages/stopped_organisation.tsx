import { useQuery } from '@tanstack/react-query';
import IcRoundBlock from '~icons/ic/round-block';
import { managedFacilitiesProvider } from '../../account/managed_facilities';
import { workspaceAccessProvider } from '../../account/workspace_access';
import { push } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { TextButton } from '../buttons/text_button';
import { InfoNote } from '../facts/info_note';

/** Why nothing opens where somebody serves: whoever works there hears of it nowhere else. */
export function StoppedOrganisation({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const access = useQuery({ ...workspaceAccessProvider, refetchOnMount: 'always' }).data;
  const stopped = access?.organisations.find(({ orgId, verified }) => orgId === organisationId && !verified);
  const managed = useQuery({ ...managedFacilitiesProvider, enabled: stopped !== undefined });
  if (!stopped) return null;
  const runsIt = managed.data?.some(({ id }) => id === organisationId);
  return (
    <InfoNote icon={<IcRoundBlock />} tone="red">
      {pickLocalized(
        `Tuvela ne valide pas ${stopped.name} en ce moment : aucun code ne s'ouvre.`,
        `Tuvela does not approve ${stopped.name} at the moment: no code opens.`,
      )}{' '}
      {runsIt && (
        <TextButton
          label={pickLocalized('Que faire ?', 'What to do')}
          onPress={() => void push(`/facility?org=${encodeURIComponent(organisationId)}`)}
        />
      )}
      {!runsIt && !managed.isPending && pickLocalized('Voyez avec le responsable.', 'Ask whoever runs it.')}
    </InfoNote>
  );
}
