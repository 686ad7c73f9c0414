import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundChildCare from '~icons/ic/round-child-care';
import IcRoundManageSearch from '~icons/ic/round-manage-search';
import type { MinorRightsRow } from '../../../../contract/teleconsultation/shares';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { useOnboardingState } from '../../../core/account/onboarding';
import { useRepresentedNames } from '../../../core/account/represented_names';
import { useQueryOfPage } from '../../../core/navigation/page_context';
import { push } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { patientConsultationsProvider } from '../patient_consultations';
import { PatientName } from '../patient_name';
import { PatientOfLink } from '../patient_of_link';
import { RefusableContent } from '../refusable_content';
import { ConsultationCard } from './consultation_card';
import { itemSharesProvider, minorRightsSummaryProvider } from './item_shares';
import { MyShares } from './my_shares';

/** Somebody's teleconsultations with what they left behind, and who else may read it. */
export const ConsultationsHubPage = ({ patientId }: { patientId: string | null }) => (
  <PatientOfLink patientId={patientId} title="Consultations">
    {(shown) => <Consultations patientId={shown} />}
  </PatientOfLink>
);

function Consultations({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const samePatient = useQueryOfPage();
  const consultations = useQuery({ ...patientConsultationsProvider(patientId), staleTime: 0 });
  const rights = useQuery(minorRightsSummaryProvider(patientId));
  const represented = useRepresentedPatient();
  const ownId = useOnboardingState()?.patientId;
  const isTheirSide = patientId === ownId || patientId === represented?.id;
  const isProfessional = !isTheirSide && rights.data === null;
  // Her own appointments lead here too, also to those of a child.
  const isChildUnnamed = rights.data?.is_minor === true && represented?.id !== patientId;
  const childName = useRepresentedNames(isChildUnnamed).get(patientId);
  return (
    <SimplePage
      title="Consultations"
      subtitle={isProfessional ? <PatientName patientId={patientId} /> : isChildUnnamed && childName}
      extra={<ActingForBanner patientId={patientId} />}
      icons={
        isTheirSide && (
          <IconButton
            label={pickLocalized('Qui a consulté quoi', 'Who viewed what')}
            icon={<IcRoundManageSearch />}
            onPress={() => push(`/records/consultations/history${samePatient}`)}
          />
        )
      }
      wide={isProfessional}
      onRefresh={() =>
        Promise.all([
          holders.invalidateQueries(patientConsultationsProvider(patientId)),
          holders.invalidateQueries(itemSharesProvider(patientId)),
        ])
      }
    >
      {rights.data?.is_minor && <ChildNote rights={rights.data} />}
      <RefusableContent
        of={consultations}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune téléconsultation pour le moment.', 'No teleconsultation yet.')}
        emptyHint={pickLocalized(
          "Le rapport du médecin s'affiche ici dès qu'il est signé.",
          "The doctor's report appears here once it is signed.",
        )}
      >
        {(rows) => (
          <CardColumns>
            {rows.map((consultation, index) => (
              <ConsultationCard
                key={`${consultation.date} ${index}`}
                patientId={patientId}
                consultation={consultation}
                rights={rights.data}
              />
            ))}
          </CardColumns>
        )}
      </RefusableContent>
      {rights.data !== null && <MyShares patientId={patientId} rights={rights} />}
    </SimplePage>
  );
}

function ChildNote({ rights: { share_max_days, majority_on } }: { rights: MinorRightsRow }) {
  const pickLocalized = usePickLocalized();
  return (
    <InfoNote icon={<IcRoundChildCare />} tone="purple">
      <strong>
        {pickLocalized("Dossier d'un enfant : règles renforcées", "A child's record: stricter rules")}
      </strong>
      <p>
        {pickLocalized(
          `Chaque partage est décidé un par un, pour ${share_max_days} jours au plus, et l'autre parent est prévenu. Votre autorisation ne vaut pas pour tout. À sa majorité (${majority_on}), votre accès prend fin et la personne reprend son dossier.`,
          `Each share is decided one by one, for ${share_max_days} days at most, and the other parent is informed. Your authorisation does not cover everything. At adulthood (${majority_on}), your access ends and the person takes over their record.`,
        )}
      </p>
    </InfoNote>
  );
}
