import { vocabulary } from '../../core/text/vocabulary';

/** How a value stands to the laboratory's own limits. Red is for critical ones alone. */
export const resultFlags = vocabulary(
  {
    NORMAL: ['normal', 'normal', 'teal'],
    LOW: ['bas', 'low', 'orange'],
    HIGH: ['élevé', 'high', 'orange'],
    NOT_APPLICABLE: ['sans référence', 'no reference', 'grey'],
  },
  ['anormal', 'abnormal', 'orange'],
);
