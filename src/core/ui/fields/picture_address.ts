import { useEffect, useState } from 'react';
import { readStoredFile } from '../../platform/file_store';

/** An address under which an image element shows the picture, as long as the view stands. */
export function usePictureAddress(picture: Blob | null): string | null {
  const [address, setAddress] = useState<string | null>(null);
  useEffect(() => {
    if (!picture) return;
    const made = URL.createObjectURL(picture);
    setAddress(made);
    return () => URL.revokeObjectURL(made);
  }, [picture]);
  return picture && address;
}

/** The same for a picture kept on this phone; null while it is being read, and when there is none. */
export function useStoredPicture(name: string | null): string | null {
  const [read, setRead] = useState<{ name: string; picture: Blob | null } | null>(null);
  useEffect(() => {
    if (name == null) return;
    let isOver = false;
    const show = (picture: Blob | null) => {
      if (!isOver) setRead({ name, picture });
    };
    readStoredFile(name).then(show, () => show(null));
    return () => {
      isOver = true;
    };
  }, [name]);
  return usePictureAddress(read?.name === name ? read.picture : null);
}
