import { showMessageSnack } from '../../navigation/snack';
import { saveFile, shareFile } from '../../platform/share_file';
import { pickLocalized } from '../../text/language';
import { confirmAction } from './confirm_action';

/** Gives a file out of the application: to whatever the person chooses, or into her downloads. */
export async function handOutFile(name: string, type: string, content: BlobPart): Promise<void> {
  const file = new File([content], name, { type });
  let outcome = await shareFile(file);
  if (outcome === 'needsTap') {
    const act = async () => {
      outcome = await shareFile(file);
    };
    const isWanted = await confirmAction({
      title: pickLocalized('Votre document est prêt', 'Your document is ready'),
      text: name,
      confirmLabel: pickLocalized('Partager', 'Share'),
      act,
    });
    if (!isWanted) return;
  }
  if (outcome === 'shared' || outcome === 'closed') return;
  saveFile(file);
  showMessageSnack(pickLocalized(`Enregistré sur ce téléphone : ${name}`, `Saved on this phone: ${name}`));
}
