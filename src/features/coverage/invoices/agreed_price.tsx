import { useQuery } from '@tanstack/react-query';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { planCurrency } from '../../../../contract/coverage/plans';
import type { JsonMap } from '../../../core/backend/json_map';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { formatMinorFixed } from '../../../core/text/money';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { agreementsProvider } from '../agreements/agreements';
import { centsIn } from '../written_amounts';

/** Who bills whom. */
export interface AgreedWith {
  organisationId: string;
  insurer: string | null;
}

/** What the agreement says of a line's code: whatever is billed above it, the patient may have to pay. */
export function AgreedPrice({ organisationId, insurer, line }: AgreedWith & { line: JsonMap }) {
  const pickLocalized = usePickLocalized();
  const agreements = useQuery(agreementsProvider(organisationId)).data ?? [];
  const code = textOf(line.code).trim().toUpperCase();
  const tariff = agreements
    .filter((agreement) => agreement.in_force && agreement.insurer === insurer)
    .flatMap(({ tariffs }) => tariffs ?? [])
    .find((each) => each.code.toUpperCase() === code);
  if (!tariff) return null;
  const agreed = `${formatMinorFixed(tariff.price_minor, planCurrency)} (${tariff.label})`;
  if ((centsIn(textOf(line.unit_price)) ?? 0) <= tariff.price_minor)
    return <LabelValueLine label={pickLocalized("Tarif de l'accord", 'Agreement tariff')} value={agreed} />;
  return (
    <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
      {pickLocalized(
        `Plus que le tarif de l'accord, ${agreed}\u00a0: la personne soignée devra payer ce que l'organisme refuse.`,
        `More than the agreement tariff, ${agreed}: the patient will have to pay what the insurer refuses.`,
      )}
    </InfoNote>
  );
}
