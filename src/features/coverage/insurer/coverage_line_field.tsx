import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import type { ServiceCategory } from '../../../../contract/coverage/plans';
import { useFormField } from '../../../core/form/form_field';
import { textOf } from '../../../core/form/text_answer';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { CheckRow } from '../../../core/ui/fields/check_row';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { planCoverageCategoryLabel } from '../coverage_words';
import styles from './coverage_line_field.module.css';

/** Whether a plan pays for a kind of care, how much of it, and whether it has to be approved beforehand. */
export function CoverageLineField({ category }: { category: ServiceCategory }) {
  const pickLocalized = usePickLocalized();
  const included = useFormField(`${category}_included`);
  const share = useFormField(`${category}_percent`);
  const approval = useFormField(`${category}_preauthorization`);
  const isIncluded = included.value === true;
  const isApproved = approval.value === true;
  const care = planCoverageCategoryLabel(pickLocalized, category);
  return (
    <div className={styles.line}>
      <CheckRow label={care} checked={isIncluded} error={share.error} onChange={included.change} />
      <div className={styles.share}>
        <DecimalInputField
          label={`${care}\u00a0: ${pickLocalized('part couverte', 'share covered')}`}
          isLabelHidden
          disabled={!isIncluded}
          isMarked={share.error != null}
          value={textOf(share.value)}
          onChange={share.change}
        />
      </div>
      <span aria-hidden="true">%</span>
      <span className={styles.approval} data-on={isApproved || undefined}>
        <WhatAbout value={care}>
          <IconButton
            label={pickLocalized('avec accord préalable', 'with prior approval')}
            icon={isApproved ? <IcRoundVerifiedUser /> : <IcOutlineVerifiedUser />}
            pressed={isApproved}
            disabled={!isIncluded}
            onPress={() => approval.change(!isApproved)}
          />
        </WhatAbout>
      </span>
    </div>
  );
}
