import IcOutlineCreditCard from '~icons/ic/outline-credit-card';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcOutlineNumbers from '~icons/ic/outline-numbers';
import IcOutlineSchedule from '~icons/ic/outline-schedule';
import { formatIsoDate } from '../../../../core/text/dates';
import { usePickLocalized } from '../../../../core/text/language';
import { InfoNote } from '../../../../core/ui/facts/info_note';
import { DateField } from '../../../../core/ui/fields/date_field';
import { DocumentPhotoTile } from '../../../../core/ui/fields/document_photo_tile';
import { pickAndStorePhoto } from '../../../../core/ui/fields/photo_source_sheet';
import { SelectField } from '../../../../core/ui/fields/select_field';
import { TextField } from '../../../../core/ui/fields/text_field';
import type { DraftForm } from '../draft_form';
import styles from './steps.module.css';

const photoTag = 'id';
const latestExpiryYears = 20;

/** The identity document. It can wait, but what is begun has to be complete. */
export function DocumentsStep({ draft, change, errorOf }: DraftForm) {
  const pickLocalized = usePickLocalized();
  const hasFront = draft.idFrontPath !== null;
  const today = new Date();
  return (
    <>
      <InfoNote icon={<IcOutlineInfo />} tone="blue">
        {pickLocalized(
          "Votre pièce d'identité est vérifiée une seule fois par l'équipe Tuvela. Elle n'est jamais visible par les autres utilisateurs.",
          'Your identity document is checked once by the Tuvela team. It is never visible to other users.',
        )}
      </InfoNote>
      <InfoNote icon={<IcOutlineSchedule />} tone="blue">
        {pickLocalized(
          "Vous pouvez aussi ajouter votre pièce plus tard depuis l'écran « Identité ». Elle sera nécessaire avant d'utiliser les services.",
          'You can also add your document later from the “Identity” screen. It will be required before using services.',
        )}
      </InfoNote>
      <SelectField
        label={pickLocalized("Pièce d'identité", 'Identity document')}
        icon={<IcOutlineCreditCard />}
        options={[
          {
            value: 'NATIONAL_ID_CARD',
            label: pickLocalized("Carte nationale d'identité", 'National identity card'),
          },
          { value: 'VOTER_CARD', label: pickLocalized("Carte d'électeur", 'Voter card') },
          { value: 'PASSPORT', label: pickLocalized('Passeport', 'Passport') },
          {
            value: 'OTHER_OFFICIAL_DOCUMENT',
            label: pickLocalized('Autre pièce officielle', 'Other official document'),
          },
        ]}
        value={draft.idType}
        onChange={(idType) => change({ idType })}
      />
      {draft.idType === 'OTHER_OFFICIAL_DOCUMENT' && (
        <TextField
          label={pickLocalized('Nom de la pièce', 'Name of the document')}
          required={hasFront}
          icon={<IcOutlineDescription />}
          hint={pickLocalized('Nom de la pièce', 'Name of the document')}
          maxLength={80}
          defaultValue={draft.idOtherLabel}
          onChange={(idOtherLabel) => change({ idOtherLabel })}
          error={errorOf('idOtherLabel')}
        />
      )}
      <TextField
        label={pickLocalized('Numéro de la pièce', 'Document number')}
        required={hasFront}
        icon={<IcOutlineNumbers />}
        hint={pickLocalized('Numéro de la pièce', 'Document number')}
        autoComplete="off"
        autoCapitalize="characters"
        spellCheck={false}
        maxLength={40}
        defaultValue={draft.idNumber}
        onChange={(idNumber) => change({ idNumber })}
        error={errorOf('idNumber')}
      />
      <DateField
        label={pickLocalized("Date d'expiration (si indiquée)", 'Expiry date (if shown)')}
        min={formatIsoDate(today)}
        max={`${today.getFullYear() + latestExpiryYears}-01-01`}
        defaultValue={draft.idExpires ?? ''}
        onChange={(day) => change({ idExpires: day || null })}
        error={errorOf('idExpires')}
      />
      <div className={styles.photos}>
        <DocumentPhotoTile
          label={pickLocalized('Recto de la pièce', 'Front of the document')}
          photo={draft.idFrontPath}
          required={draft.idNumber.trim() !== ''}
          error={errorOf('idFrontPath')}
          onPress={async () => {
            const idFrontPath = await pickAndStorePhoto(photoTag);
            if (idFrontPath) change({ idFrontPath });
          }}
        />
        <DocumentPhotoTile
          label={pickLocalized('Verso de la pièce', 'Back of the document')}
          photo={draft.idBackPath}
          onPress={async () => {
            const idBackPath = await pickAndStorePhoto(photoTag);
            if (idBackPath) change({ idBackPath });
          }}
        />
      </div>
    </>
  );
}
