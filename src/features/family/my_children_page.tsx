import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundHourglassTop from '~icons/ic/round-hourglass-top';
import IcRoundPersonAdd from '~icons/ic/round-person-add';
import type { LinkStatus, RepresentedPatient } from '../../../contract/family';
import { keptFamilyProvider } from '../../core/account/kept_family';
import { useOnboardingState } from '../../core/account/onboarding';
import { displayName } from '../../core/account/represented_patients';
import { push } from '../../core/navigation/page_stack';
import { showMessageSnack } from '../../core/navigation/snack';
import { type PickLocalized, usePickLocalized } from '../../core/text/language';
import { type Format, useFormat } from '../../core/text/use_format';
import { labelled } from '../../core/text/wording';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { PersonAvatar } from '../../core/ui/facts/person_avatar';
import { Card } from '../../core/ui/lists/card';
import { ListRow } from '../../core/ui/lists/list_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { OfflineCopyBanner } from '../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { DueNow } from './due_now';
import { canAskAgain, linkStatuses, linkText, relationships } from './family';
import { rememberSeenLinks } from './seen_links';

/** Whom the signed-in person represents, and how far the check of each link has got. */
export function MyChildrenPage() {
  const pickLocalized = usePickLocalized();
  // She comes to see how far the check has got.
  const children = useQuery({ ...keptFamilyProvider, staleTime: 0 });
  const { data: family, savedAt = null } = children.data ?? {};
  const readAt = children.dataUpdatedAt;
  useEffect(() => {
    if (family && savedAt == null) void rememberSeenLinks(family, readAt);
  }, [family, savedAt, readAt]);
  return (
    <SimplePage title={pickLocalized('Mes enfants', 'My children')} onRefresh={children.refetch}>
      <OfflineCopyBanner savedAt={savedAt} busy={children.isFetching} onRetry={children.refetch} />
      {family && <DueInFamily family={family} />}
      <Card>
        <p>
          {pickLocalized(
            'Vous pouvez inscrire un enfant dont vous êtes le parent ou le représentant légal. Un agent de Tuvela vérifie le lien avant tout accès au dossier. Votre accord ne vaut pas pour tout : chaque partage et chaque transcription restent des décisions séparées. À 18 ans, votre accès prend fin.',
            'You can register a child for whom you are the parent or legal representative. A Tuvela agent checks the link before any access to the record. Your consent does not cover everything: each share and each transcript remains a separate decision. At 18, your access ends.',
          )}
        </p>
      </Card>
      <AsyncContent
        of={children}
        isEmpty={({ data }) => data.length === 0}
        empty={pickLocalized('Aucun enfant inscrit.', 'No child registered.')}
      >
        {({ data }) =>
          data.map((row) => (
            <ChildRow key={row.patient_id} child={row} isRefusedForNow={canAskAgain(row, data)} />
          ))
        }
      </AsyncContent>
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Inscrire un enfant', 'Register a child')}
          icon={<IcRoundPersonAdd />}
          onPress={() => push('/family/add')}
        />
      </BottomBar>
    </SimplePage>
  );
}

/** Of her children and of herself: a notification may not have said who is meant. */
function DueInFamily({ family }: { family: readonly RepresentedPatient[] }) {
  const ownId = useOnboardingState()?.patientId;
  const people = family
    .filter(({ status }) => status === 'VERIFIED')
    .map((child) => ({ id: child.patient_id, name: displayName(child) }));
  if (people.length === 0) return null;
  return <DueNow people={ownId ? [...people, { id: ownId, name: null }] : people} />;
}

const aboutLink = (pickLocalized: PickLocalized, format: Format, child: RepresentedPatient): string =>
  [
    format.date(child.date_of_birth),
    relationships.label(pickLocalized, child.relationship),
    linkStatuses.label(pickLocalized, child.status),
    child.rejection_reason,
    // She needs it to take over her record, and no other page of her parents shows it any more.
    child.status === 'ENDED' &&
      child.record_number &&
      labelled(
        pickLocalized,
        ['Numéro de dossier, à lui donner', 'Record number, for them'],
        child.record_number,
      ),
  ]
    .filter(Boolean)
    .join(' · ');

const trailing: Partial<Record<LinkStatus, ReactNode>> = {
  VERIFIED: <IcRoundChevronRight aria-hidden="true" />,
  PENDING: <IcRoundHourglassTop aria-hidden="true" />,
};

interface ChildRowProps {
  child: RepresentedPatient;
  /** Another proof may still open the record. */
  isRefusedForNow: boolean;
}

function ChildRow({ child, isRefusedForNow }: ChildRowProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const name = displayName(child);
  const isOpen = child.status === 'VERIFIED';
  return (
    <ListRow
      leading={<PersonAvatar photoPath={null} initials={[...name][0]?.toUpperCase() ?? '?'} radius={24} />}
      title={name}
      subtitle={aboutLink(pickLocalized, format, child)}
      trailing={trailing[child.status ?? 'PENDING'] ?? <IcOutlineInfo aria-hidden="true" />}
      action={
        isRefusedForNow && (
          <TextButton
            label={pickLocalized('Envoyer un autre justificatif', 'Send another proof')}
            onPress={() => push(`/family/add?refused=${child.patient_id}`)}
          />
        )
      }
      onPress={() =>
        isOpen ? push(`/family/${child.patient_id}`) : showMessageSnack(linkText(pickLocalized, child))
      }
    />
  );
}
