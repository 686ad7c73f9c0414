import IcRoundMedication from '~icons/ic/round-medication';
import { locationInFamily } from '../../core/account/patient_location';
import { usePickLocalized } from '../../core/text/language';
import { labelled } from '../../core/text/wording';
import { useRefusedDoses } from '../../features/pharmacy/medicines/refused_doses';
import { PromptCard } from './prompt_card';
import { useNamesOf } from './reading_places';
import { openTile } from './tool_grid';

/** Tells for whom a dose wasn't kept that was recorded without a network, above all where somebody else gave it too. */
export function RefusedDosesCard() {
  const pickLocalized = usePickLocalized();
  const refused = useRefusedDoses();
  const nameOf = useNamesOf(refused);
  return [...new Set(refused.map(({ _patient }) => _patient))].map((_patient) => {
    const isSecond = refused.some((dose) => dose._patient === _patient && dose.isSecond);
    return (
      <PromptCard
        key={_patient}
        icon={<IcRoundMedication />}
        tone="red"
        title={labelled(
          pickLocalized,
          isSecond
            ? ['Même prise notée deux fois', 'Same dose recorded twice']
            : ['Prise non enregistrée', 'Dose not saved'],
          nameOf({ _patient }),
        )}
        subtitle={pickLocalized("Voyez ce qu'il faut faire.", 'See what to do.')}
        onPress={() => openTile(locationInFamily('/medications', _patient))}
      />
    );
  });
}
