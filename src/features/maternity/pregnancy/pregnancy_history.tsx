import { type ComponentType, Fragment, type ReactNode } from 'react';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundChildCare from '~icons/ic/round-child-care';
import type {
  NewbornRow,
  PregnancySummary,
  PrenatalVisitRow,
} from '../../../../contract/maternity/pregnancies';
import { patientLocation } from '../../../core/account/patient_location';
import { push } from '../../../core/navigation/page_stack';
import { type PickLocalized, usePickLocalized } from '../../../core/text/language';
import { type Format, useFormat } from '../../../core/text/use_format';
import { Card } from '../../../core/ui/lists/card';
import { ListRow } from '../../../core/ui/lists/list_row';
import { valuesText } from './in_words';
import styles from './pregnancy_summary_card.module.css';
import { deliveryModes, labourObservationKinds, newbornSexes } from './pregnancy_words';

const joined = (parts: readonly ReactNode[]): string => parts.filter(Boolean).join(' • ');

const unknown = '—';

/** What was seen at a prenatal visit. */
function visitText(
  pickLocalized: PickLocalized,
  format: Format,
  visit: PrenatalVisitRow,
  isOwn: boolean,
): string {
  const { bp_systolic: systolic, bp_diastolic: diastolic, weight_kg, fundal_height_cm: height } = visit;
  const { fetal_heart_rate: heart, next_visit_on: next } = visit;
  const number = (value: number | null) => (value == null ? unknown : format.quantity(value));
  const seen = joined([
    systolic &&
      `${isOwn ? pickLocalized('Tension', 'Blood pressure') : 'TA'} ${number(systolic)}/${number(diastolic)}`,
    weight_kg && `${number(weight_kg)} kg`,
    height &&
      `${isOwn ? pickLocalized('Hauteur du ventre', 'Height of the belly') : 'HU'} ${number(height)} cm`,
    heart && `${isOwn ? pickLocalized('Cœur du bébé', "Baby's heart") : 'BCF'} ${number(heart)}`,
    next && `${pickLocalized('prochaine', 'next')} ${format.date(next)}`,
  ]);
  return [seen, visit.observations].filter(Boolean).join('\n');
}

const newbornText = (pickLocalized: PickLocalized, newborn: NewbornRow): string =>
  joined([
    newbornSexes.label(pickLocalized, newborn.sex),
    newborn.birth_weight_g && `${newborn.birth_weight_g} g`,
    newborn.apgar_1 != null && `Apgar ${newborn.apgar_1}/${newborn.apgar_5 ?? unknown}`,
  ]);

interface PregnancyHistoryProps {
  pregnancy: PregnancySummary;
  /** The woman herself reads it: without abbreviations, and her children's pages are hers. */
  isOwn?: boolean;
}

/**
 * What has been written down about a pregnancy, the latest on top, each kind in a card of its own; her own page frames
 * them together.
 */
export function PregnancyHistory({ pregnancy, isOwn = false }: PregnancyHistoryProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { visits, labour, delivery, newborns, postnatal } = pregnancy;
  const newbornWord = pickLocalized('Nouveau-né', 'Newborn');
  const Frame = isOwn ? Fragment : Card;
  return (
    <>
      <Part
        Frame={Frame}
        title={pickLocalized('Suivi postnatal', 'Postnatal follow-up')}
        rows={postnatal}
        areLines
      >
        {(visit, index) => (
          <li key={index}>
            {[
              joined([
                format.date(visit.visit_at),
                visit.danger_signs_explained &&
                  pickLocalized("signes d'alerte expliqués", 'warning signs explained'),
              ]),
              visit.mother_observations,
              visit.newborn_observations,
            ]
              .filter(Boolean)
              .join('\n')}
          </li>
        )}
      </Part>
      <Part Frame={Frame} title={pickLocalized('Accouchement', 'Delivery')} rows={delivery && [delivery]}>
        {({ delivered_at, mode, attendant, mother_outcome }) => (
          <Fragment key="delivery">
            <p>
              {joined([format.dateTime(delivered_at), deliveryModes.label(pickLocalized, mode), attendant])}
            </p>
            {mother_outcome && <p className={styles.told}>{mother_outcome}</p>}
            {newborns?.map((newborn) => (
              <ListRow
                key={newborn.patient_id}
                leading={<IcRoundChildCare />}
                title={newborn.label || newbornWord}
                subtitle={newbornText(pickLocalized, newborn)}
                trailing={<IcRoundChevronRight aria-hidden="true" />}
                onPress={() =>
                  void push(
                    isOwn
                      ? `/family/${newborn.patient_id}`
                      : patientLocation(newborn.patient_id, newborn.label ?? ''),
                  )
                }
              />
            ))}
          </Fragment>
        )}
      </Part>
      <Part Frame={Frame} title={pickLocalized('Travail', 'Labour')} rows={labour} areLines>
        {(seen, index) => (
          <li key={index}>
            {joined([
              format.dateTime(seen.observed_at),
              labourObservationKinds.label(pickLocalized, seen.kind),
              valuesText(pickLocalized, seen.obs_values, isOwn),
              seen.note,
            ])}
          </li>
        )}
      </Part>
      <Part Frame={Frame} title={pickLocalized('Consultations prénatales', 'Prenatal visits')} rows={visits}>
        {(visit, index) => (
          <ListRow
            key={index}
            title={joined([format.date(visit.visit_at), visit.author])}
            subtitle={visitText(pickLocalized, format, visit, isOwn)}
          />
        )}
      </Part>
    </>
  );
}

interface PartProps<Row> {
  Frame: ComponentType<{ children: ReactNode }> | typeof Fragment;
  title: string;
  rows: readonly Row[] | null;
  /** They are short texts, one below the other. */
  areLines?: boolean;
  children: (row: Row, index: number) => ReactNode;
}

function Part<Row>({ Frame, title, rows, areLines, children }: PartProps<Row>) {
  if (!rows || rows.length === 0) return null;
  return (
    <Frame>
      <h3 className={styles.heading}>{title}</h3>
      {areLines ? <ul className={styles.lines}>{rows.map(children)}</ul> : rows.map(children)}
    </Frame>
  );
}
