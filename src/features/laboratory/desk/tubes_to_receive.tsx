import { useQuery } from '@tanstack/react-query';
import IcOutlineScience from '~icons/ic/outline-science';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { sharedWork } from '../../../core/state/shared_work';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { KeptRoom } from '../../../core/ui/pages/kept_room';
import { specimenBoardProvider } from '../specimens/specimens';

interface TubesToReceiveProps {
  organisationId: string;
  onPress: () => void;
}

/** How many tubes are on their way or lie at the door, with the way to their list. */
export function TubesToReceive({ organisationId, onPress }: TubesToReceiveProps) {
  const pickLocalized = usePickLocalized();
  const read = useQuery({ ...specimenBoardProvider(organisationId, 'COLLECTED'), ...sharedWork });
  const count = read.data?.length ?? 0;
  return (
    <KeptRoom of={read} name="tubes_to_receive">
      {count > 0 && (
        <ListRow
          leading={<IcOutlineScience />}
          tone="blue"
          title={pickLocalized(
            `${countedInFrench(count, 'prélèvement')} à recevoir`,
            `${countedInEnglish(count, 'specimen')} to receive`,
          )}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={onPress}
        />
      )}
    </KeptRoom>
  );
}
