import { useQuery } from '@tanstack/react-query';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineVerified from '~icons/ic/outline-verified';
import IcRoundBookmark from '~icons/ic/round-bookmark';
import IcRoundBookmarkBorder from '~icons/ic/round-bookmark-border';
import IcRoundPlayCircleOutline from '~icons/ic/round-play-circle-outline';
import type { OncologyContentItem, OncologyContentKind } from '../../../../contract/oncology/content';
import { parseDateText } from '../../../core/text/dates';
import { useLanguage, usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { LinkButton } from '../../../core/ui/buttons/link_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { SpecialistButton } from '../oncology_buttons';
import { webAddress } from '../web_address';
import styles from './content_sheet.module.css';
import { oncologyContentProvider, useToggleFavourite } from './oncology_content';

interface OncologyContentSheetProps {
  /** Where it is listed, by which it is found again after a reload. */
  kind: OncologyContentKind;
  id: string;
  /** As the list has shown it. */
  item: OncologyContentItem | null;
}

/** One approved piece of information, with who stands behind it. */
export function OncologyContentSheet({ kind, id, item }: OncologyContentSheetProps) {
  const pickLocalized = usePickLocalized();
  const items = useQuery(oncologyContentProvider(kind, useLanguage()));
  // What she is reading stays, whether or not the list can be read again.
  const content = items.data ? items.data.find((each) => each.id === id) : (item ?? undefined);
  const toggleOncologyFavourite = useToggleFavourite({ id, favorite: content?.favorite === true });
  return (
    <SimplePage
      title={pickLocalized('Fiche', 'Details')}
      action={
        content && {
          label: content.favorite
            ? pickLocalized('Retirer des favoris', 'Remove from favourites')
            : pickLocalized('Ajouter aux favoris', 'Add to favourites'),
          icon: content.favorite ? <IcRoundBookmark /> : <IcRoundBookmarkBorder />,
          disabled: toggleOncologyFavourite.isPending,
          onPress: () => toggleOncologyFavourite.mutate(),
        }
      }
    >
      {content ? (
        <Content content={content} />
      ) : (
        <AsyncContent of={items}>
          {() => (
            <EmptyNote>
              {pickLocalized("Cette fiche n'est plus publiée.", 'This information is no longer published.')}
            </EmptyNote>
          )}
        </AsyncContent>
      )}
      <SpecialistButton />
    </SimplePage>
  );
}

function Content({ content }: { content: OncologyContentItem }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { title, kind, details, summary, body, cancer_types: types } = content;
  const day = (text: string | null | undefined) => (parseDateText(text) ? format.date(text) : '');
  const media = webAddress(content.media_url);
  return (
    <>
      <h2 className={styles.title}>{title}</h2>
      {types && types.length > 0 && (
        <div className={styles.chips}>
          {types.map((type) => (
            <StatusChip key={type} label={type} tone="blue" />
          ))}
        </div>
      )}
      {kind === 'CAMPAIGN' && (
        <p>
          <strong>
            {day(details?.starts_on)} → {day(details?.ends_on)}
          </strong>
          {details?.place && (
            <>
              <br />
              {details.place}
            </>
          )}
        </p>
      )}
      {summary && <p className={styles.summary}>{summary}</p>}
      {body && <p className={styles.body}>{body}</p>}
      {media && (
        <LinkButton
          icon={<IcRoundPlayCircleOutline />}
          label={pickLocalized("Voir la vidéo ou l'illustration", 'View the video or illustration')}
          href={media}
        />
      )}
      <Source content={content} />
      <InfoNote icon={<IcOutlineInfo />} tone="blue">
        {pickLocalized(
          'Ces informations ne remplacent pas une consultation.',
          'This information does not replace a consultation.',
        )}
      </InfoNote>
    </>
  );
}

function Source({ content }: { content: OncologyContentItem }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { source_title, source_url, author_name, validated_by, validated_at, review_due } = content;
  const address = webAddress(source_url);
  return (
    <SectionCard
      icon={<IcOutlineVerified />}
      title={pickLocalized('Source et validation', 'Source and review')}
    >
      <p>{labelled(pickLocalized, 'Source', source_title)}</p>
      {address ? (
        <a className={styles.address} href={address} target="_blank" rel="noopener noreferrer">
          {source_url}
        </a>
      ) : (
        source_url && <p>{source_url}</p>
      )}
      {author_name && <p>{labelled(pickLocalized, ['Auteur médical', 'Medical author'], author_name)}</p>}
      {validated_by && (
        <p>
          {pickLocalized('Validé par', 'Approved by')} {validated_by}
          {parseDateText(validated_at) && ` · ${format.date(validated_at)}`}
        </p>
      )}
      <p>
        {labelled(
          pickLocalized,
          ['Prochaine révision', 'Next review'],
          parseDateText(review_due) && format.date(review_due),
        )}
      </p>
    </SectionCard>
  );
}
