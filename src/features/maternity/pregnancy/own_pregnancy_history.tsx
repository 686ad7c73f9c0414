import { Fragment, type ReactNode } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundChildCare from '~icons/ic/round-child-care';
import type { PregnancySummary, PrenatalVisitRow } from '../../../../contract/maternity/pregnancies';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { ListRow } from '../../../core/ui/lists/list_row';
import { HistoryPart } from './history_part';
import { valuesText } from './in_words';
import styles from './pregnancy_summary_card.module.css';
import { deliveryModes, labourObservationKinds, newbornSexes } from './pregnancy_words';

const joined = (...parts: readonly ReactNode[]): string => parts.filter(Boolean).join(' • ');

/** The same for the woman herself: the latest on top, without codes and abbreviations, and her children's pages are hers. */
export function OwnPregnancyHistory({ pregnancy }: { pregnancy: PregnancySummary }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { visits, labour, delivery, newborns, postnatal } = pregnancy;
  const visitText = (visit: PrenatalVisitRow): string => {
    const { bp_systolic, bp_diastolic, weight_kg, fundal_height_cm, fetal_heart_rate, next_visit_on } = visit;
    const diastolic = bp_diastolic == null ? '—' : format.quantity(bp_diastolic);
    const seen = joined(
      bp_systolic &&
        `${pickLocalized('Tension', 'Blood pressure')} ${format.quantity(bp_systolic)}/${diastolic}`,
      weight_kg && `${format.quantity(weight_kg)} kg`,
      fundal_height_cm &&
        `${pickLocalized('Hauteur du ventre', 'Height of the belly')} ${format.quantity(fundal_height_cm)} cm`,
      fetal_heart_rate &&
        `${pickLocalized('Cœur du bébé', "Baby's heart")} ${format.quantity(fetal_heart_rate)}`,
      next_visit_on && `${pickLocalized('prochaine', 'next')} ${format.date(next_visit_on)}`,
    );
    return [seen, visit.observations].filter(Boolean).join('\n');
  };
  return (
    <>
      <HistoryPart title={pickLocalized('Suivi postnatal', 'Postnatal follow-up')} rows={postnatal} areLines>
        {({ visit_at, mother_observations, newborn_observations }, index) => (
          <li key={index}>
            {[format.date(visit_at), mother_observations, newborn_observations].filter(Boolean).join('\n')}
          </li>
        )}
      </HistoryPart>
      <HistoryPart title={pickLocalized('Accouchement', 'Delivery')} rows={delivery && [delivery]}>
        {({ delivered_at, mode, attendant, mother_outcome }) => (
          <Fragment key="delivery">
            <p>
              {joined(format.dateTime(delivered_at), deliveryModes.label(pickLocalized, mode), attendant)}
            </p>
            {mother_outcome && <p className={styles.told}>{mother_outcome}</p>}
            {newborns?.map(({ patient_id, label, sex, birth_weight_g, apgar_1, apgar_5 }) => (
              <ListRow
                key={patient_id}
                leading={<IcRoundChildCare />}
                title={label || pickLocalized('Nouveau-né', 'Newborn')}
                subtitle={joined(
                  newbornSexes.label(pickLocalized, sex),
                  birth_weight_g && `${birth_weight_g} g`,
                  apgar_1 != null && `Apgar ${apgar_1}/${apgar_5 ?? '—'}`,
                )}
                trailing={<IcRoundChevronRight aria-hidden="true" />}
                onPress={() => void push(`/family/${patient_id}`)}
              />
            ))}
          </Fragment>
        )}
      </HistoryPart>
      <HistoryPart title={pickLocalized('Travail', 'Labour')} rows={labour} areLines>
        {({ observed_at, kind, obs_values, note }, index) => (
          <li key={index}>
            {joined(
              format.dateTime(observed_at),
              labourObservationKinds.label(pickLocalized, kind),
              valuesText(pickLocalized, obs_values, true),
              note,
            )}
          </li>
        )}
      </HistoryPart>
      <HistoryPart title={pickLocalized('Consultations prénatales', 'Prenatal visits')} rows={visits}>
        {(visit, index) => (
          <ListRow
            key={index}
            title={joined(format.date(visit.visit_at), visit.author)}
            subtitle={visitText(visit)}
          />
        )}
      </HistoryPart>
    </>
  );
}
