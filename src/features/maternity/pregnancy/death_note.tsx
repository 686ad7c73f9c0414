import type { JsonMap } from '../../../core/backend/json_map';
import type { FormItem } from '../../../core/form/form_item';
import { textOf } from '../../../core/form/text_answer';
import { DeathNote } from '../../workspace/ward/death_note';
import { speaksOfDeath } from '../../workspace/ward/speaks_of_death';

const closesRecord = [
  'Pour un décès, écrivez aussi au support Tuvela : il ferme le dossier. Sans cela, la famille est encore appelée aux vaccins et aux rendez-vous.',
  'For a death, also write to Tuvela support, who closes the record. Otherwise the family is still called to vaccinations and appointments.',
] as const;

/** Where a text speaks of a death: nothing else ends what the record of mother or child goes on asking for. */
export const deathNote = (textsOf: (values: JsonMap) => readonly unknown[]) =>
  ({
    kind: 'own',
    view: <DeathNote text={closesRecord} />,
    when: (values) => textsOf(values).some((text) => speaksOfDeath(textOf(text))),
  }) as const satisfies FormItem;
