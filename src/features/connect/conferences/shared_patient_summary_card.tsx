import IcRoundBlock from '~icons/ic/round-block';
import IcRoundHourglassEmpty from '~icons/ic/round-hourglass-empty';
import IcRoundLock from '~icons/ic/round-lock';
import type { PresentedRecord, SharedRecordRow } from '../../../../contract/connect/conferences';
import { usePickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';
import type { Wording } from '../../../core/text/wording';
import { useWording } from '../../../core/text/wording';
import { BulletList } from '../../../core/ui/lists/bullet_list';
import { Card } from '../../../core/ui/lists/card';
import styles from './shared_patient_summary_card.module.css';

/** Why a record isn't there. */
const reasons = vocabulary(
  {
    PENDING: [
      "En attente de l'accord du patient",
      "Waiting for the patient's consent",
      'orange',
      IcRoundHourglassEmpty,
    ],
    WITHDRAWN: ['Accord retiré', 'Consent withdrawn', 'grey', IcRoundBlock],
    ENDED: [
      'Concertation clôturée : ce dossier ne peut plus être lu',
      'Conference closed: this record can no longer be read',
      'grey',
      IcRoundLock,
    ],
  },
  ['Refusé par le patient', 'Declined by the patient', 'grey', IcRoundBlock],
);

const sections = {
  allergies: ['Allergies', 'Allergies'],
  conditions: ['Antécédents', 'Conditions'],
  diagnoses: ['Diagnostics', 'Diagnoses'],
  treatments: ['Traitements en cours', 'Current treatments'],
  lab_results: ['Analyses (1 an)', 'Lab results (1 year)'],
  hospitalizations: ['Hospitalisations', 'Hospitalisations'],
} satisfies Partial<Record<keyof PresentedRecord, Wording>>;

type Line = NonNullable<PresentedRecord[keyof typeof sections]>[number];

/** A patient's record in a case conference, or why it isn't there. */
export function SharedPatientSummaryCard({ shared }: { shared: SharedRecordRow }) {
  const pickLocalized = usePickLocalized();
  const { status, purpose, record } = shared;
  return (
    <Card>
      <p className={styles.purpose}>{purpose}</p>
      {record ? (
        <Summary record={record} />
      ) : (
        <p className={styles.reason}>
          {reasons.icon(status)}
          {reasons.label(pickLocalized, status)}
        </p>
      )}
    </Card>
  );
}

function Summary({ record }: { record: PresentedRecord }) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const { name, age, sex, blood_group } = record;
  const isEmpty = Object.keys(sections).every((section) => !record[section as keyof typeof sections]?.length);
  const years = `${age ?? '—'} ${pickLocalized(age === 1 ? 'an' : 'ans', 'y')}`;
  return (
    <>
      <h2 className={styles.person}>
        {[name ?? '', years, sex ?? '', ...(blood_group ? [blood_group] : [])].join(' · ')}
      </h2>
      {isEmpty && (
        <p>{pickLocalized("Rien n'est noté dans ce dossier.", 'Nothing is noted in this record.')}</p>
      )}
      {Object.entries(sections).map(([section, title]) => {
        const lines = record[section as keyof typeof sections] ?? [];
        if (lines.length === 0) return null;
        return (
          <section key={section}>
            <h3 className={styles.heading}>{text(title as Wording)}</h3>
            <BulletList lines={lines.map(lineText)} empty="" />
          </section>
        );
      })}
    </>
  );
}

const lineText = (line: Line): string =>
  typeof line === 'string'
    ? line
    : Object.values(line)
        .flatMap((value) => value ?? [])
        .join(' · ');
