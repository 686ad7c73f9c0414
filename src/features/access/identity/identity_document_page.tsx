import IcOutlineInfo from '~icons/ic/outline-info';
import { type IdentityDocumentType, identityDocumentTypes } from '../../../../contract/access/identity';
import { currentHolders } from '../../../core/account/holders';
import { onboardingStateProvider } from '../../../core/account/onboarding';
import { AppError } from '../../../core/errors/app_error';
import { useFormField } from '../../../core/form/form_field';
import type { Questions } from '../../../core/form/form_item';
import { missingAnswer } from '../../../core/form/form_problems';
import { FormTask } from '../../../core/form/form_task';
import { PhotoCaptureField } from '../../../core/form/photo_capture_field';
import { useReadOnce } from '../../../core/form/use_read_once';
import { usePage } from '../../../core/navigation/page_context';
import { popOrGo } from '../../../core/navigation/page_stack';
import { showMessageSnack } from '../../../core/navigation/snack';
import { readStoredFile } from '../../../core/platform/file_store';
import { usePickLocalized } from '../../../core/text/language';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { RadioRows } from '../../../core/ui/fields/radio_rows';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { identityDocumentQuestions } from './identity_document_questions';
import { IdentityDocumentService } from './identity_document_service';
import { identityDocumentLabel, toIdentityDocumentType } from './identity_document_types';
import { forgetUnsentDocument, readUnsentDocument } from './unsent_photos';

/** Says what follows from each type. */
function DocumentType() {
  const pickLocalized = usePickLocalized();
  const { value, change } = useFormField('type');
  const type = toIdentityDocumentType(String(value));
  const about = (kind: IdentityDocumentType) =>
    kind === 'NATIONAL_ID_CARD'
      ? pickLocalized('Pièce prioritaire', 'Preferred document')
      : pickLocalized(
          "Si vous n'avez pas de carte nationale : contrôle renforcé, statut « identité à confirmer »",
          'If you have no national ID card: enhanced check, status "identity to be confirmed"',
        );
  return (
    <RadioRows
      label={pickLocalized('Type de pièce', 'Document type')}
      options={identityDocumentTypes.map((kind) => ({
        value: kind,
        label: identityDocumentLabel(pickLocalized, kind),
        description: about(kind),
      }))}
      value={type}
      onChange={change}
    />
  );
}

/** Stands in the form, and so is off while that is being sent. */
function Cancel() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return <TextButton label={pickLocalized('Annuler', 'Cancel')} onPress={() => popOrGo(page, '/identity')} />;
}

const [, ...details] = identityDocumentQuestions(
  {
    type: 'type',
    otherLabel: 'otherLabel',
    number: 'number',
    expires: 'expiresOn',
    front: 'front',
    back: 'back',
  },
  {
    words: {
      otherLabel: ['Nom du document', 'Document name'],
      expires: ["Date d'expiration", 'Expiry date'],
      front: ['Photo du recto', 'Photo of the front'],
      frontMissing: ['La photo du recto est obligatoire.', 'A photo of the front is required.'],
      back: ['Photo du verso (facultatif)', 'Photo of the back (optional)'],
      labelTooShort: missingAnswer,
      numberTooShort: missingAnswer,
    },
    latestExpiry: 30,
    capture: {
      Field: PhotoCaptureField,
      galleryLabel: ['Galerie', 'Gallery'],
      limits: { maxSize: 2000, quality: 0.8 },
    },
    notes: {
      number: [
        'Tuvela ne conserve pas ce numéro en clair.',
        'Tuvela does not store this number in plain text.',
      ],
      expires: ['facultatif', 'optional'],
    },
  },
);

const questions = [
  {
    kind: 'own',
    name: 'type',
    view: <DocumentType />,
    read: (value: unknown) => toIdentityDocumentType(String(value)),
  },
  {
    kind: 'note',
    icon: <IcOutlineInfo />,
    text: [
      "RDC-Pass n'est pas une carte nationale d'identité et ne peut pas la remplacer. Ajoutez votre carte nationale d'identité ou une autre pièce officielle.",
      'RDC-Pass is not a national ID card and cannot replace it. Add your national ID card or another official document.',
    ],
  },
  ...details,
  { kind: 'own', view: <Cancel /> },
] as const satisfies Questions;

/** Sends the document by which the signed-in person proves who she is. */
export function IdentityDocumentPage() {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  // A document that was photographed at sign-up but never arrived needn't be entered again.
  const unsent = useReadOnce(() => readUnsentDocument().catch(() => null));

  /** Reading the onboarding state anew closes this page, and the message has to outlast that. */
  async function leave() {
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
    <SimplePage title={pickLocalized("Ma pièce d'identité", 'My identity document')}>
      {unsent === undefined ? (
        <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
      ) : (
        <FormTask
          name="identity_document"
          about={null}
          submitLabel={pickLocalized('Envoyer', 'Submit')}
          questions={questions}
          start={unsent?.document}
          save={async ({ front, back, ...document }, { steps }) => {
            const photo = front && (await readStoredFile(front));
            if (!photo) throw new AppError('photoUnreadable', null);
            const isUnsent = front === unsent?.document.front && back === unsent.document.back;
            const firstSentAt = await steps.once('firstSentAt', [front, back], () =>
              isUnsent ? unsent.firstSentAt : Date.now(),
            );
            await IdentityDocumentService.submit({
              ...document,
              front: photo,
              back: back ? await readStoredFile(back) : null,
              firstSentAt,
            });
            await forgetUnsentDocument().catch(() => {});
          }}
          onSaved={leave}
        />
      )}
    </SimplePage>
  );
}
