import type { SimilarCasesRow } from '../../../../contract/teleconsultation/reports';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';

/** What others had who complained of the same; none of them can be recognised. */
export function SimilarCasesSheet({ found }: { found: SimilarCasesRow | null }) {
  const pickLocalized = usePickLocalized();
  const cases = found?.cases ?? [];
  return (
    <DialogFrame title={pickLocalized('Cas similaires', 'Similar cases')}>
      <p>
        {pickLocalized(
          "Recherche par symptômes uniquement ; résultats anonymes (ni nom, ni date précise, jamais d'enfant).",
          'Search by symptoms only; anonymous results (no name, no exact date, never a child).',
        )}
      </p>
      {found?.enough !== true && (
        <p>
          {pickLocalized(
            "Trop peu de cas comparables pour afficher des résultats sans risque de reconnaître quelqu'un.",
            'Too few comparable cases to show results without the risk of recognising someone.',
          )}
        </p>
      )}
      {cases.length > 0 && (
        <Card>
          {cases.map(({ diagnostic, symptomes, traitement, age_band, year }, index) => (
            <ListRow
              key={index}
              title={String(diagnostic ?? '—')}
              subtitle={[symptomes, traitement, age_band, year].filter((each) => each != null).join(' · ')}
            />
          ))}
        </Card>
      )}
    </DialogFrame>
  );
}
