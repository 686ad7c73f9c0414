import { useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineInfo from '~icons/ic/outline-info';
import { currentHolders } from '../../../core/account/holders';
import { onboardingStateProvider } from '../../../core/account/onboarding';
import type { JsonMap } from '../../../core/backend/json_map';
import { createFormMap } from '../../../core/form/form_map';
import { useKeptAnswers, useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { useReadOnce } from '../../../core/form/use_read_once';
import { usePage } from '../../../core/navigation/page_context';
import { popOrGo } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { deleteStoredFile, readStoredFile } from '../../../core/platform/file_store';
import { formatIsoDate } from '../../../core/text/dates';
import { UpperCaseFormatter } from '../../../core/text/input_formatters';
import { usePickLocalized } from '../../../core/text/language';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { DateField } from '../../../core/ui/fields/date_field';
import { DocumentPhotoTile } from '../../../core/ui/fields/document_photo_tile';
import { pickAndStorePhoto } from '../../../core/ui/fields/photo_source_sheet';
import { RadioRows } from '../../../core/ui/fields/radio_rows';
import { TextField } from '../../../core/ui/fields/text_field';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { TaskForm } from '../../../core/ui/pages/task_form';
import { IdentityDocumentService } from './identity_document_service';
import {
  type IdentityDocumentType,
  identityDocumentLabel,
  identityDocumentTypes,
  isDocumentNumber,
} from './identity_document_types';
import { forgetUnsentDocument, readUnsentDocument } from './unsent_photos';

/** What was entered so far. The photos are files on this phone, so that the camera can't cost anybody her work. */
interface Entered {
  type: IdentityDocumentType;
  number: string;
  otherLabel: string;
  expiresOn: string | null;
  front: string | null;
  back: string | null;
  firstSentAt: number | null;
}

const nothingEntered: Entered = {
  type: 'NATIONAL_ID_CARD',
  number: '',
  otherLabel: '',
  expiresOn: null,
  front: null,
  back: null,
  firstSentAt: null,
};
const keptAs = 'identity_document';
const shortestLabel = 3;
const latestExpiryYears = 30;

/** Sends the document by which the signed-in person proves who she is. */
export function IdentityDocumentPage() {
  const pickLocalized = usePickLocalized();
  // A document that was photographed at sign-up but never arrived needn't be entered again.
  const unsent = useReadOnce(() => readUnsentDocument().catch(() => null));
  const kept = useKeptAnswers(keptAs);
  return (
    <SimplePage title={pickLocalized("Ma pièce d'identité", 'My identity document')}>
      {unsent === undefined || kept === undefined ? (
        <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
      ) : (
        <DocumentForm initial={{ ...nothingEntered, ...unsent }} kept={kept} />
      )}
    </SimplePage>
  );
}

function DocumentForm({ initial, kept }: { initial: Entered; kept: JsonMap }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const [form] = useState(() => createFormMap({ ...initial }, kept));
  const entered = useStore(form.state, ({ values }) => values) as unknown as Entered;
  const markSaved = useUnsavedAnswers(form, keptAs);
  const [isChecked, setChecked] = useState(false);
  const change = (changes: Partial<Entered>) => form.change({ ...changes });

  const { type, number, otherLabel, expiresOn, front, back } = entered;
  const isOther = type === 'OTHER_OFFICIAL_DOCUMENT';
  const isLabelMissing = isOther && otherLabel.trim().length < shortestLabel;
  const isNumberMissing = !isDocumentNumber(number);
  const missing = pickLocalized('Ce champ est obligatoire.', 'This field is required.');
  const today = new Date();
  /** What follows from each, said once it is chosen. */
  const about = (kind: Entered['type']) =>
    kind === 'NATIONAL_ID_CARD'
      ? pickLocalized('Pièce prioritaire', 'Preferred document')
      : pickLocalized(
          "Si vous n'avez pas de carte nationale : contrôle renforcé, statut « identité à confirmer »",
          'If you have no national ID card: enhanced check, status "identity to be confirmed"',
        );

  async function submit() {
    setChecked(true);
    if (isLabelMissing || isNumberMissing || !front) return;
    const photo = await readStoredFile(front);
    if (!photo) {
      change({ front: null });
      return;
    }
    const firstSentAt = entered.firstSentAt ?? Date.now();
    change({ firstSentAt });
    await IdentityDocumentService.submit({
      type,
      number,
      otherLabel,
      expiresOn,
      front: photo,
      back: back ? await readStoredFile(back) : null,
      firstSentAt,
    });
    markSaved();
    await forgetUnsentDocument().catch(() => {});
    await Promise.all([front, back].map((file) => file && deleteStoredFile(file).catch(() => {})));
    // Reading the onboarding state anew closes this page, and the message has to outlast that.
    await currentHolders().invalidateQueries(onboardingStateProvider);
    showMessageSnack(
      pickLocalized(
        'Pièce envoyée. Elle va être examinée par notre équipe.',
        'Document sent. Our team will review it.',
      ),
    );
    popOrGo(page, '/identity');
  }

  return (
    <TaskForm submitLabel={pickLocalized('Envoyer', 'Submit')} onSubmit={submit}>
      <RadioRows
        label={pickLocalized('Type de pièce', 'Document type')}
        options={identityDocumentTypes.map((value) => ({
          value,
          label: identityDocumentLabel(pickLocalized, value),
          description: value === type || value === 'NATIONAL_ID_CARD' ? about(value) : undefined,
        }))}
        value={type}
        onChange={(chosen) => change({ type: chosen })}
      />
      <InfoNote icon={<IcOutlineInfo />} tone="blue">
        {pickLocalized(
          "RDC-Pass n'est pas une carte nationale d'identité et ne peut pas la remplacer. Ajoutez votre carte nationale d'identité ou une autre pièce officielle.",
          'RDC-Pass is not a national ID card and cannot replace it. Add your national ID card or another official document.',
        )}
      </InfoNote>
      {isOther && (
        <TextField
          label={pickLocalized('Nom du document', 'Document name')}
          required
          defaultValue={otherLabel}
          onChange={(text) => change({ otherLabel: text })}
          error={isChecked && isLabelMissing ? missing : null}
        />
      )}
      <TextField
        label={pickLocalized('Numéro de la pièce', 'Document number')}
        required
        note={pickLocalized(
          'Tuvela ne conserve pas ce numéro en clair.',
          'Tuvela does not store this number in plain text.',
        )}
        formatter={UpperCaseFormatter}
        autoCapitalize="characters"
        autoComplete="off"
        spellCheck={false}
        defaultValue={number}
        onChange={(text) => change({ number: text })}
        error={isChecked && isNumberMissing ? missing : null}
      />
      <DateField
        label={pickLocalized("Date d'expiration", 'Expiry date')}
        note={pickLocalized('facultatif', 'optional')}
        min={formatIsoDate(today)}
        max={`${today.getFullYear() + latestExpiryYears}-01-01`}
        defaultValue={expiresOn ?? ''}
        onChange={(day) => change({ expiresOn: day || null })}
      />
      <DocumentPhotoTile
        label={pickLocalized('Photo du recto', 'Photo of the front')}
        required
        photo={front}
        onPress={async () => {
          const photo = await pickAndStorePhoto('identity');
          if (photo) change({ front: photo, firstSentAt: null });
        }}
        error={
          isChecked && !front
            ? pickLocalized('La photo du recto est obligatoire.', 'A photo of the front is required.')
            : null
        }
      />
      <DocumentPhotoTile
        label={pickLocalized('Photo du verso (facultatif)', 'Photo of the back (optional)')}
        photo={back}
        onPress={async () => {
          const photo = await pickAndStorePhoto('identity');
          if (photo) change({ back: photo, firstSentAt: null });
        }}
      />
    </TaskForm>
  );
}
