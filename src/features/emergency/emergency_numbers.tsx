import IcRoundPhone from '~icons/ic/round-phone';
import { readPreference, writePreference } from '../../core/state/preferences';
import { usePickLocalized } from '../../core/text/language';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionTitle } from '../../core/ui/lists/section_title';

const key = 'tuvela.emergency_numbers';

/** Public numbers for whoever can't send her alert: those of the build, and those that this phone was once told. */
export function knownEmergencyNumbers(): string[] {
  const configured = import.meta.env.VITE_EMERGENCY_NUMBERS ?? '';
  const known = `${configured},${readPreference(key) ?? ''}`.split(',').map((number) => number.trim());
  return [...new Set(known.filter(Boolean))];
}

export function rememberEmergencyNumbers(numbers: readonly string[]): void {
  if (numbers.length > 0) writePreference(key, numbers.join(','));
}

/** Public numbers to call; nothing where there are none. */
export function EmergencyNumbers({ numbers }: { numbers: readonly string[] }) {
  const pickLocalized = usePickLocalized();
  if (numbers.length === 0) return null;
  return (
    <section>
      <SectionTitle title={pickLocalized("Numéros d'urgence :", 'Emergency numbers:')} />
      <Card>
        {numbers.map((number) => (
          <ListRow key={number} leading={<IcRoundPhone />} title={number} />
        ))}
      </Card>
    </section>
  );
}
