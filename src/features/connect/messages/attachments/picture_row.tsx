import { UnsentPicture } from '../../../../core/ui/facts/unsent_picture';
import styles from './picture_row.module.css';
import type { PictureSending } from './use_picture_message';

/** The picture that is on its way, above the field in which one writes; nothing while there is none. */
export const PictureRow = ({ of: { attempt, sendAgain, remove } }: { of: PictureSending }) =>
  attempt && (
    <div className={styles.row}>
      <UnsentPicture
        picture={attempt.message?.file ?? null}
        share={attempt.share}
        failure={attempt.failure}
        onRetry={attempt.message ? sendAgain : undefined}
        onRemove={remove}
      />
    </div>
  );
