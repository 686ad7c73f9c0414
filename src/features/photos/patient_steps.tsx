import { useQueryClient } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import IcRoundAddAPhoto from '~icons/ic/round-add-a-photo';
import IcRoundSend from '~icons/ic/round-send';
import IcRoundTipsAndUpdates from '~icons/ic/round-tips-and-updates';
import { refusalSentences } from '../../core/errors/refusal';
import { push } from '../../core/navigation/page_stack';
import { showErrorSnack, showMessageSnack } from '../../core/navigation/snack';
import { usePickLocalized } from '../../core/text/language';
import { useWording } from '../../core/text/wording';
import { OutlinedButton } from '../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../core/ui/buttons/primary_button';
import { TextButton } from '../../core/ui/buttons/text_button';
import { LostPhotoNote, useLostPhoto } from '../../core/ui/fields/lost_photo_note';
import { choosePhoto } from '../../core/ui/fields/photo_source_sheet';
import { BulletList } from '../../core/ui/lists/bullet_list';
import { SectionCard } from '../../core/ui/lists/section_card';
import { useWork } from '../../core/ui/pages/use_work';
import { AiHelpButton } from '../assistant/ai_help_button';
import { myCareDoctorsProvider } from '../care_team/care_doctors';
import { chooseReviewer } from './choose_reviewer';
import { closePhotoCase, type PhotoCase, photoCases, sendPhotoCase } from './photo_cases';
import { PhotoOutbox } from './photo_outbox';

const explainSending = refusalSentences({
  PHOTO_REQUIRED: ['La photo du recto est obligatoire.', 'A photo of the front is required.'],
  REVIEWER_NOT_IN_CARE_TEAM: [
    'Ce médecin ne fait pas partie de votre équipe de soins.',
    'This doctor is not in your care team.',
  ],
  other: [
    "Cette opération n'a pas pu être effectuée. Veuillez réessayer.",
    'This action could not be completed. Please try again.',
  ],
});

interface PatientStepsProps {
  of: PhotoCase;
  /** What stands before the last step: the doctor's opinion, once there is one. */
  children: ReactNode;
}

/** What a patient can do with a case as long as it isn't closed. */
export function PatientSteps({ of: photoCase, children }: PatientStepsProps) {
  const { id, status } = photoCase;
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const { isBusy, run } = useWork();
  const [isPhotoLost, forgetLostPhoto] = useLostPhoto();
  const isHers = status !== 'AWAITING_REVIEW';

  /** Whatever came of it, the case then shows what is true: an answer may have been lost. */
  const runCaseAction = (action: () => Promise<unknown>) =>
    run(async () => {
      try {
        await action();
      } catch (failure) {
        showMessageSnack(text(explainSending(failure)));
      }
      await holders.invalidateQueries(photoCases);
    });

  async function addPhoto() {
    try {
      const taken = await choosePhoto(['camera', 'gallery'], { maxSize: 2400, quality: 0.88 });
      if (!taken) return;
      forgetLostPhoto();
      await PhotoOutbox.keep(photoCase, taken.photo, taken.source === 'camera' ? 'CAMERA' : 'GALLERY');
      await PhotoOutbox.flush();
    } catch (failure) {
      showErrorSnack(failure);
    }
  }

  async function send() {
    const doctors = await holders.fetchQuery({ ...myCareDoctorsProvider, staleTime: 0 });
    if (doctors.length === 0) {
      showMessageSnack(
        pickLocalized(
          "Vous n'avez pas encore de médecin dans votre équipe de soins.",
          "You don't have a doctor in your care team yet.",
        ),
        {
          label: pickLocalized('Choisir un médecin', 'Choose a doctor'),
          onPress: () => push('/choose-doctor'),
        },
      );
      return;
    }
    const reviewerId = await chooseReviewer(doctors);
    if (!reviewerId) return;
    await PhotoOutbox.flushCase(id);
    await sendPhotoCase(id, reviewerId);
    showMessageSnack(pickLocalized('Envoyé à votre médecin.', 'Sent to your doctor.'));
  }

  async function close() {
    // A closed case takes no more photos.
    await PhotoOutbox.flushCase(id);
    await closePhotoCase(id);
  }

  return (
    <>
      {isPhotoLost && <LostPhotoNote />}
      <SectionCard
        icon={<IcRoundTipsAndUpdates />}
        title={pickLocalized('Pour une photo utile', 'For a useful photo')}
      >
        <BulletList
          lines={[
            pickLocalized('Lumière du jour, sans flash ni filtre.', 'Daylight, no flash, no filter.'),
            pickLocalized(
              'Une photo de près (nette) et une de plus loin.',
              'One close-up (sharp) and one from further away.',
            ),
            pickLocalized(
              'Une pièce de monnaie ou une règle à côté pour la taille.',
              'Put a coin or a ruler next to it for the size.',
            ),
            pickLocalized(
              'Même endroit et même lumière pour les photos suivantes, pour comparer.',
              'Same place and same light for the next photos, to compare.',
            ),
          ]}
          empty=""
        />
      </SectionCard>
      <AiHelpButton
        task="PHOTO_CASE_HELP"
        fallbackInput={id}
        label={pickLocalized("Aide de l'IA pour bien documenter", 'AI help to document this case')}
      />
      <OutlinedButton
        label={pickLocalized('Ajouter une photo', 'Add a photo')}
        icon={<IcRoundAddAPhoto />}
        disabled={isBusy}
        onPress={addPhoto}
      />
      {isHers && (
        <PrimaryButton
          label={
            status === 'REVIEWED'
              ? pickLocalized('Renvoyer au médecin', 'Send to the doctor again')
              : pickLocalized('Envoyer à mon médecin', 'Send to my doctor')
          }
          icon={<IcRoundSend />}
          busy={isBusy}
          onPress={() => runCaseAction(send)}
        />
      )}
      {children}
      {isHers && (
        <TextButton
          label={pickLocalized('Clôturer ce dossier', 'Close this case')}
          disabled={isBusy}
          onPress={() => runCaseAction(close)}
        />
      )}
    </>
  );
}
