import type { ResultFlag } from '../../../contract/laboratory';
import { vocabulary } from '../../core/text/vocabulary';

/** Red is for critical ones alone. */
export const resultFlags = vocabulary<ResultFlag>(
  {
    NORMAL: ['normal', 'normal', 'teal'],
    LOW: ['bas', 'low', 'orange'],
    HIGH: ['élevé', 'high', 'orange'],
    NOT_APPLICABLE: ['sans référence', 'no reference', 'grey'],
  },
  ['anormal', 'abnormal', 'orange'],
);
