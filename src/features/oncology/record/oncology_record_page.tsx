/*
 * Shows the patient the cancer-related part of the record, without any editing. The outer
 * component settles which patient is active; the inner one runs a single query for that patient
 * and hands the resulting row to a column of cards. Each card picks its own fields from that one
 * row, so a refresh renews them together. The lists of sheets, diagnoses, imaging and reports go
 * through one small helper, which decides between the rows and a sentence for an empty list.
 * Opening the full record at the bottom leads to a different path when somebody else is
 * represented.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineBadge from '~icons/ic/outline-badge';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineFolderShared from '~icons/ic/outline-folder-shared';
import IcOutlineMedication from '~icons/ic/outline-medication';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import type { OncologyRecordRow } from '../../../../contract/oncology/record';
import { useActivePatientId, useRepresentedPatient } from '../../../core/account/active_patient';
import { locationAbout } from '../../../core/account/patient_location';
import { push } from '../../../core/navigation/page_stack';
import { ownPurpose } from '../../../core/patient/treatments';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import styles from '../network/oncology_cards.module.css';
import { useOncologyPages } from '../oncology_pages';
import { AssessmentsSection } from './assessments_section';
import { NoRecordYet } from './no_record_yet';
import { oncologyRecordProvider } from './oncology_record';
import { factLine, oncologyDateText, stageOf } from './treatment_words';

/** Everything in a patient's record that is about cancer, for herself. */
export function OncologyRecordPage() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  // The query lives in a component of its own because a hook may not be called conditionally.
  // Mounted from here, it can rely on a non-empty id; without one, the page shows the placeholder
  // and asks the backend for no record.
  if (patientId) return <OwnRecord patientId={patientId} />;
  return (
    <SimplePage title={pickLocalized('Dossier oncologique', 'Oncology record')}>
      <NoRecordYet />
    </SimplePage>
  );
}

function OwnRecord({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  // Decides where the last button leads: when it is set, the path is built from its id and label,
  // otherwise it is plain /records. The query below doesn't depend on it, but on the active id.
  const about = useRepresentedPatient();
  // The purpose goes to the provider together with the id. The professional page asks for the same
  // kind of record with another purpose, so the two must not be exchanged.
  const record = useQuery(oncologyRecordProvider(patientId, ownPurpose));
  return (
    <SimplePage
      title={pickLocalized('Dossier oncologique', 'Oncology record')}
      extra={<ActingForBanner />}
      onRefresh={() => record.refetch()}
    >
      <AsyncContent of={record}>
        {(row) => (
          <>
            <InfoNote icon={<IcOutlineVerifiedUser />} tone="blue">
              {pickLocalized(
                "Cette vue reprend les éléments de votre dossier Tuvela liés à la cancérologie. Rien n'est recopié : tout reste dans votre dossier unique.",
                'This view gathers the cancer-related items of your Tuvela record. Nothing is copied: everything stays in your single record.',
              )}
            </InfoNote>
            <Sheets record={row} />
            <Assessments record={row} />
            <Diagnoses record={row} />
            <Imaging record={row} />
            <Reports record={row} />
            <PrimaryButton
              icon={<IcOutlineFolderShared />}
              label={pickLocalized('Ouvrir mon dossier complet', 'Open my full record')}
              onPress={() =>
                void push(about ? locationAbout('/records/timeline', about.id, about.label) : '/records')
              }
            />
          </>
        )}
      </AsyncContent>
    </SimplePage>
  );
}

interface PartProps {
  /**
   * The whole row, not a ready-made list, so that a card can combine several fields, as the sheets
   * do with the details and the number of plans.
   */
  record: OncologyRecordRow;
}

/**
 * The word for "stage" is added when the sheet has a stage; without one the piece is falsy, so the
 * subtitle doesn't get the word with nothing behind it. The button to the follow-up depends on the
 * plans alone: with no sheet and two plans, the sentence for an empty list and "2 treatment
 * plan(s)" stand together.
 */
function Sheets({ record }: PartProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const pages = useOncologyPages();
  // A missing list counts as 0, which leaves the button out.
  const plans = record.plans?.length ?? 0;
  return (
    <SectionCard
      icon={<IcOutlineBadge />}
      title={pickLocalized('Fiche établie par votre médecin', 'Sheet established by your doctor')}
    >
      <Rows
        of={record.details}
        empty={pickLocalized(
          'Aucune fiche oncologique saisie par un médecin.',
          'No oncology sheet entered by a doctor.',
        )}
      >
        {(sheet) => (
          <ListRow
            key={sheet.id}
            title={sheet.cancer_site}
            subtitle={factLine(
              sheet.histology,
              sheet.stage && `${pickLocalized('stade', 'stage')} ${stageOf(sheet)}`,
              oncologyDateText(format.date, sheet.diagnosed_on),
              sheet.recorded_by,
            )}
          />
        )}
      </Rows>
      {plans > 0 && (
        <TextButton
          icon={<IcOutlineMedication />}
          label={pickLocalized(
            `${plans} plan(s) de traitement : voir le suivi`,
            `${plans} treatment plan(s): see follow-up`,
          )}
          onPress={() => void pages.open('/oncology/treatment')}
        />
      )}
    </SectionCard>
  );
}

/**
 * Passes the list on unchanged. The professional page uses the same section under a title of its
 * own, so a change to how questionnaires look touches both pages.
 */
function Assessments({ record: { assessments } }: PartProps) {
  const pickLocalized = usePickLocalized();
  return (
    <AssessmentsSection
      title={pickLocalized('Questionnaires ajoutés (déclaré)', 'Added questionnaires (self-reported)')}
      assessments={assessments}
    />
  );
}

/**
 * A row names its code when there is one: ICD11 is written as CIM-11 and every other system as
 * CIM-10. In the same way, everything but CONFIRMED reads as suspected, so a further value in the
 * contract would fall into these second branches unless it gets its own.
 */
function Diagnoses({ record }: PartProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  // Any of them may be the cancer: nobody gives a code to what is written in a report.
  const uncoded = record.uncoded_diagnoses ?? 0;
  // The uncoded ones are a number beside the list, not part of it. With no coded diagnosis and 3
  // uncoded ones, the card shows the sentence for an empty list and below it the pointer to the
  // full record; with 0 that pointer is left out.
  return (
    <SectionCard icon={<IcOutlineDescription />} title={pickLocalized('Diagnostics', 'Diagnoses')}>
      <Rows
        of={record.diagnoses}
        empty={pickLocalized('Aucun diagnostic de cancérologie enregistré.', 'No cancer diagnosis recorded.')}
      >
        {({ id, label, code, code_system, certainty, recorded_at }) => (
          <ListRow
            key={id}
            title={label}
            subtitle={factLine(
              code && `${code_system === 'ICD11' ? 'CIM-11' : 'CIM-10'} ${code}`,
              certainty === 'CONFIRMED'
                ? pickLocalized('confirmé', 'confirmed')
                : pickLocalized('suspecté', 'suspected'),
              oncologyDateText(format.date, recorded_at),
            )}
          />
        )}
      </Rows>
      {uncoded > 0 && (
        <p className={styles.aside}>
          {pickLocalized(
            `${uncoded} autre(s) diagnostic(s) sans code : voir le dossier complet.`,
            `${uncoded} other uncoded diagnosis(es): see the full record.`,
          )}
        </p>
      )}
    </SectionCard>
  );
}

/**
 * Orders and documents come as two lists with different fields, and either may be missing. They
 * are brought to one shape of title and moment, so that one list and one empty sentence serve
 * both.
 */
function Imaging({ record: { imaging_orders, imaging_documents } }: PartProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  // Orders come first, then documents, each in the order received; nothing sorts them by date. The
  // title uses || because an empty list of tests joins to an empty string, which ?? would let
  // through: two tests give "A, B", while none or a missing list gives the general words for a
  // request.
  const rows = [
    ...(imaging_orders ?? []).map(({ tests, ordered_at }) => ({
      title: tests?.join(', ') || pickLocalized("Demande d'imagerie", 'Imaging request'),
      at: ordered_at,
    })),
    ...(imaging_documents ?? []).map(({ title, recorded_at }) => ({ title, at: recorded_at })),
  ];
  // The merged rows carry no id, so the title and the moment together make the key.
  return (
    <SectionCard icon={<IcOutlineMonitorHeart />} title={pickLocalized('Imagerie', 'Imaging')}>
      <Rows of={rows} empty={pickLocalized("Aucun examen d'imagerie.", 'No imaging exam.')}>
        {({ title, at }) => (
          <ListRow key={`${title} ${at}`} title={title} subtitle={oncologyDateText(format.date, at)} />
        )}
      </Rows>
    </SectionCard>
  );
}

/**
 * A report has no id among the fields used here, so practitioner and signing moment together make
 * the key. The same doctor can thus appear with several reports signed at different moments.
 */
function Reports({ record: { specialist_reports } }: PartProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <SectionCard
      icon={<IcOutlineDescription />}
      title={pickLocalized('Comptes rendus de spécialistes', 'Specialist reports')}
    >
      <Rows
        of={specialist_reports}
        empty={pickLocalized('Aucun compte rendu de spécialiste.', 'No specialist report.')}
      >
        {({ practitioner, specialty, signed_at }) => (
          <ListRow
            key={`${practitioner} ${signed_at}`}
            title={practitioner}
            subtitle={factLine(specialty, oncologyDateText(format.date, signed_at))}
          />
        )}
      </Rows>
    </SectionCard>
  );
}

interface RowsProps<Row> {
  /**
   * Null and an empty list mean the same to the reader: the sentence in "empty" is shown for both.
   */
  of: readonly Row[] | null;
  empty: string;
  /**
   * Has to set the key on what it returns, since the helper adds none.
   */
  children: (row: Row) => ReactNode;
}

/**
 * A null list gives undefined for its length and an empty one gives 0; both are falsy and lead to
 * the sentence. The function goes straight to map, which also passes an index and the array, so a
 * second parameter in a caller would receive the index.
 */
function Rows<Row>({ of: rows, empty, children }: RowsProps<Row>) {
  return rows?.length ? rows.map(children) : <p>{empty}</p>;
}
