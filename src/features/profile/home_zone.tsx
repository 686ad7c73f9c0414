import { useState } from 'react';
import { useFormField } from '../../core/form/form_field';
import { textOf } from '../../core/form/text_answer';
import { createZoneCascade } from '../../core/geo/zone_cascade';
import { ZoneLists } from '../../core/geo/zone_lists';

/** Asks for the smallest known place in which somebody lives. */
export function HomeZone() {
  const zone = useFormField('zone');
  const [zones] = useState(() => {
    const cascade = createZoneCascade(3);
    const code = textOf(zone.value);
    void (code ? cascade.showZone(code) : cascade.show([]));
    return cascade;
  });
  const choose = (index: number, code: string) => {
    void zones.choose(index, code);
    zone.change(zones.mostPrecise());
  };
  return <ZoneLists zones={zones} onChoose={choose} />;
}
