import { vocabulary } from '../../core/text/vocabulary';

/** How a value stands to the laboratory's own limits. */
export const resultFlags = vocabulary(
  {
    NORMAL: ['normal', 'normal', 'teal'],
    LOW: ['bas', 'low', 'red'],
    HIGH: ['élevé', 'high', 'red'],
    NOT_APPLICABLE: ['sans référence', 'no reference', 'grey'],
  },
  ['anormal', 'abnormal', 'red'],
);
