import { useEffect, useState } from 'react';
import { useStore } from 'zustand';
import IcRoundPhotoCamera from '~icons/ic/round-photo-camera';
import IcRoundPhotoLibrary from '~icons/ic/round-photo-library';
import IcRoundSave from '~icons/ic/round-save';
import { useRepresentedPatient } from '../../../core/account/active_patient';
import { FormMapProvider } from '../../../core/form/form_field';
import { createFormMap } from '../../../core/form/form_map';
import { useTakenPhotos } from '../../../core/form/taken_photos';
import { textOf } from '../../../core/form/text_answer';
import { noteTyping, typedEarlier } from '../../../core/form/typed_earlier';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { WrittenEarlier } from '../../../core/form/written_earlier';
import { useWhileOpen } from '../../../core/navigation/page_context';
import { push } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { deleteForgottenPhotos } from '../../../core/offline/forgotten_photos';
import { preparePhoto } from '../../../core/platform/photo';
import { usePickLocalized } from '../../../core/text/language';
import { parseDecimalField } from '../../../core/text/numbers';
import { useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { LabelValueLine } from '../../../core/ui/facts/label_value_line';
import { DecimalInputField } from '../../../core/ui/fields/decimal_input_field';
import { LostPhotoNote, useLostPhoto } from '../../../core/ui/fields/lost_photo_note';
import { pickAndStorePhoto, pickFrom, pictureOf } from '../../../core/ui/fields/photo_source_sheet';
import { useStoredPicture } from '../../../core/ui/fields/picture_address';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { useWork } from '../../../core/ui/pages/use_work';
import { OwnDoctorButton } from '../../care_team/own_doctor';
import { OutcomeNote } from '../readings/outcome_note';
import { EarlierResults } from './earlier_results';
import { KeptMeasurePage, type Measuring } from './phone_measure_page';
import { explainRefused, waitsOnPhone } from './use_measured';
import { useMeasuredAnswers } from './use_measured_answers';
import styles from './wound_measure.module.css';
import { WoundPhoto } from './wound_photo';
import { measureWound, type PhotoPoint, type WoundMarks, woundSizeOf } from './wound_size';

const saved: Wording = ['Dimensions enregistrées (estimation).', 'Size saved (estimate).'];

/** What to mark next, for each two points. */
const instructions: readonly Wording[] = [
  [
    'Touchez les 2 extrémités du repère (ex. 10 mm sur la règle).',
    'Tap both ends of the reference (e.g. 10 mm on the ruler).',
  ],
  [
    'Touchez les 2 extrémités de la plaie dans sa plus grande longueur.',
    'Tap both ends of the wound along its greatest length.',
  ],
  [
    'Touchez les 2 bords de la plaie dans sa plus grande largeur.',
    'Tap both edges of the wound across its greatest width.',
  ],
  ['Mesure terminée.', 'Measurement complete.'],
];

const takeWoundPhoto = async (): Promise<Blob | undefined> => {
  const picked = await pickFrom('camera');
  const photo = picked && (await pictureOf(picked));
  return photo ? preparePhoto(photo, { maxSize: 2000, quality: 0.85 }) : undefined;
};

/** Estimates the size of a wound from a photo with a ruler on it. The photo itself is sent nowhere. */
export const WoundMeasureScreen = () => (
  <KeptMeasurePage
    title={['Smart Wound — plaie', 'Smart Wound — wound']}
    notice={[
      "Estimation des dimensions à partir d'une photo prise bien de face, avec une règle posée à côté de la plaie. Ce n'est pas un diagnostic.",
      'Size estimate from a photo taken straight on, with a ruler placed next to the wound. This is not a diagnosis.',
    ]}
    name="wound_measure"
    ofNow
  >
    {(measuring) => <WoundMeasure {...measuring} />}
  </KeptMeasurePage>
);

/** Photo cases belong to the record of whoever takes them: a child's wound is shown in the conversation with her doctor. */
function ShowToDoctor() {
  const pickLocalized = usePickLocalized();
  if (useRepresentedPatient() == null) {
    return (
      <OutlinedButton
        label={pickLocalized(
          'Photos médicales : peau, œil, plaie (envoi au professionnel)',
          'Medical photos: skin, eye, wound (send to a professional)',
        )}
        icon={<IcRoundPhotoLibrary />}
        onPress={() => void push('/photos')}
      />
    );
  }
  return (
    <>
      <InfoNote icon={<IcRoundPhotoLibrary />} tone="orange">
        {pickLocalized(
          "Les photos médicales vont dans votre propre dossier. Pour montrer la plaie de l'enfant, écrivez à son médecin et joignez des photos.",
          "Medical photos go to your own record. To show the child's wound, write to their doctor and attach pictures.",
        )}
      </InfoNote>
      <OwnDoctorButton />
    </>
  );
}

function WoundMeasure({ patientId, kept, keptAs, goOnWith }: Measuring) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [form] = useState(() => createFormMap({ reference: '10' }, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  useEffect(() => noteTyping(form), [form]);
  useTakenPhotos(form, ({ photo }) => (photo ? [textOf(photo)] : []));
  // One that was saved stays on the screen, and on the phone when that loses the page.
  useWhileOpen(() => {
    void deleteForgottenPhotos('tuvela_wound_').catch(() => {});
    return () => {};
  });
  const values = useStore(form.state, (state) => state.values);
  const [isPhotoLost, forgetLostPhoto] = useLostPhoto();
  const address = useStoredPicture(textOf(values.photo) || null);
  const marks: WoundMarks = {
    points: (values.points ?? []) as PhotoPoint[],
    reference: parseDecimalField(textOf(values.reference)),
  };
  const { length, width } = woundSizeOf(marks);
  const { outcome, isSaved, save } = useMeasuredAnswers((marked: WoundMarks, taken) =>
    measureWound(patientId, marked, taken),
  );
  const { isBusy, failure, run } = useWork();
  const instruction = text(instructions[Math.floor(marks.points.length / 2)] ?? ['', '']);
  const isDone = isSaved(marks);

  async function takePhoto() {
    try {
      const photo = await pickAndStorePhoto('wound', takeWoundPhoto);
      if (!photo) return;
      forgetLostPhoto();
      form.change({ photo, points: [] });
    } catch (problem) {
      showErrorSnack(problem);
    }
  }

  return (
    <>
      {isPhotoLost && <LostPhotoNote />}
      <FormMapProvider form={form}>
        <WrittenEarlier onChoose={goOnWith} />
      </FormMapProvider>
      <div className={styles.top}>
        <OutlinedButton
          label={pickLocalized('Photographier', 'Take a photo')}
          icon={<IcRoundPhotoCamera />}
          disabled={isBusy}
          onPress={takePhoto}
        />
        <DecimalInputField
          label={pickLocalized('Repère', 'Reference')}
          suffix="mm"
          value={textOf(values.reference)}
          onChange={(reference) => form.change({ reference })}
        />
      </div>
      {!address && (
        <p>
          {pickLocalized(
            'Posez la règle à la même hauteur que la plaie : plus bas, elle fausse la mesure.',
            'Hold the ruler level with the wound: lower down it makes the size wrong.',
          )}
        </p>
      )}
      {address && (
        <>
          <p className={styles.instruction} role="status">
            {instruction}
          </p>
          <WoundPhoto
            address={address}
            instruction={instruction}
            points={marks.points}
            onChange={(points) => form.change({ points })}
          />
          {length != null && (
            <LabelValueLine
              label={pickLocalized('Longueur estimée', 'Estimated length')}
              value={`${length.toFixed(1)}\u00a0mm`}
            />
          )}
          {width != null && (
            <LabelValueLine
              label={pickLocalized('Largeur estimée', 'Estimated width')}
              value={`${width.toFixed(1)}\u00a0mm`}
            />
          )}
          <TextButton
            label={pickLocalized('Recommencer les points', 'Reset points')}
            disabled={isBusy}
            onPress={() => form.change({ points: [] })}
          />
        </>
      )}
      <ShowToDoctor />
      <EarlierResults
        patientId={patientId}
        kind="WOUND_MEASURE"
        describe={({ length_mm, width_mm }) => `${length_mm} × ${width_mm}\u00a0mm`}
      />
      {address && length != null && width != null && (
        <BottomBar>
          {failure !== null && <ErrorBanner message={text(explainRefused(failure))} />}
          {outcome && isDone && <OutcomeNote outcome={outcome} saved={saved} waits={waitsOnPhone} />}
          <PrimaryButton
            label={pickLocalized('Enregistrer', 'Save')}
            icon={<IcRoundSave />}
            busy={isBusy}
            disabled={isDone}
            onPress={() =>
              void run(() => save(marks, typedEarlier(values.typedAt, 'photo')).then(() => markSaved()))
            }
          />
        </BottomBar>
      )}
    </>
  );
}
