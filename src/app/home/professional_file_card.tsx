import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import { accountKindBadge } from '../../core/account/account_kinds';
import { push } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { toneStyle } from '../../core/text/tone';
import { ListRow } from '../../core/ui/lists/list_row';
import {
  myProfessionalApplicationProvider,
  organisationApplicationsProvider,
} from '../../features/dossier/applications';
import {
  verificationStatusColor,
  verificationStatusLabel,
} from '../../features/dossier/vocabulary/verification_status';
import styles from './professional_file_card.module.css';

interface ProfessionalFileCardProps {
  kind: string;
  isOrganisation: boolean;
}

/** Reminds a professional or an organisation of an application that isn't approved yet. */
export function ProfessionalFileCard({ kind, isOrganisation }: ProfessionalFileCardProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const organisations = useQuery({ ...organisationApplicationsProvider, enabled: isOrganisation });
  const professional = useQuery({ ...myProfessionalApplicationProvider, enabled: !isOrganisation });
  const { isSuccess } = isOrganisation ? organisations : professional;
  const application = isOrganisation ? organisations.data?.[0] : professional.data;
  const status = typeof application?.status === 'string' ? application.status : null;
  if (!isSuccess || status === 'VERIFIED') return null;

  const { icon, tone } = accountKindBadge(kind);
  const complete = async () => {
    await push('/application');
    await Promise.all([
      holders.invalidateQueries(organisationApplicationsProvider),
      holders.invalidateQueries(myProfessionalApplicationProvider),
    ]);
  };
  return (
    <ListRow
      leading={icon}
      tone={tone}
      title={
        isOrganisation
          ? pickLocalized('Dossier de la structure', 'Facility file')
          : pickLocalized('Mon dossier professionnel', 'My professional file')
      }
      subtitle={
        <span className={styles.status} style={toneStyle(verificationStatusColor(status))}>
          {verificationStatusLabel(pickLocalized, status)}
        </span>
      }
      trailing={<IcRoundChevronRight aria-hidden="true" />}
      onPress={complete}
    />
  );
}
