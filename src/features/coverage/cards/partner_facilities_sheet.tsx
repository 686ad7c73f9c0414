import { queryOptions, useQuery } from '@tanstack/react-query';
import IcRoundLocalHospital from '~icons/ic/round-local-hospital';
import { callAppRpc } from '../../../core/backend/backend';
import { usePickLocalized } from '../../../core/text/language';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { InWords } from '../../../core/ui/facts/in_words';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { organisationTypeText } from '../../dossier/vocabulary/facility_vocabulary';

const partnerFacilitiesProvider = (memberId: string) =>
  queryOptions({
    queryKey: ['partner_facilities', memberId],
    queryFn: async () => (await callAppRpc('partner_facilities', { p_member: memberId })) ?? [],
    refetchOnMount: 'always',
  });

/** Where a membership is accepted. */
export function PartnerFacilitiesSheet({ memberId }: { memberId: string }) {
  const pickLocalized = usePickLocalized();
  const facilities = useQuery(partnerFacilitiesProvider(memberId));
  return (
    <DialogFrame title={pickLocalized('Établissements partenaires', 'Partner facilities')} isTall>
      <p>
        {pickLocalized(
          'Seulement ceux qui ont un accord en vigueur avec votre organisme.',
          'Only those with an agreement in force with your insurer.',
        )}
      </p>
      <AsyncContent
        of={facilities}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucun établissement partenaire.', 'No partner facility.')}
      >
        {(rows) =>
          rows.map(({ name, type, address, phone, services }) => (
            <ListRow
              key={name}
              leading={<IcRoundLocalHospital />}
              title={name}
              subtitle={
                <>
                  {[type, address, phone, services?.join(', ')].filter(Boolean).join(' • ')}
                  {type && <InWords>{organisationTypeText(pickLocalized, type)}</InWords>}
                </>
              }
            />
          ))
        }
      </AsyncContent>
    </DialogFrame>
  );
}
