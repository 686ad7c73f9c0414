import { useState } from 'react';
import type { JsonMap } from '../backend/json_map';
import { LostPhotoNote, useLostPhoto } from '../ui/fields/lost_photo_note';
import { useFormResult } from './form_field';

interface LostPhotoProps {
  photosIn: (values: JsonMap) => readonly string[];
}

/** Says above the questions of a form that the camera has cost it a photo, until there is another one. */
export function LostPhoto({ photosIn }: LostPhotoProps) {
  const [isLost] = useLostPhoto();
  const photos = useFormResult((values) => photosIn(values).join());
  const [before] = useState(photos);
  return isLost && photos === before && <LostPhotoNote />;
}
