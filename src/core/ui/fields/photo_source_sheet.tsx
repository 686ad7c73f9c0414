import type { ReactNode } from 'react';
import IcRoundPhotoCamera from '~icons/ic/round-photo-camera';
import IcRoundPhotoLibrary from '~icons/ic/round-photo-library';
import { lazyPage } from '../../navigation/lazy_page';
import { usePage } from '../../navigation/page_context';
import { pushView } from '../../navigation/page_stack';
import { writeStoredFile } from '../../platform/file_store';
import { type PhotoLimits, preparePhoto } from '../../platform/photo';
import { hasCameraTakenPage, type PictureSource, pickPicture } from '../../platform/picture_picker';
import { usePickLocalized } from '../../text/language';
import { DialogFrame } from '../dialogs/dialog_frame';
import { ListRow } from '../lists/list_row';

/** Lets the person photograph a document or choose a photo of it; nothing when she thinks better of it. */
export const pickDocumentPhoto = async (): Promise<Blob | undefined> =>
  (await choosePhoto(['camera', 'gallery'], { maxSize: 2400, quality: 0.85 }))?.photo;

/** Keeps it on this phone as well, and resolves with the name under which it is stored. */
export async function pickAndStorePhoto(tag: string, pick = pickDocumentPhoto): Promise<string | undefined> {
  const photo = await pick();
  if (!photo) return undefined;
  const name = `tuvela_${tag}_${Date.now() * 1000}.jpg`;
  await writeStoredFile(name, photo);
  return name;
}

/** Lets her take or choose the photo of a face. */
export const pickPortraitPhoto = async (): Promise<Blob | undefined> =>
  (await choosePhoto(['gallery', 'frontCamera'], { maxSize: 800, quality: 0.82 }))?.photo;

/** What a sheet closes with once somebody has chosen there where a picture shall come from. */
export interface Picked {
  source: PictureSource;
  /** None yet where it is to be taken without leaving the page. */
  file: File | null;
}

const cameraPage = lazyPage(async () => (await import('../pages/camera_page')).CameraPage);

/** The phone's own picker only opens straight from a tap; a sheet that closes meanwhile resolves with its answer. */
export const pickFrom = (source: PictureSource): Picked | Promise<Picked | null> =>
  source !== 'gallery' && hasCameraTakenPage()
    ? { source, file: null }
    : pickPicture(source).then((file) => file && { source, file });

/** The picture itself. Where the phone's own camera takes the page it is only taken now, within the application. */
export const pictureOf = async ({ source, file }: Picked): Promise<File | undefined> =>
  file ?? (await pushView<File>(cameraPage({ source })));

/** A photo together with where it comes from. */
export async function choosePhoto(sources: PictureSource[], limits: PhotoLimits) {
  const picked = await pushView<Picked | null>(<PhotoSourceSheet sources={sources} />, 'sheet');
  if (!picked) return undefined;
  const file = await pictureOf(picked);
  return file && { source: picked.source, photo: await preparePhoto(file, limits) };
}

function PhotoSourceSheet({ sources }: { sources: PictureSource[] }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const camera = {
    icon: <IcRoundPhotoCamera />,
    title: pickLocalized('Prendre une photo', 'Take a photo'),
  };
  const entries: Record<PictureSource, { icon: ReactNode; title: string }> = {
    camera,
    frontCamera: camera,
    gallery: {
      icon: <IcRoundPhotoLibrary />,
      title: pickLocalized('Choisir dans la galerie', 'Choose from gallery'),
    },
  };
  return (
    <DialogFrame title={pickLocalized('Ajouter une photo', 'Add a photo')}>
      {sources.map((source) => (
        <ListRow
          key={source}
          leading={entries[source].icon}
          title={entries[source].title}
          onPress={() => page.close(pickFrom(source))}
        />
      ))}
    </DialogFrame>
  );
}
