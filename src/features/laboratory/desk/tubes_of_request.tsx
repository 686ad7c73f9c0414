import { useQuery } from '@tanstack/react-query';
import type { SpecimenRow } from '../../../../contract/laboratory';
import { sharedWork } from '../../../core/state/shared_work';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { kindOfSpecimen, missedTubes, specimenBoardProvider } from '../specimens/specimens';

interface RequestOfTubes {
  orderId: string | null;
  organisationId: string;
}

/** The tubes that were taken for a request; none where the backend doesn't say for which one they were. */
export function useTubesOf({ orderId, organisationId }: RequestOfTubes): SpecimenRow[] {
  const board = useQuery({
    ...specimenBoardProvider(organisationId, null),
    ...sharedWork,
    enabled: orderId != null,
  });
  return board.data?.filter(({ lab_order_id }) => lab_order_id != null && lab_order_id === orderId) ?? [];
}

/** Whoever enters a value has to know that its tube was rejected. */
export function MissedTubes({ orderId, organisationId }: RequestOfTubes) {
  const pickLocalized = usePickLocalized();
  return missedTubes(useTubesOf({ orderId, organisationId })).map((tube) => {
    const which = labelled(pickLocalized, kindOfSpecimen(tube), tube.rejection_reason);
    return (
      <ErrorBanner
        key={tube.id}
        message={pickLocalized(
          `Tube rejeté, sans autre à sa place\u00a0: n'entrez aucun résultat qui en vient\u00a0; s'il y en a déjà un, corrigez-le. ${which}`,
          `Tube rejected, with no other in its place: enter no result that comes from it; if there is one already, correct it. ${which}`,
        )}
      />
    );
  });
}
