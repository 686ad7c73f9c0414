import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundDirectionsRun from '~icons/ic/round-directions-run';
import IcRoundEmergency from '~icons/ic/round-emergency';
import IcRoundStickyNote2 from '~icons/ic/round-sticky-note-2';
import { countedInFrench } from '../../core/text/counted';
import { usePickLocalized } from '../../core/text/language';
import { StatusChip } from '../../core/ui/facts/status_chip';
import { Card } from '../../core/ui/lists/card';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { emergencyCategories, emergencyStatuses } from './emergency_words';
import {
  describeSearch,
  type EmergencyBoardRow,
  emergencyRegulationBoardProvider,
  usePlaceOf,
} from './regulation_board';
import { openRegulationActions } from './regulation_sheet';

/** Where dispatchers see that every emergency moves. */
export function EmergencyRegulationScreen() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const board = useQuery(emergencyRegulationBoardProvider);
  return (
    <SimplePage
      title={pickLocalized('Régulation des urgences', 'Emergency dispatch')}
      subtitle={pickLocalized(
        "Urgences ouvertes ou en cours. L'identité du patient n'est jamais affichée ici.",
        'Open or ongoing emergencies. Patient identity is never shown here.',
      )}
      onRefresh={() => holders.refetchQueries({ queryKey: emergencyRegulationBoardProvider.queryKey })}
      wide
    >
      <AsyncContent
        of={board}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune urgence ouverte ou en cours.', 'No open or ongoing emergency.')}
      >
        {(rows) => (
          <CardColumns inRows>
            {rows.map((row) => (
              <BoardCard key={row.eventId} row={row} />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

function BoardCard({ row }: { row: EmergencyBoardRow }) {
  const pickLocalized = usePickLocalized();
  const { category, status, notes, zonesExhausted } = row;
  const place = usePlaceOf(row);
  return (
    <Card alarming={zonesExhausted}>
      <ListRow
        leading={status === 'OPEN' ? <IcRoundEmergency /> : <IcRoundDirectionsRun />}
        tone={status === 'OPEN' ? 'red' : 'blue'}
        title={`${category} · ${status}`}
        subtitle={
          <>
            {`${describeSearch(pickLocalized, row)}\n`}
            <span>
              {[
                emergencyCategories.label(pickLocalized, category),
                emergencyStatuses.label(pickLocalized, status),
                place,
              ]
                .filter(Boolean)
                .join(' · ')}
            </span>
          </>
        }
        trailing={
          notes > 0 && (
            <StatusChip icon={<IcRoundStickyNote2 />} label={countedInFrench(notes, 'note')} tone="blue" />
          )
        }
        onPress={() => openRegulationActions(row)}
      />
    </Card>
  );
}
