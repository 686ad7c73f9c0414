import IcRoundPhone from '~icons/ic/round-phone';
import { callAddress, inOneLine } from '../../core/platform/emergency_numbers';
import { usePickLocalized } from '../../core/text/language';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';

/** Public numbers to call; nothing where there are none. */
export function EmergencyNumbers({ numbers }: { numbers: readonly string[] }) {
  const pickLocalized = usePickLocalized();
  if (numbers.length === 0) return null;
  return (
    <section>
      <SectionTitle title={pickLocalized("Numéros d'urgence :", 'Emergency numbers:')} />
      <Card>
        {numbers.map((number) => (
          <ListRow
            key={number}
            leading={<IcRoundPhone />}
            title={pickLocalized(`Appeler le ${inOneLine(number)}`, `Call ${inOneLine(number)}`)}
            href={callAddress(number)}
          />
        ))}
      </Card>
    </section>
  );
}
