import { useQuery } from '@tanstack/react-query';
import IcOutlineEmergency from '~icons/ic/outline-emergency';
import IcOutlineLock from '~icons/ic/outline-lock';
import IcOutlinePolicy from '~icons/ic/outline-policy';
import IcOutlineVerifiedUser from '~icons/ic/outline-verified-user';
import IcRoundLockOpen from '~icons/ic/round-lock-open';
import { type AccessRightsRow, longestEmergencyAccess } from '../../../contract/privacy';
import { usePatientName } from '../../core/account/use_patient_name';
import { usePickLocalized } from '../../core/text/language';
import type { Tone } from '../../core/text/tone';
import { useFormat } from '../../core/text/use_format';
import { ErrorBanner } from '../../core/ui/facts/error_banner';
import { StatusChip } from '../../core/ui/facts/status_chip';
import { BulletList } from '../../core/ui/lists/bullet_list';
import { CardColumns } from '../../core/ui/lists/card_columns';
import { ListRow } from '../../core/ui/lists/list_row';
import { SectionCard } from '../../core/ui/lists/section_card';
import { AsyncContent } from '../../core/ui/pages/async_content';
import { SimplePage } from '../../core/ui/pages/simple_page';
import styles from './access_rights_page.module.css';
import { accessRightsProvider } from './privacy';
import { PrivacySection, ValidationNotice } from './privacy_section';
import { accessRestrictionLabel, legalBasisLabel, privacyScopeLabel, sharedItemLabel } from './privacy_words';

/** What a professional may see of one patient, and by what right. */
export function AccessRightsPage({ patientId }: { patientId: string | null }) {
  const pickLocalized = usePickLocalized();
  const name = usePatientName(patientId ?? '', '');
  return (
    <SimplePage
      title={pickLocalized("Mes droits d'accès à ce patient", 'My access rights for this patient')}
      subtitle={name}
      wide
    >
      {patientId ? (
        <PatientRights patientId={patientId} />
      ) : (
        <ErrorBanner
          message={pickLocalized(
            "Ce lien ne dit pas de quel patient il s'agit. Ouvrez cette page depuis la fiche du patient.",
            "This link does not say which patient it is about. Open this page from the patient's own page.",
          )}
        />
      )}
    </SimplePage>
  );
}

function PatientRights({ patientId }: { patientId: string }) {
  const rights = useQuery(accessRightsProvider(patientId));
  return <AsyncContent of={rights}>{(loaded) => <Rights rights={loaded} />}</AsyncContent>;
}

function Scopes({ codes, tone }: { codes: string[]; tone: Tone }) {
  const pickLocalized = usePickLocalized();
  return (
    <div className={styles.chips}>
      {codes.map((code) => (
        <StatusChip key={code} label={privacyScopeLabel(pickLocalized, code)} tone={tone} />
      ))}
    </div>
  );
}

function Rights({ rights }: { rights: AccessRightsRow }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const until = (day: string) => `${pickLocalized("jusqu'au", 'until')} ${format.date(day)}`;
  const minutes = rights.emergency?.break_glass_max_minutes ?? longestEmergencyAccess;
  return (
    <>
      {rights.legal_validation_pending === true && <ValidationNotice />}
      <CardColumns>
        <PrivacySection
          icon={<IcRoundLockOpen />}
          title={pickLocalized("Informations auxquelles j'ai accès", 'Information I can access')}
        >
          {rights.allowed_scopes?.length ? <Scopes codes={rights.allowed_scopes} tone="teal" /> : null}
        </PrivacySection>
        <PrivacySection
          icon={<IcOutlineLock />}
          title={pickLocalized('Informations non autorisées', 'Information not authorised')}
        >
          {rights.denied_scopes?.length ? <Scopes codes={rights.denied_scopes} tone="grey" /> : null}
        </PrivacySection>
        <PrivacySection
          icon={<IcOutlineVerifiedUser />}
          title={pickLocalized(
            'Finalités et autorisations en vigueur',
            'Purposes and current authorisations',
          )}
        >
          {rights.consents?.map(({ purpose, legal_basis, expires_at }, index) => (
            <ListRow
              key={index}
              title={purpose}
              subtitle={[legalBasisLabel(pickLocalized, legal_basis), expires_at && until(expires_at)]
                .filter(Boolean)
                .join(' · ')}
            />
          ))}
          {rights.shares?.map(({ item_type, expires_at }, index) => (
            <ListRow
              key={`share ${index}`}
              title={sharedItemLabel(pickLocalized, item_type)}
              subtitle={until(expires_at)}
            />
          ))}
        </PrivacySection>
        <SectionCard icon={<IcOutlinePolicy />} title="Restrictions">
          <BulletList
            lines={(rights.restrictions ?? []).map((code) => accessRestrictionLabel(pickLocalized, code))}
            empty={pickLocalized('Rien pour le moment.', 'Nothing for now.')}
          />
        </SectionCard>
        <PrivacySection
          icon={<IcOutlineEmergency />}
          title={pickLocalized("Procédure d'urgence", 'Emergency procedure')}
        >
          <p>
            {pickLocalized(
              "Urgence signalée par le patient : les intervenants qui l'acceptent voient seulement les données d'urgence, le temps de l'intervention. Accès exceptionnel hors de ce cadre : danger vital, sécurité du patient, réquisition légale ou enquête de sécurité ; motif écrit obligatoire, validation par une seconde personne, durée de ",
              'Emergency raised by the patient: responders who accept it see only emergency data, for the duration of the intervention. Exceptional access outside that frame: vital danger, patient safety, legal requisition or security investigation; written reason required, approval by a second person, ',
            )}
            {minutes}
            {pickLocalized(
              ' minutes au plus, patient informé et contrôle a posteriori.',
              ' minutes at most, patient informed and reviewed afterwards.',
            )}
          </p>
        </PrivacySection>
      </CardColumns>
    </>
  );
}
