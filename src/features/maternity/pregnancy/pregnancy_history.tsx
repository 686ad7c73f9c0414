import { Fragment, type ReactNode } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundChildCare from '~icons/ic/round-child-care';
import type {
  NewbornRow,
  PregnancySummary,
  PrenatalVisitRow,
} from '../../../../contract/maternity/pregnancies';
import { patientLocation } from '../../../core/account/patient_location';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { InWords } from '../../../core/ui/facts/in_words';
import { ListRow } from '../../../core/ui/lists/list_row';
import { HistoryPart } from './history_part';
import { valuesText } from './in_words';
import styles from './pregnancy_summary_card.module.css';
import { deliveryModes, labourObservationKinds, newbornSexes } from './pregnancy_words';

const joined = (...parts: readonly ReactNode[]): string => parts.filter(Boolean).join(' • ');

const valuesAsStored = (values: Readonly<Record<string, number>> | null): string =>
  Object.entries(values ?? {})
    .map(([name, value]) => `${name} ${value}`)
    .join(', ');

/** What professionals have written down about a pregnancy, for those who follow it. */
export function PregnancyHistory({ pregnancy }: { pregnancy: PregnancySummary }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { visits, labour, delivery, newborns, postnatal } = pregnancy;
  const visitText = (visit: PrenatalVisitRow): string => {
    const { bp_systolic, bp_diastolic, weight_kg, fundal_height_cm, fetal_heart_rate, next_visit_on } = visit;
    const diastolic = bp_diastolic == null ? '—' : format.quantity(bp_diastolic);
    return joined(
      bp_systolic && `TA ${format.quantity(bp_systolic)}/${diastolic}`,
      weight_kg && `${format.quantity(weight_kg)} kg`,
      fundal_height_cm && `HU ${format.quantity(fundal_height_cm)} cm`,
      fetal_heart_rate && `BCF ${format.quantity(fetal_heart_rate)}`,
      visit.observations,
      next_visit_on && `${pickLocalized('prochaine', 'next')} ${next_visit_on}`,
    );
  };
  return (
    <>
      <HistoryPart title={pickLocalized('Consultations prénatales', 'Prenatal visits')} rows={visits}>
        {(visit, index) => (
          <ListRow
            key={index}
            title={joined(format.date(visit.visit_at), visit.author)}
            subtitle={visitText(visit)}
          />
        )}
      </HistoryPart>
      <HistoryPart title={pickLocalized('Travail', 'Labour')} rows={labour} areLines>
        {({ observed_at, kind, obs_values, note }, index) => (
          <li key={index}>
            {joined(format.dateTime(observed_at), kind, valuesAsStored(obs_values), note)}
            <InWords>
              {joined(
                labourObservationKinds.label(pickLocalized, kind),
                valuesText(pickLocalized, obs_values),
              )}
            </InWords>
          </li>
        )}
      </HistoryPart>
      <HistoryPart title={pickLocalized('Accouchement', 'Delivery')} rows={delivery && [delivery]}>
        {({ delivered_at, mode, attendant, mother_outcome }) => (
          <Fragment key="delivery">
            <p>
              {joined(format.dateTime(delivered_at), mode, attendant)}
              <InWords>{deliveryModes.label(pickLocalized, mode)}</InWords>
            </p>
            {mother_outcome && <p className={styles.told}>{mother_outcome}</p>}
            {newborns?.map((newborn) => (
              <Newborn key={newborn.patient_id} newborn={newborn} />
            ))}
          </Fragment>
        )}
      </HistoryPart>
      <HistoryPart title={pickLocalized('Suivi postnatal', 'Postnatal follow-up')} rows={postnatal} areLines>
        {({ visit_at, mother_observations, newborn_observations, danger_signs_explained }, index) => (
          <li key={index}>
            {joined(
              format.date(visit_at),
              [mother_observations, newborn_observations].filter(Boolean).join('\n'),
              danger_signs_explained && pickLocalized("signes d'alerte expliqués", 'warning signs explained'),
            )}
          </li>
        )}
      </HistoryPart>
    </>
  );
}

function Newborn({ newborn }: { newborn: NewbornRow }) {
  const pickLocalized = usePickLocalized();
  const { patient_id, label, sex, birth_weight_g, apgar_1, apgar_5 } = newborn;
  return (
    <ListRow
      leading={<IcRoundChildCare />}
      title={label || pickLocalized('Nouveau-né', 'Newborn')}
      subtitle={
        <>
          {joined(
            sex,
            birth_weight_g && `${birth_weight_g} g`,
            apgar_1 != null && `Apgar ${apgar_1}/${apgar_5 ?? '—'}`,
          )}
          <InWords>{newbornSexes.label(pickLocalized, sex)}</InWords>
        </>
      }
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={() => void push(patientLocation(patient_id, label ?? ''))}
    />
  );
}
