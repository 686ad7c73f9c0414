import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineInbox from '~icons/ic/outline-inbox';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import type { SupportHelpType } from '../../../../contract/oncology/support';
import { useActivePatientId } from '../../../core/account/active_patient';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ChoiceChips } from '../../../core/ui/fields/choice_chips';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import { Spinner } from '../../../core/ui/pages/spinner';
import { TabbedPage } from '../../../core/ui/pages/tabbed_page';
import { useBriefWait } from '../../../core/ui/pages/use_brief_wait';
import { MySupportRequestsTab } from './my_support_requests_tab';
import {
  mySupportOrganisationsProvider,
  mySupportRequestsProvider,
  supportOrganisationsProvider,
} from './support';
import { SupportInboxScreen } from './support_inbox_screen';
import { SupportOrganisationCard } from './support_organisation_card';
import { supportHelpTypes } from './support_words';

/** Who helps beside the treatment, and what was asked of them. */
export function OncologySupportScreen({ startsAtRequests }: { startsAtRequests: boolean }) {
  const pickLocalized = usePickLocalized();
  return (
    <TabbedPage
      title={pickLocalized('Accompagnement', 'Support')}
      extra={<ActingForBanner />}
      initial={startsAtRequests ? 'requests' : 'organisations'}
      tabs={[
        {
          value: 'organisations',
          label: pickLocalized('Organisations', 'Organizations'),
          content: <OrganisationsTab />,
        },
        { value: 'requests', label: pickLocalized('Mes demandes', 'My requests'), content: <RequestsTab /> },
      ]}
    />
  );
}

function RequestsTab() {
  const pickLocalized = usePickLocalized();
  const patientId = useActivePatientId();
  const { refetch } = useQuery({
    ...mySupportRequestsProvider(patientId ?? ''),
    enabled: patientId != null,
  });
  if (!patientId)
    return (
      <PageBody>
        <p>{pickLocalized("Votre dossier n'est pas encore ouvert.", 'Your record is not open yet.')}</p>
      </PageBody>
    );
  return (
    <PageBody onRefresh={refetch}>
      <MySupportRequestsTab patientId={patientId} />
    </PageBody>
  );
}

function OrganisationsTab() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const patientId = useActivePatientId();
  const own = useQuery(mySupportOrganisationsProvider);
  const [help, setHelp] = useState<SupportHelpType | ''>('');
  const organisations = useQuery(supportOrganisationsProvider(help, ''));
  const helpTypes = Object.entries(supportHelpTypes.options) as [SupportHelpType, string][];
  // What somebody is about to press doesn't move away under her finger.
  const areOwnComing = useBriefWait(own.isPending);
  if (areOwnComing)
    return (
      <PageBody>
        <Spinner />
      </PageBody>
    );
  return (
    <PageBody>
      {own.data?.map((organisation) => (
        <ListRow
          key={organisation.id}
          leading={<IcOutlineInbox />}
          tone="teal"
          title={organisation.name}
          subtitle={pickLocalized(
            `Espace structure · ${organisation.open} demande(s) en attente`,
            `Organization space · ${organisation.open} pending request(s)`,
          )}
          trailing={<IcRoundChevronRight aria-hidden="true" />}
          onPress={() => void pushView(<SupportInboxScreen organisation={organisation} />)}
        />
      ))}
      <InfoNote icon={<IcOutlineVerifiedUser />} tone="blue">
        {pickLocalized(
          'Ces organisations ont été vérifiées par Tuvela. Une demande transmet seulement votre nom et votre téléphone, avec votre accord ; jamais votre dossier médical.',
          'These organizations have been verified by Tuvela. A request only shares your name and phone number, with your consent; never your medical record.',
        )}
      </InfoNote>
      <ChoiceChips
        label={pickLocalized("Type d'aide", 'Type of help')}
        isLabelHidden
        inOneLine
        options={[
          { value: '', label: pickLocalized('Tout', 'All') },
          ...helpTypes.map(([value, label]) => ({ value, label: text(label) })),
        ]}
        value={help}
        onChange={setHelp}
      />
      <AsyncContent
        of={organisations}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized(
          'Aucune organisation vérifiée pour le moment. Elles apparaîtront ici dès leur vérification.',
          'No verified organization yet. They will appear here once verified.',
        )}
      >
        {(rows) => (
          <CardColumns>
            {rows.map((organisation) => (
              <SupportOrganisationCard
                key={organisation.id}
                organisation={organisation}
                patientId={patientId}
              />
            ))}
          </CardColumns>
        )}
      </AsyncContent>
    </PageBody>
  );
}
