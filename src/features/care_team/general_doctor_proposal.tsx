import { useMutation, useQueryClient } from '@tanstack/react-query';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundPersonSearch from '~icons/ic/round-person-search';
import { callAppRpc } from '../../core/backend/backend';
import { usePage } from '../../core/navigation/page_context';
import { push } from '../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import buttons from '../../core/ui/buttons/button_pair.module.css';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { InfoNote } from '../../core/ui/facts/info_note';
import { Card } from '../../core/ui/lists/card';
import { renewMyDoctors } from './follow_requests';

/** Finds a general doctor near the patient, whom she takes or doesn't. */
export function GeneralDoctorProposal() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const propose = useMutation({
    mutationFn: () => callAppRpc('propose_general_doctor'),
    onError: showErrorSnack,
  });
  const { status, assignment_id: assignmentId } = propose.data ?? {};
  const respondGeneralDoctorProposal = useMutation({
    mutationFn: (accept: boolean) =>
      callAppRpc('respond_general_doctor', { p_assignment: assignmentId ?? '', p_accept: accept }),
    onSuccess: (_answer, accept) => {
      void renewMyDoctors(holders);
      showMessageSnack(
        accept
          ? pickLocalized(
              'Médecin ajouté : il apparaît dans « Mes médecins ».',
              'Doctor added: they appear in “My doctors”.',
            )
          : pickLocalized('Proposition refusée.', 'Proposal declined.'),
      );
      if (accept) page.close();
      else propose.reset();
    },
    onError: showErrorSnack,
  });

  return (
    <>
      <p>
        {pickLocalized(
          'Votre médecin généraliste vous suit au quotidien. Tuvela vous propose un médecin vérifié proche de chez vous ; vous acceptez ou refusez.',
          'Your GP follows you day to day. Tuvela proposes a verified doctor near you; you accept or decline.',
        )}
      </p>
      <PrimaryButton
        label={pickLocalized('Me proposer un médecin généraliste', 'Propose me a GP')}
        icon={<IcRoundPersonSearch />}
        busy={propose.isPending}
        disabled={respondGeneralDoctorProposal.isPending}
        onPress={() => propose.mutate()}
      />
      <div role="status">
        {status === 'PROPOSED' && (
          <Card>
            <p>
              {pickLocalized(
                "Un médecin généraliste vous est proposé. L'acceptez-vous ?",
                'A GP has been proposed to you. Do you accept?',
              )}
            </p>
            <div className={buttons.pair}>
              <OutlinedButton
                label={pickLocalized('Refuser', 'Decline')}
                busy={respondGeneralDoctorProposal.isPending && !respondGeneralDoctorProposal.variables}
                disabled={respondGeneralDoctorProposal.isPending && respondGeneralDoctorProposal.variables}
                onPress={() => respondGeneralDoctorProposal.mutate(false)}
              />
              <PrimaryButton
                label={pickLocalized('Accepter', 'Accept')}
                busy={respondGeneralDoctorProposal.isPending && respondGeneralDoctorProposal.variables}
                disabled={respondGeneralDoctorProposal.isPending && !respondGeneralDoctorProposal.variables}
                onPress={() => respondGeneralDoctorProposal.mutate(true)}
              />
            </div>
          </Card>
        )}
        {status === 'LOCATION_REQUIRED' && (
          <InfoNote icon={<IcOutlineInfo />} tone="blue">
            <p>
              {pickLocalized(
                "Renseignez d'abord votre adresse (Profil › Informations personnelles) pour qu'un médecin proche vous soit proposé.",
                'First enter your address (Profile › Personal information) so a nearby doctor can be proposed.',
              )}
            </p>
            <TextButton
              label={pickLocalized('Renseigner mon adresse', 'Enter my address')}
              onPress={() => push('/personal-info')}
            />
          </InfoNote>
        )}
        {status && status !== 'PROPOSED' && status !== 'LOCATION_REQUIRED' && (
          <InfoNote icon={<IcOutlineInfo />} tone="blue">
            {pickLocalized(
              "Aucun médecin généraliste n'est disponible près de chez vous pour le moment.",
              'No GP is available near you for now.',
            )}
          </InfoNote>
        )}
      </div>
    </>
  );
}
