import { useQuery } from '@tanstack/react-query';
import IcRoundBlock from '~icons/ic/round-block';
import { workspaceAccessProvider } from '../../account/workspace_access';
import { usePickLocalized } from '../../text/language';
import { InfoNote } from '../facts/info_note';

/** Why nothing opens where somebody serves: whoever works there hears of it nowhere else. */
export function StoppedOrganisation({ organisationId }: { organisationId: string }) {
  const pickLocalized = usePickLocalized();
  const access = useQuery({ ...workspaceAccessProvider, refetchOnMount: 'always' }).data;
  const stopped = access?.organisations.find(({ orgId, verified }) => orgId === organisationId && !verified);
  return (
    stopped && (
      <InfoNote icon={<IcRoundBlock />} tone="red">
        {pickLocalized(
          `Tuvela ne valide pas ${stopped.name} en ce moment : aucun code ne s'ouvre. Voyez avec le responsable.`,
          `Tuvela does not approve ${stopped.name} at the moment: no code opens. Ask whoever runs it.`,
        )}
      </InfoNote>
    )
  );
}
