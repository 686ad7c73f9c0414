import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineDevices from '~icons/ic/outline-devices';
import IcOutlineGavel from '~icons/ic/outline-gavel';
import IcOutlineGroups from '~icons/ic/outline-groups';
import IcOutlineHowToReg from '~icons/ic/outline-how-to-reg';
import IcOutlineMail from '~icons/ic/outline-mail';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcOutlineVisibility from '~icons/ic/outline-visibility';
import IcRoundAutoAwesome from '~icons/ic/round-auto-awesome';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundHistory from '~icons/ic/round-history';
import IcRoundShare from '~icons/ic/round-share';
import type { PrivacyCentreRow } from '../../../contract/privacy';
import { useRepresentedNames } from '../../core/account/represented_names';
import { useQueryOfPage } from '../../core/navigation/page_context';
import { push, pushView } from '../../core/navigation/page_stack';
import { usePickLocalized } from '../../core/text/language';
import { IconButton } from '../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { ListRow } from '../../core/ui/lists/list_row';
import { PageRow } from '../../core/ui/lists/page_row';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { BottomBar } from '../../core/ui/pages/bottom_bar';
import { ScreenRecordingGuard } from '../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../core/ui/pages/simple_page';
import { AiPermissions } from './ai_permissions';
import { privacyCentreProvider } from './privacy';
import { PrivacyRequestSheet } from './privacy_request_sheet';
import {
  AppDeviceItem,
  CaregiverItem,
  ConsentItem,
  MeasurementDeviceItem,
  ProfessionalItem,
  RequestItem,
  ShareItem,
} from './privacy_rows';
import { PrivacySection, ValidationNotice } from './privacy_section';
import { logPromise } from './privacy_words';

interface PrivacyCentrePageProps {
  /** None for the signed-in person's own record. */
  patientId: string | null;
}

/** Who may see a record and why, and the way to end it. */
export function PrivacyCentrePage({ patientId }: PrivacyCentrePageProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const centre = useQuery(privacyCentreProvider(patientId));
  const names = useRepresentedNames(patientId != null);
  const samePatient = useQueryOfPage();
  const history = pickLocalized('Historique de mes décisions', 'History of my decisions');
  const reload = () => holders.invalidateQueries(privacyCentreProvider(patientId));
  const openHistory = () => push(`/records/privacy/history${samePatient}`);
  const makeRequest = async () => {
    await pushView(<PrivacyRequestSheet patientId={patientId} name={names.get(patientId ?? '')} />, 'sheet');
    await reload();
  };
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title={pickLocalized('Confidentialité et autorisations', 'Privacy and permissions')}
        subtitle={names.get(patientId ?? '')}
        icons={<IconButton label={history} icon={<IcRoundHistory />} onPress={openHistory} />}
        onRefresh={reload}
      >
        <AsyncContent of={centre}>
          {(loaded) => (
            <>
              {loaded.legal_validation_pending === true && <ValidationNotice />}
              <Authorisations centre={loaded} patientId={patientId} />
              <ListRow
                leading={<IcRoundHistory />}
                title={history}
                subtitle={pickLocalized(...logPromise)}
                trailing={<IcRoundChevronRight aria-hidden="true" />}
                onPress={openHistory}
              />
              <ListRow
                leading={<IcOutlineVisibility />}
                title={pickLocalized('Qui a consulté quoi', 'Who viewed what')}
                trailing={<IcRoundChevronRight aria-hidden="true" />}
                onPress={() => push(`/records/consultations/history${samePatient}`)}
              />
              <PageRow
                leading={<IcOutlineGroups />}
                title={pickLocalized('Mes accords pour une concertation', 'My case conference consents')}
                to="/conference-consents"
              />
            </>
          )}
        </AsyncContent>
        <BottomBar>
          <PrimaryButton
            icon={<IcOutlineMail />}
            label={pickLocalized('Faire une demande', 'Make a request')}
            onPress={makeRequest}
          />
        </BottomBar>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}

function Authorisations({ centre, patientId }: PrivacyCentrePageProps & { centre: PrivacyCentreRow }) {
  const pickLocalized = usePickLocalized();
  const childName = useRepresentedNames(patientId != null).get(patientId ?? '');
  const consents = centre.consents?.filter(({ active }) => active === true) ?? [];
  const shares = centre.shares?.filter(({ active }) => active === true) ?? [];
  const lasting = centre.legal_bases?.filter(({ revocable }) => revocable !== true) ?? [];
  return (
    <>
      <PrivacySection
        icon={<IcOutlineHowToReg />}
        title={pickLocalized('Mes consentements', 'My consents')}
        description={pickLocalized(
          'Les autorisations en cours. Le cadenas signale celles qui reposent sur un autre fondement et ne peuvent pas être retirées.',
          'Current authorisations. The padlock marks those based on another legal ground, which cannot be withdrawn.',
        )}
      >
        {consents.map((consent) => (
          <ConsentItem key={consent.id} {...{ consent, childName }} />
        ))}
      </PrivacySection>
      <PrivacySection
        icon={<IcRoundShare />}
        title={pickLocalized('Mes autorisations de partage', 'My sharing permissions')}
      >
        {shares.map((share) => (
          <ShareItem key={share.id} share={share} />
        ))}
      </PrivacySection>
      <PrivacySection
        icon={<IcOutlineVerifiedUser />}
        title={pickLocalized('Les professionnels autorisés', 'Authorised professionals')}
        description={pickLocalized(
          "Retirer l'accès d'un professionnel retire tous ses consentements révocables.",
          "Ending a professional's access withdraws all their revocable consents.",
        )}
      >
        {centre.professionals?.map((professional) => (
          <ProfessionalItem key={professional.user_id} {...{ professional, patientId, childName }} />
        ))}
      </PrivacySection>
      <PrivacySection
        icon={<IcOutlineDevices />}
        title={pickLocalized('Les appareils connectés', 'Connected devices')}
      >
        {centre.app_devices?.map((device) => (
          <AppDeviceItem key={device.id} device={device} />
        ))}
        {centre.measurement_devices?.map((device) => (
          <MeasurementDeviceItem key={device.id} device={device} />
        ))}
        {centre.caregivers?.map((caregiver) => (
          <CaregiverItem key={caregiver.id} caregiver={caregiver} />
        ))}
      </PrivacySection>
      <PrivacySection
        icon={<IcRoundAutoAwesome />}
        title={pickLocalized("Les autorisations liées à l'IA", 'AI permissions')}
        description={pickLocalized(
          "L'IA ne pose jamais de diagnostic ; ses propositions sont relues par un professionnel.",
          'AI never makes a diagnosis; its suggestions are reviewed by a professional.',
        )}
      >
        <AiPermissions ai={centre.ai} patientId={patientId} />
      </PrivacySection>
      <PrivacySection
        icon={<IcOutlineGavel />}
        title={pickLocalized('Ce qui ne peut pas être retiré', 'What cannot be withdrawn')}
        description={pickLocalized(
          'Ces traitements reposent sur un autre fondement que votre consentement (obligation légale, urgence vitale, sécurité, paiements).',
          'These uses rely on a ground other than your consent (legal duty, vital interest, security, payments).',
        )}
      >
        {lasting.length > 0 && (
          <p>
            {pickLocalized(
              "Il s'agit d'utilisations de vos données, pas de soins.",
              'These are uses of your data, not medical care.',
            )}
          </p>
        )}
        {lasting.map((basis) => (
          <ListRow
            key={basis.label_fr}
            title={pickLocalized(basis.label_fr, basis.label_en)}
            subtitle={pickLocalized(basis.explanation_fr, basis.explanation_en)}
          />
        ))}
      </PrivacySection>
      <PrivacySection
        icon={<IcOutlineMail />}
        title={pickLocalized(
          'Mes demandes de retrait ou de suppression',
          'My withdrawal or deletion requests',
        )}
        description={pickLocalized(
          'Tuvela vous répond par écrit ; un refus cite toujours son fondement juridique.',
          'Tuvela answers in writing; a refusal always states its legal ground.',
        )}
      >
        {centre.requests?.map((request) => (
          <RequestItem key={request.id} request={request} />
        ))}
      </PrivacySection>
    </>
  );
}
