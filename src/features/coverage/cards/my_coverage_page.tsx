import { useQuery } from '@tanstack/react-query';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { InsurerContact, InsurersWords } from '../membership/membership_standing';
import { CoverageCard } from './coverage_card';
import styles from './coverage_card.module.css';
import { CoverageDetail } from './coverage_detail';
import { keptCoverageProvider } from './my_coverage';

/** The cards that a member shows where she needs care, each with what stands behind it. */
export function MyCoveragePage() {
  const pickLocalized = usePickLocalized();
  const coverage = useQuery({ ...keptCoverageProvider, refetchOnMount: 'always' });
  return (
    <SimplePage
      title={pickLocalized('Ma couverture santé', 'My health coverage')}
      onRefresh={coverage.refetch}
    >
      <OwnRecord>
        <AsyncContent
          of={coverage}
          isEmpty={({ data }) => data.length === 0}
          empty={pickLocalized(
            'Aucune couverture. Choisissez une offre dans le catalogue.',
            'No coverage. Choose an offer in the catalogue.',
          )}
          emptyAction={
            <PrimaryButton
              label={pickLocalized('Comparer les offres', 'Compare plans')}
              onPress={() => void push('/insurance/catalog')}
            />
          }
        >
          {({ data, savedAt }) => (
            <>
              <OfflineCopyBanner savedAt={savedAt} busy={coverage.isFetching} onRetry={coverage.refetch} />
              {data.map(({ card, detail }) => (
                <article key={card.member_id} aria-label={card.insurer} className={styles.membership}>
                  <CoverageCard card={card} />
                  {detail && (
                    <WhatAbout value={card.insurer}>
                      <CoverageDetail detail={detail} />
                    </WhatAbout>
                  )}
                  <InsurersWords events={detail?.events ?? null} />
                  <InsurerContact insurer={card.insurer} />
                </article>
              ))}
            </>
          )}
        </AsyncContent>
      </OwnRecord>
    </SimplePage>
  );
}
