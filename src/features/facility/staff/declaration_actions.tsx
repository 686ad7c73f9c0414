import { useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcOutlineManageAccounts from '~icons/ic/outline-manage-accounts';
import {
  type StaffStatus,
  staffStatusesByFilter,
  undecidedStaffStatuses,
} from '../../../../contract/facility/staff';
import {
  isLacking,
  type StaffDecision,
  type StaffDeclarationDetail,
} from '../../../../contract/facility/staff_declarations';
import { callAppRpc } from '../../../core/backend/backend';
import { promptText } from '../../../core/form/text_prompts';
import { pushView } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { countedInEnglish, countedInFrench } from '../../../core/text/counted';
import { usePickLocalized } from '../../../core/text/language';
import { joinNames } from '../../../core/text/names';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { useSubmission } from './declaration_submission';
import { MovementDialog } from './movement_dialog';
import { useOtherName } from './other_name';
import { reloadStaff } from './staff';
import { StaffDeclarationForm } from './staff_declaration_form';
import styles from './staff_declaration_page.module.css';
import { declarationStatusLabel, explainStaffRefusal, missingPapersText } from './staff_words';
import { TraineeshipDialog } from './traineeship_dialog';
import { useDeclarationAction } from './use_declaration_action';

interface Action {
  label: string;
  when: readonly StaffStatus[];
  onPress: () => unknown;
  /** What comes next as a rule; it stays in reach at the bottom of the page. */
  isMain?: boolean;
}

/** What a manager can do with the declaration as it stands. */
export function DeclarationActions({ detail }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const { mutate: runDeclarationAction, isPending } = useDeclarationAction();
  const submission = useSubmission(detail);
  const { id, status, in_training, checklist, documents } = detail;
  const name = joinNames(detail.last_name, detail.middle_name, detail.first_name);

  const tell = (reached: StaffStatus) =>
    showMessageSnack(`${name} • ${declarationStatusLabel(pickLocalized, reached)}`);
  const decideDeclaration = async (p_decision: StaffDecision, p_note: string | null = null) => {
    await callAppRpc('decide_staff_declaration', { p_declaration: id, p_decision, p_note });
    tell(p_decision);
  };
  const askWhy = async (title: string, label: string, send: (reason: string) => Promise<unknown>) => {
    const common = { about: name, required: true, explain: explainStaffRefusal } as const;
    await promptText({ ...common, keptAs: `${title.replaceAll(' ', '_')} ${id}`, title, label, send });
    reloadStaff(holders);
  };
  const decideWith = (p_decision: 'INFO_REQUESTED' | 'REJECTED', title: string) => () =>
    askWhy(title, pickLocalized('Motif', 'Reason'), (reason) => decideDeclaration(p_decision, reason));
  const setDeclarationStatus = (p_status: 'SUSPENDED' | 'APPROVED' | 'ENDED', title: string) => () =>
    askWhy(
      title,
      pickLocalized(
        'Motif (les accès professionnels sont adaptés automatiquement)',
        'Reason (professional access is adapted automatically)',
      ),
      async (p_reason) => {
        await callAppRpc('set_staff_status', { p_declaration: id, p_status, p_reason });
        tell(p_status);
      },
    );
  const open = (view: ReactNode, presentation?: 'dialog') => async () => {
    await pushView(view, presentation);
    reloadStaff(holders);
  };

  const editDeclaration = open(<StaffDeclarationForm facilityId={detail.org_id} declaration={detail} />);
  const recordStaffMovement = open(<MovementDialog detail={detail} name={name} />, 'dialog');
  const closeTraineeship = open(<TraineeshipDialog detail={detail} name={name} />, 'dialog');

  const lacking = (checklist ?? []).filter(isLacking).length;
  const unverified = (documents ?? []).filter((paper) => paper.status === 'TO_VERIFY').length;
  // Nobody presses the button without having seen what stands against it.
  const otherName = useOtherName(detail);
  const warnings = [
    otherName,
    lacking > 0 && missingPapersText(pickLocalized, lacking),
    unverified > 0 &&
      pickLocalized(
        `${countedInFrench(unverified, 'pièce')} à vérifier`,
        `${countedInEnglish(unverified, 'document')} to verify`,
      ),
  ]
    .filter(Boolean)
    .join(' • ');
  const askInfo = pickLocalized('Demander un complément', 'Request information');
  const refuse = pickLocalized('Refuser', 'Reject');
  const suspend = pickLocalized('Suspendre', 'Suspend');
  const reactivate = pickLocalized('Réactiver', 'Reactivate');
  const leave = pickLocalized('Départ / fin', 'Departure / end');
  const actions: Action[] = [
    {
      label: pickLocalized('Modifier', 'Edit'),
      when: staffStatusesByFilter.OPEN,
      onPress: editDeclaration,
    },
    {
      label: pickLocalized('Soumettre', 'Submit'),
      when: staffStatusesByFilter.OPEN,
      onPress: submission.submit,
      isMain: true,
    },
    {
      label: pickLocalized('Prendre en vérification', 'Start review'),
      when: ['SUBMITTED'],
      onPress: () => runDeclarationAction(() => decideDeclaration('UNDER_REVIEW')),
    },
    {
      label: pickLocalized('Approuver', 'Approve'),
      when: staffStatusesByFilter.PENDING,
      onPress: () => runDeclarationAction(() => decideDeclaration('APPROVED')),
      isMain: true,
    },
    { label: askInfo, when: staffStatusesByFilter.PENDING, onPress: decideWith('INFO_REQUESTED', askInfo) },
    { label: refuse, when: staffStatusesByFilter.PENDING, onPress: decideWith('REJECTED', refuse) },
    {
      label: pickLocalized('Mouvement', 'Movement'),
      when: ['APPROVED'],
      onPress: recordStaffMovement,
    },
    { label: suspend, when: ['APPROVED'], onPress: setDeclarationStatus('SUSPENDED', suspend) },
    {
      label: reactivate,
      when: ['SUSPENDED'],
      onPress: setDeclarationStatus('APPROVED', reactivate),
      isMain: true,
    },
    {
      label: pickLocalized('Clôturer le stage', 'Close traineeship'),
      when: in_training ? ['APPROVED', 'SUSPENDED'] : [],
      onPress: closeTraineeship,
    },
    {
      label: leave,
      when: [...undecidedStaffStatuses, 'APPROVED', 'SUSPENDED'],
      onPress: setDeclarationStatus('ENDED', pickLocalized('Enregistrer le départ', 'Record departure')),
    },
  ];
  const offered = actions.filter(({ when }) => when.includes(status));
  const main = offered.find(({ isMain }) => isMain);
  const others = offered.filter(({ isMain }) => !isMain);
  if (offered.length === 0) return null;
  return (
    <>
      <SectionCard icon={<IcOutlineManageAccounts />} title={pickLocalized('Gérer', 'Manage')}>
        <div className={styles.actions}>
          {others.map(({ label, onPress }) => (
            <OutlinedButton key={label} label={label} disabled={isPending} onPress={onPress} />
          ))}
        </div>
      </SectionCard>
      {main && (
        <BottomBar>
          {warnings && <p className={styles.line}>{warnings}</p>}
          <PrimaryButton label={main.label} busy={isPending || submission.isBusy} onPress={main.onPress} />
        </BottomBar>
      )}
    </>
  );
}
