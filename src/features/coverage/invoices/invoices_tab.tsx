import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { InvoiceRow } from '../../../../contract/coverage/invoices';
import { putFirst } from '../../../core/state/put_first';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { CardGroup, CardGroups } from '../../../core/ui/lists/card_groups';
import { FoldedSection } from '../../../core/ui/lists/folded_section';
import { isFound, ListSearch } from '../../../core/ui/lists/list_search';
import { PageBody } from '../../../core/ui/pages/page_body';
import { CoverageContent } from '../coverage_content';
import { facilitysGroupOf, groupOf, insurersGroups, isOverdue, providersGroups } from './invoice_groups';
import { InvoiceListRow } from './invoice_list_row';
import { invoicesProvider } from './invoices';

interface InvoicesTabProps {
  organisationId: string;
  /** It reviews and pays what facilities send; otherwise it is the facility. */
  isInsurer: boolean;
  /** The group that somebody has asked for. */
  first?: string | undefined;
}

export function InvoicesTab({ organisationId, isInsurer, first }: InvoicesTabProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const invoices = useQuery(invoicesProvider(organisationId));
  const groups = putFirst(isInsurer ? insurersGroups : providersGroups, ([group]) => group === first);
  const groupHere = isInsurer ? groupOf : facilitysGroupOf;
  const [typed, setTyped] = useState('');
  const drawRow = (row: InvoiceRow) => (
    <InvoiceListRow key={row.id} invoice={row} organisationId={organisationId} isInsurer={isInsurer} />
  );
  return (
    <PageBody onRefresh={invoices.refetch} wide>
      <CoverageContent
        of={invoices}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune facture.', 'No invoice.')}
        emptyHint={
          isInsurer
            ? pickLocalized(
                "Les factures des établissements apparaissent ici dès qu'ils les transmettent.",
                'Invoices appear here once facilities submit them.',
              )
            : pickLocalized(
                "Vérifiez la carte d'un bénéficiaire, puis préparez sa facture.",
                "Check a member's card, then prepare the invoice.",
              )
        }
      >
        {(all) => {
          const rows = all.filter((row) =>
            isFound(typed, row.invoice_number, row.beneficiary, isInsurer ? row.provider : row.insurer),
          );
          const finished = rows.filter(({ status }) => groupOf(status) === 'finished');
          return (
            <>
              <ListSearch
                label={pickLocalized('Numéro, personne ou organisme', 'Number, person or organisation')}
                count={all.length}
                found={rows.length}
                value={typed}
                onChange={setTyped}
              />
              <CardGroups>
                {groups.map(([group, title]) => {
                  // Whoever has waited longest comes first.
                  const members = rows.filter(({ status }) => groupHere(status) === group).reverse();
                  return (
                    <CardGroup key={group} title={text(title)}>
                      {putFirst(members, isOverdue).map(drawRow)}
                    </CardGroup>
                  );
                })}
              </CardGroups>
              {finished.length > 0 && (
                <FoldedSection title={pickLocalized('Terminées', 'Finished')} count={finished.length}>
                  <CardColumns inRows>{finished.map(drawRow)}</CardColumns>
                </FoldedSection>
              )}
            </>
          );
        }}
      </CoverageContent>
    </PageBody>
  );
}
