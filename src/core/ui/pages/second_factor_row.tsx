import { useQuery } from '@tanstack/react-query';
import IcOutlineShield from '~icons/ic/outline-shield';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { hasProfessionalSpace, workspaceAccessProvider } from '../../account/workspace_access';
import { push } from '../../navigation/page_stack';
import { usePickLocalized } from '../../text/language';
import { ListRow } from '../lists/list_row';

/** For who works as a professional without a second factor: what is closed to her for that, and the way to one. */
export function SecondFactorRow() {
  const pickLocalized = usePickLocalized();
  const access = useQuery(workspaceAccessProvider);
  return (
    access.data?.mfaOk === false &&
    // Whose approval has ended lacks more than that.
    hasProfessionalSpace(access.data) && (
      <ListRow
        leading={<IcOutlineShield />}
        tone="orange"
        title={pickLocalized('Second facteur requis', 'Second factor required')}
        subtitle={pickLocalized(
          "Vos actes professionnels exigent un second facteur d'authentification.",
          'Your professional actions require a second authentication factor.',
        )}
        trailing={<IcRoundChevronRight aria-hidden="true" />}
        onPress={() => push('/mfa')}
      />
    )
  );
}
