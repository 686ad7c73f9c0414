import type { OncologyContentItem } from '../../../../contract/oncology/content';
import { parseDateText } from '../../../core/text/dates';
import type { Format } from '../../../core/text/use_format';

/** From when to when a campaign lasts; a day that is missing or can't be read is left out, with its arrow. */
export const campaignDays = (format: Format, { details }: Pick<OncologyContentItem, 'details'>): string =>
  [details?.starts_on, details?.ends_on]
    .filter((day) => parseDateText(day))
    .map((day) => format.date(day))
    .join(' → ');
