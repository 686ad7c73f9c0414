import { useQuery } from '@tanstack/react-query';
import IcRoundCheck from '~icons/ic/round-check';
import { usePage } from '../../../core/navigation/page_context';
import { usePickLocalized } from '../../../core/text/language';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { productSheetProvider } from './medicine_registry';
import { ProductSheet } from './product_sheet';

interface ProductSheetPageProps {
  productId: string;
  /** With it the product can be chosen: the page then closes with true. */
  choiceLabel?: string;
}

/** All that the registry knows of one product. */
export function ProductSheetPage({ productId, choiceLabel }: ProductSheetPageProps) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const sheet = useQuery(productSheetProvider(productId));
  return (
    <SimplePage title={pickLocalized('Fiche produit', 'Product sheet')} wide>
      <AsyncContent of={sheet}>
        {(product) =>
          product ? (
            <ProductSheet product={product} />
          ) : (
            <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
          )
        }
      </AsyncContent>
      {choiceLabel && (
        <BottomBar>
          <PrimaryButton label={choiceLabel} icon={<IcRoundCheck />} onPress={() => page.close(true)} />
        </BottomBar>
      )}
    </SimplePage>
  );
}
