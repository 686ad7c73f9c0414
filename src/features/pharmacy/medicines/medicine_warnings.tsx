import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { MedicationPlanRow } from '../../../../contract/pharmacy/my_medicines';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { OwnDoctorButton } from '../../care_team/own_doctor';
import { namesTaken, sameIngredientsProvider } from './same_ingredient';

/** Nobody takes the same twice because it has two names. */
export function SameIngredientNotes({ plans }: { plans: readonly MedicationPlanRow[] }) {
  const pickLocalized = usePickLocalized();
  const { data: found = [] } = useQuery(sameIngredientsProvider(namesTaken(plans)));
  return found.map(({ ingredient, names }) => {
    const both =
      new Set(names).size > 1
        ? new Intl.ListFormat(pickLocalized('fr', 'en')).format(names)
        : pickLocalized('Deux de vos traitements', 'Two of your treatments');
    return (
      <InfoNote key={ingredient} icon={<IcRoundWarningAmber />} tone="orange">
        {pickLocalized(
          `${both} contiennent la même chose : ${ingredient}. Demandez à un médecin ou à un pharmacien s'il faut vraiment prendre les deux.`,
          `${both} contain the same thing: ${ingredient}. Ask a doctor or a pharmacist whether you really need both.`,
        )}
      </InfoNote>
    );
  });
}

/** For a medicine that has harmed her: whom to ask before she takes it again. */
export function AskBeforeTakingAgain() {
  const pickLocalized = usePickLocalized();
  return (
    <>
      <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
        {pickLocalized(
          'Demandez à un professionnel avant de reprendre ce médicament.',
          'Ask a professional before you take this medicine again.',
        )}
      </InfoNote>
      <OwnDoctorButton />
    </>
  );
}

/** Nobody stops a treatment for life because a prescription has ended. */
export function AskBeforeItEnds({ lastDay }: { lastDay: string | null }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <>
      <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
        {pickLocalized(
          `Prescrit jusqu'au ${format.date(lastDay)}. Pour continuer, demandez avant une nouvelle ordonnance.`,
          `Prescribed until ${format.date(lastDay)}. To go on, ask for a new prescription before then.`,
        )}
      </InfoNote>
      <OwnDoctorButton />
    </>
  );
}
