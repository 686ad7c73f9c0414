import { useQuery } from '@tanstack/react-query';
import IcOutlineHistory from '~icons/ic/outline-history';
import IcOutlinePerson from '~icons/ic/outline-person';
import IcOutlineSwapHoriz from '~icons/ic/outline-swap-horiz';
import IcRoundContentCopy from '~icons/ic/round-content-copy';
import IcRoundInfo from '~icons/ic/round-info';
import IcRoundVerifiedUser from '~icons/ic/round-verified-user';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { StaffDeclarationDetail } from '../../../../contract/facility/staff_declarations';
import { usePickLocalized } from '../../../core/text/language';
import { joinNames } from '../../../core/text/names';
import { useFormat } from '../../../core/text/use_format';
import { labelled } from '../../../core/text/wording';
import { CallButton } from '../../../core/ui/buttons/call_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { StatusChip } from '../../../core/ui/facts/status_chip';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { DeclarationAccount } from './declaration_account';
import { DeclarationActions } from './declaration_actions';
import { DeclarationPapers } from './declaration_papers';
import { useOtherName } from './other_name';
import { PeriodNote } from './period_note';
import { staffDeclarationProvider } from './staff';
import styles from './staff_declaration_page.module.css';
import {
  declarationStatusColor,
  declarationStatusLabel,
  movementKinds,
  staffActions,
  staffCategoryLabel,
  staffRelationLabel,
} from './staff_words';

/** One person's declaration: her facility works on it, she herself reads it. */
export function StaffDeclarationPage({ id }: { id: string }) {
  const pickLocalized = usePickLocalized();
  const declaration = useQuery(staffDeclarationProvider(id));
  return (
    <SimplePage title={pickLocalized('Déclaration', 'Declaration')} onRefresh={declaration.refetch} wide>
      <AsyncContent of={declaration}>{(detail) => <Declaration detail={detail} />}</AsyncContent>
    </SimplePage>
  );
}

function Declaration({ detail }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  const { status, exception_reason, duplicates } = detail;
  const warning = useOtherName(detail);
  const isOpen = status !== 'REJECTED' && status !== 'ENDED';
  return (
    <>
      <h2 className={styles.name}>{joinNames(detail.last_name, detail.middle_name, detail.first_name)}</h2>
      <div className={styles.chips}>
        <StatusChip
          label={declarationStatusLabel(pickLocalized, status)}
          tone={declarationStatusColor(status)}
        />
        <StatusChip label={staffCategoryLabel(pickLocalized, detail.category)} tone="grey" />
        <StatusChip label={staffRelationLabel(pickLocalized, detail.relation_type)} tone="grey" />
        {detail.clinical_access && (
          <StatusChip
            label={pickLocalized('Accès au service actif', 'Department access active')}
            tone="teal"
            icon={<IcRoundVerifiedUser />}
          />
        )}
      </div>
      {isOpen && warning && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="red">
          {warning}
        </InfoNote>
      )}
      <PeriodNote of={detail} canRenew={detail.can_manage} />
      <CardColumns>
        <Facts detail={detail} />
        {exception_reason && (
          <InfoNote icon={<IcRoundWarningAmber />} tone="orange">
            {labelled(
              pickLocalized,
              ['Soumis avec exception', 'Submitted with an exception'],
              exception_reason,
            )}
          </InfoNote>
        )}
        <DeclarationAccount detail={detail} />
        {duplicates && duplicates.length > 0 && (
          <InfoNote icon={<IcRoundContentCopy />} tone="red">
            {labelled(
              pickLocalized,
              ['Doublon possible', 'Possible duplicate'],
              duplicates.map(({ name, reference }) => `${name} (${reference})`).join(', '),
            )}
          </InfoNote>
        )}
        <DeclarationPapers detail={detail} />
        {detail.can_manage && <DeclarationActions detail={detail} />}
        {status === 'APPROVED' && (
          <InfoNote icon={<IcRoundInfo />} tone="blue">
            {pickLocalized(
              "Approbation interne de l'établissement : elle ne vaut pas licence officielle. L'accès au service n'est ouvert que si la personne a confirmé le rattachement, que sa qualification est vérifiée par la plateforme et qu'elle n'est pas en formation.",
              'Internal approval by the facility: not an official licence. Department access only opens if the person confirmed, their qualification is verified by the platform, and they are not in training.',
            )}
          </InfoNote>
        )}
        <Movements detail={detail} />
        <Events detail={detail} />
      </CardColumns>
    </>
  );
}

function Facts({ detail }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { starts_on, ends_on, certificate_issued_at } = detail;
  const always: [label: string, value: string][] = [
    [pickLocalized('Référence', 'Reference'), detail.reference],
    [pickLocalized('Établissement', 'Facility'), detail.organization],
  ];
  const known: [label: string, value: string | null][] = [
    [pickLocalized('Service', 'Department'), detail.department],
    [pickLocalized('Fonction', 'Function'), detail.function_title],
    [pickLocalized('Spécialité', 'Specialty'), detail.specialty],
    [pickLocalized('N° professionnel', 'Professional no.'), detail.professional_number],
    [pickLocalized('Période', 'Period'), `${starts_on ?? '—'} → ${ends_on ?? '—'}`],
    [pickLocalized('Superviseur', 'Supervisor'), detail.supervisor],
    [pickLocalized('Établissement de formation', 'Training institution'), detail.training_institution],
    [pickLocalized('Programme', 'Programme'), detail.training_program],
    [pickLocalized('Évaluation', 'Evaluation'), detail.training_evaluation],
    [
      pickLocalized('Attestation délivrée', 'Certificate issued'),
      certificate_issued_at && format.date(certificate_issued_at),
    ],
    [pickLocalized('Motif / note', 'Reason / note'), detail.status_note],
    [pickLocalized('Objectifs', 'Objectives'), detail.training_objectives],
    ['E-mail', detail.email],
    [pickLocalized('Téléphone', 'Phone'), detail.can_manage ? null : detail.phone],
  ];
  return (
    <SectionCard icon={<IcOutlinePerson />} title={pickLocalized('Rattachement', 'Engagement')}>
      {[...always, ...known].map(
        ([label, value]) => value && <LabelValueLine key={label} label={label} value={value} />,
      )}
      {detail.can_manage && detail.phone && <CallButton number={detail.phone} />}
    </SectionCard>
  );
}

interface LineProps {
  parts: (string | null)[];
  /** What the code among them means. */
  meaning: string;
}

const Line = ({ parts, meaning }: LineProps) => (
  <p className={styles.line}>
    {parts.filter(Boolean).join(' • ')}
    <InWords>{meaning}</InWords>
  </p>
);

function Movements({ detail: { assignments } }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <SectionCard
      icon={<IcOutlineSwapHoriz />}
      title={pickLocalized('Affectations et mouvements', 'Assignments and movements')}
    >
      {assignments?.map(({ at, kind, department, ends_on, note, by }, index) => (
        <Line
          key={index}
          parts={[
            format.date(at),
            kind,
            [department, ends_on && `→ ${ends_on}`].filter(Boolean).join(' '),
            note,
            by,
          ]}
          meaning={movementKinds.label(pickLocalized, kind)}
        />
      ))}
      {!assignments?.length && <p>{pickLocalized('Aucun pour le moment.', 'None so far.')}</p>}
    </SectionCard>
  );
}

function Events({ detail: { events } }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  return (
    <SectionCard icon={<IcOutlineHistory />} title={pickLocalized('Historique', 'History')}>
      {events?.map(({ at, action, note, by }, index) => (
        <Line
          key={index}
          parts={[format.dateTime(at), action, note, by]}
          meaning={staffActions.label(pickLocalized, action)}
        />
      ))}
    </SectionCard>
  );
}
