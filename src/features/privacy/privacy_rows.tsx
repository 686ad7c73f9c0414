import type { ReactNode } from 'react';
import IcOutlineFamilyRestroom from '~icons/ic/outline-family-restroom';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcOutlineSmartphone from '~icons/ic/outline-smartphone';
import type {
  ActiveShareRow,
  AuthorisedProfessionalRow,
  ConsentRow,
  PrivacyCentreRow,
  PrivacyRequestRow,
} from '../../../contract/privacy';
import { callAppRpc } from '../../core/backend/backend';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { useFormat } from '../../core/text/use_format';
import { labelled } from '../../core/text/wording';
import { TextButton } from '../../core/ui/buttons/text_button';
import { ListRow } from '../../core/ui/lists/list_row';
import { type PrivacyAction, usePrivacyAction } from './privacy';
import {
  legalBasisLabel,
  privacyRequestKindLabel,
  privacyRequestStatusLabel,
  privacyScopeLabel,
  sharedItemLabel,
} from './privacy_words';

const joinLines = (lines: (string | false | null | undefined)[]): string => lines.filter(Boolean).join('\n');

interface WithdrawableRowProps extends PrivacyAction {
  icon?: ReactNode;
  title: string;
  subtitle: string | null;
  /** What the button says; it withdraws where nothing else is said. */
  label?: string;
}

/** Something that the patient can end. */
function WithdrawableRow({ icon, title, subtitle, label, question, act }: WithdrawableRowProps) {
  const pickLocalized = usePickLocalized();
  const runPrivacyAction = usePrivacyAction();
  return (
    <ListRow
      leading={icon}
      title={title}
      subtitle={subtitle}
      action={
        <TextButton
          label={label ?? pickLocalized('Retirer', 'Withdraw')}
          busy={runPrivacyAction.isPending}
          onPress={() => runPrivacyAction.mutate({ question, act })}
        />
      }
    />
  );
}

/** Who can be let in again, and who comes back by herself: on a ward nobody can be treated whose record is closed. */
const whatFollows = (pickLocalized: PickLocalized): string =>
  pickLocalized(
    "Après cela, vous ne pourrez choisir de nouveau qu'un médecin : ni une sage-femme, ni un infirmier. Tant que des soins continuent à l'hôpital, un professionnel peut rouvrir le dossier : vous en serez prévenu par e-mail.",
    'After that you can only choose a doctor again: neither a midwife nor a nurse. As long as treatment in hospital goes on, a professional can open the record again: you will be told by email.',
  );

/** Whose record it is, when it isn't the reader's own: the same doctor may care for her and for several children. */
interface InRecordOf {
  childName: string | undefined;
}

const within = (name: string | null, childName: string | undefined): string =>
  [name, childName].filter(Boolean).join(' · ');

export function ConsentItem({ consent, childName }: InRecordOf & { consent: ConsentRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { id, grantee, scopes, purpose, legal_basis, expires_at, revocable } = consent;
  const subtitle = joinLines([
    scopes?.map((scope) => privacyScopeLabel(pickLocalized, scope)).join(', '),
    purpose,
    legalBasisLabel(pickLocalized, legal_basis),
    expires_at && `${pickLocalized("jusqu'au", 'until')} ${format.date(expires_at)}`,
  ]);
  if (revocable !== true) {
    return (
      <ListRow
        title={grantee}
        subtitle={joinLines([
          subtitle,
          pickLocalized(
            'Ne peut pas être retiré (autre fondement juridique)',
            'Cannot be withdrawn (other legal ground)',
          ),
        ])}
        trailing={<IcOutlineLock aria-hidden="true" />}
      />
    );
  }
  return (
    <WithdrawableRow
      title={grantee}
      subtitle={subtitle}
      question={{
        about: within(grantee, childName),
        text: pickLocalized(
          "Retirer cette autorisation ? Le retrait vaut pour l'avenir ; ce qui a déjà été consulté reste tracé.",
          'Withdraw this authorisation? It applies from now on; what was already viewed stays logged.',
        ),
        note: legal_basis === 'CARE_RELATIONSHIP' ? whatFollows(pickLocalized) : undefined,
      }}
      act={() => callAppRpc('revoke_consent', { p_consent: id })}
    />
  );
}

export function ShareItem({ share }: { share: ActiveShareRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const until = `${pickLocalized("jusqu'au", 'until')} ${format.date(share.expires_at)}`;
  return (
    <WithdrawableRow
      title={share.grantee}
      subtitle={`${sharedItemLabel(pickLocalized, share.item_type)} · ${until}`}
      act={() => callAppRpc('revoke_item_share', { p_share: share.id })}
    />
  );
}

interface ProfessionalItemProps extends InRecordOf {
  professional: AuthorisedProfessionalRow;
  patientId: string | null;
}

export function ProfessionalItem({ professional, patientId, childName }: ProfessionalItemProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { user_id, name, scopes, since } = professional;
  return (
    <WithdrawableRow
      title={name}
      subtitle={joinLines([
        scopes?.map((scope) => privacyScopeLabel(pickLocalized, scope)).join(', '),
        since && `${pickLocalized('depuis le', 'since')} ${format.date(since)}`,
      ])}
      label={pickLocalized("Retirer l'accès", 'End access')}
      question={{
        about: name,
        text: childName
          ? pickLocalized(
              `Retirer l'accès de ce professionnel au dossier « ${childName} » ?`,
              `End this professional's access to the record of ${childName}?`,
            )
          : pickLocalized(
              "Retirer l'accès de ce professionnel à votre dossier ?",
              "End this professional's access to your record?",
            ),
        note: whatFollows(pickLocalized),
      }}
      act={() => callAppRpc('end_professional_access', { p_patient: patientId, p_member: user_id })}
    />
  );
}

type DeviceRow = NonNullable<PrivacyCentreRow['app_devices']>[number];

export function AppDeviceItem({ device }: { device: DeviceRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const name = device.model ?? device.platform;
  return (
    <WithdrawableRow
      icon={<IcOutlineSmartphone />}
      title={name}
      subtitle={`${pickLocalized('vu le', 'seen')} ${format.date(device.last_seen)}`}
      question={{
        about: name,
        text: pickLocalized(
          'Déconnecter cet appareil ? Il devra se reconnecter.',
          'Disconnect this device? It will have to sign in again.',
        ),
      }}
      act={() => callAppRpc('revoke_device', { p_device_id: device.id })}
    />
  );
}

type MeasurementDeviceRow = NonNullable<PrivacyCentreRow['measurement_devices']>[number];

export const MeasurementDeviceItem = ({ device }: { device: MeasurementDeviceRow }) => (
  <WithdrawableRow
    icon={<IcOutlineMonitorHeart />}
    title={device.label ?? device.model ?? '—'}
    subtitle={device.model}
    act={() => callAppRpc('revoke_patient_device', { p_device: device.id })}
  />
);

type CaregiverRow = NonNullable<PrivacyCentreRow['caregivers']>[number];

export function CaregiverItem({ caregiver }: { caregiver: CaregiverRow }) {
  const pickLocalized = usePickLocalized();
  return (
    <WithdrawableRow
      icon={<IcOutlineFamilyRestroom />}
      title={caregiver.name ?? pickLocalized('Invitation en attente', 'Invitation pending')}
      subtitle={pickLocalized('Proche aidant', 'Caregiver')}
      act={() => callAppRpc('revoke_caregiver', { p_link: caregiver.id })}
    />
  );
}

export function RequestItem({ request }: { request: PrivacyRequestRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { id, kind, status, details, response, legal_basis, due_at } = request;
  const isOpen = status === 'SUBMITTED' || status === 'IN_REVIEW';
  const row = {
    title: privacyRequestKindLabel(pickLocalized, kind),
    subtitle: joinLines([
      privacyRequestStatusLabel(pickLocalized, status),
      details,
      response && labelled(pickLocalized, ['Réponse', 'Answer'], response),
      legal_basis && legalBasisLabel(pickLocalized, legal_basis),
      isOpen &&
        `${pickLocalized('réponse attendue avant le', 'answer expected before')} ${format.date(due_at)}`,
    ]),
  };
  if (status !== 'SUBMITTED') return <ListRow {...row} />;
  return (
    <WithdrawableRow
      {...row}
      label={pickLocalized('Annuler', 'Cancel')}
      act={() => callAppRpc('cancel_privacy_request', { p_request: id })}
    />
  );
}
