import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import { StatusChip } from '../../../core/ui/facts/status_chip';

const provenanceCategories = vocabulary(
  {
    A_DEVICE: ['Appareil', 'Device', 'teal'],
    B_PHONE_SENSOR: ['Capteur du téléphone', 'Phone sensor', 'blue'],
    C_ESTIMATE: ['Estimation', 'Estimate', 'orange'],
    D_IMPORTED: ['Importée', 'Imported', 'violet'],
    E_MANUAL: ['Saisie', 'Entered', 'grey'],
  },
  ['—', '—', 'grey'],
);

/** Where a value comes from, which says how far to trust it. */
export function ProvenanceBadge({ category }: { category: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <StatusChip
      label={provenanceCategories.label(pickLocalized, category)}
      tone={provenanceCategories.tone(category)}
    />
  );
}
