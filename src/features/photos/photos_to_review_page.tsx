import { useQuery, useQueryClient } from '@tanstack/react-query';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { wordingText } from '../../core/text/wording';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { bodyPartWording } from './body_parts';
import { photoCasesToReviewProvider } from './photo_cases';
import { photoAreas, photoCaseStatuses, photoCountText } from './photo_words';
import styles from './photos_to_review_page.module.css';

/** The photos on which patients have asked the signed-in doctor for an opinion. */
export function PhotosToReviewPage() {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const cases = useQuery(photoCasesToReviewProvider);

  async function openCase(id: string) {
    await push(`/pro/photos/${id}`);
    void holders.invalidateQueries(photoCasesToReviewProvider);
  }

  return (
    <SimplePage title={pickLocalized('Photos à examiner', 'Photos to review')} onRefresh={cases.refetch} wide>
      <AsyncContent
        of={cases}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune photo à examiner.', 'No photos to review.')}
      >
        {(rows) => (
          <CardColumns>
            {rows.map(({ case_id, area, status, patient_name, body_site, photos, sent_at }) => (
              <ListRow
                key={case_id}
                leading={photoAreas.icon(area)}
                tone={photoCaseStatuses.tone(status)}
                title={patient_name}
                subtitle={
                  <>
                    {[
                      photoAreas.label(pickLocalized, area),
                      body_site && wordingText(pickLocalized, bodyPartWording(area, body_site)),
                      photoCountText(pickLocalized, photos),
                      sent_at && format.date(sent_at),
                    ]
                      .filter(Boolean)
                      .join(' · ')}
                    <strong className={styles.status}>
                      {photoCaseStatuses.label(pickLocalized, status)}
                    </strong>
                  </>
                }
                onPress={() => openCase(case_id)}
              />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </SimplePage>
  );
}
