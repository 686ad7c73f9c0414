import { AppError } from '../errors/app_error';

export interface PhotoLimits {
  /** The longest side in pixels; smaller pictures keep their size. */
  maxSize: number;
  /** From 0 to 1. */
  quality: number;
  /** Something drawn, such as a picture of a screen, is smaller and clearer as a PNG. */
  type?: 'image/jpeg' | 'image/png';
}

/**
 * Turns a picture of any format into an upright one without the details that cameras add, such as the place
 * where it was taken.
 */
export async function preparePhoto(
  file: Blob,
  { maxSize, quality, type = 'image/jpeg' }: PhotoLimits,
): Promise<Blob> {
  const address = URL.createObjectURL(file);
  const canvas = document.createElement('canvas');
  try {
    const picture = await loadPicture(address);
    const { naturalWidth: width, naturalHeight: height } = picture;
    const scale = Math.min(1, maxSize / Math.max(width, height));
    canvas.width = Math.max(1, Math.round(width * scale));
    canvas.height = Math.max(1, Math.round(height * scale));
    const context = canvas.getContext('2d', { willReadFrequently: true });
    if (!context) throw new Error('No memory for a canvas');
    context.imageSmoothingQuality = 'high';
    context.drawImage(picture, 0, 0, canvas.width, canvas.height);
    // Where a damaged file breaks off, nothing is drawn; only a strict decoder tells that from transparency.
    if (hasEmptyCorner(context)) (await createImageBitmap(file)).close();
    context.globalCompositeOperation = 'destination-over';
    context.fillStyle = 'white';
    context.fillRect(0, 0, canvas.width, canvas.height);
    return await encode(canvas, type, quality);
  } catch (failure) {
    throw new AppError('photoUnreadable', failure);
  } finally {
    URL.revokeObjectURL(address);
    // Gives the memory back at once.
    canvas.width = 0;
  }
}

/**
 * An image element is decoded at about the size at which it is drawn. An image bitmap would hold the whole
 * picture in memory, which is 190 MB for 48 megapixels.
 */
function loadPicture(address: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const picture = new Image();
    picture.onload = () => resolve(picture);
    picture.onerror = () => reject(new Error('Not a picture that this browser reads'));
    picture.src = address;
  });
}

function hasEmptyCorner(context: CanvasRenderingContext2D): boolean {
  const right = context.canvas.width - 1;
  const bottom = context.canvas.height - 1;
  const corners = [
    [0, 0],
    [right, 0],
    [0, bottom],
    [right, bottom],
  ] as const;
  return corners.some(([x, y]) => context.getImageData(x, y, 1, 1).data[3] === 0);
}

function encode(canvas: HTMLCanvasElement, type: string, quality: number): Promise<Blob> {
  return new Promise((resolve, reject) => {
    const take = (photo: Blob | null) =>
      photo ? resolve(photo) : reject(new Error('The picture could not be encoded'));
    canvas.toBlob(take, type, quality);
  });
}
