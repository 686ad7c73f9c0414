import IcOutlineKey from '~icons/ic/outline-key';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcRoundContentCopy from '~icons/ic/round-content-copy';
import IcRoundLink from '~icons/ic/round-link';
import type { StaffDeclarationDetail } from '../../../../contract/facility/staff_declarations';
import { callAppRpc } from '../../../core/backend/backend';
import { showErrorSnack, showMessageSnack } from '../../../core/navigation/snack';
import { copyText } from '../../../core/platform/clipboard';
import { usePickLocalized } from '../../../core/text/language';
import { labelled } from '../../../core/text/wording';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TonalButton } from '../../../core/ui/buttons/tonal_button';
import { InWords } from '../../../core/ui/facts/in_words';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionCard } from '../../../core/ui/lists/section_card';
import { engagementStatuses } from './staff_words';
import { useDeclarationAction } from './use_declaration_action';

/** Which account the declared person has, or how it is found. */
export function DeclarationAccount({ detail }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  return (
    <SectionCard
      icon={<IcOutlineVerifiedUser />}
      title={pickLocalized('Compte et qualification', 'Account and qualification')}
    >
      {detail.linked_name == null ? <Unlinked detail={detail} /> : <Linked detail={detail} />}
    </SectionCard>
  );
}

function Linked({ detail }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  const { linked_name, qualification_verified, affiliation_status } = detail;
  return (
    <>
      <LabelValueLine
        label={pickLocalized('Compte Tuvela rattaché', 'Linked Tuvela account')}
        value={linked_name}
      />
      <LabelValueLine
        label={pickLocalized(
          'Qualification vérifiée par la plateforme',
          'Qualification verified by the platform',
        )}
        value={
          qualification_verified
            ? pickLocalized('oui', 'yes')
            : pickLocalized('non (aucun accès professionnel)', 'no (no professional access)')
        }
      />
      {affiliation_status && (
        <LabelValueLine
          label={pickLocalized('Rattachement confirmé par la personne', 'Engagement confirmed by the person')}
          value={
            affiliation_status === 'CONFIRMED' ? (
              pickLocalized('oui', 'yes')
            ) : (
              <>
                {affiliation_status}
                <InWords>{engagementStatuses.label(pickLocalized, affiliation_status)}</InWords>
              </>
            )
          }
        />
      )}
    </>
  );
}

function Unlinked({ detail }: { detail: StaffDeclarationDetail }) {
  const pickLocalized = usePickLocalized();
  const linkSuggestedProfile = useDeclarationAction();
  const { id, suggested_profile: suggested, invite_code: code, can_manage } = detail;
  const copyInvitationCode = () =>
    copyText(code ?? '').then(
      () => showMessageSnack(pickLocalized('Code copié.', 'Code copied.')),
      showErrorSnack,
    );
  if (!can_manage || (!suggested && !code)) {
    return <p>{pickLocalized('Aucun compte rattaché.', 'No account linked.')}</p>;
  }
  return (
    <>
      {suggested && (
        <ListRow
          leading={<IcRoundLink />}
          title={labelled(
            pickLocalized,
            ['Compte professionnel correspondant', 'Matching professional account'],
            suggested.name,
          )}
          subtitle={pickLocalized(
            'Même numéro et même profession. La personne confirmera le rattachement.',
            'Same number and profession. The person will confirm.',
          )}
        />
      )}
      {suggested && (
        <TonalButton
          label={pickLocalized('Rattacher', 'Link')}
          busy={linkSuggestedProfile.isPending}
          onPress={() =>
            linkSuggestedProfile.mutate(() =>
              callAppRpc('link_staff_profile', { p_declaration: id, p_user: suggested.user_id }),
            )
          }
        />
      )}
      {code && (
        <ListRow
          leading={<IcOutlineKey />}
          title={labelled(pickLocalized, ["Code d'invitation", 'Invitation code'], code)}
          subtitle={pickLocalized(
            "À remettre à la personne : elle le saisit dans Profil → Mes déclarations d'établissement.",
            'Give it to the person: they enter it in Profile → My facility declarations.',
          )}
          action={
            <IconButton
              label={pickLocalized('Copier le code', 'Copy the code')}
              icon={<IcRoundContentCopy />}
              onPress={copyInvitationCode}
            />
          }
        />
      )}
    </>
  );
}
