import { decodeQR } from 'qr/decode.js';

const longestSide = 1280;
const canvas = new OffscreenCanvas(1, 1);
let isTurned = false;

/**
 * The library misses some codes that are seen at an angle, depending on the side. Every other picture is turned
 * by 45°, which finds a good part of those.
 */
function readCodes(picture: ImageBitmap): string[] {
  const { width, height } = picture;
  const scale = Math.min(1, longestSide / Math.max(width, height));
  canvas.width = width * scale;
  canvas.height = height * scale;
  const context = canvas.getContext('2d', { willReadFrequently: true });
  if (!context) throw new Error('No memory for a canvas');
  context.translate(canvas.width / 2, canvas.height / 2);
  if (isTurned) context.rotate(Math.PI / 4);
  isTurned = !isTurned;
  context.scale(scale, scale);
  context.drawImage(picture, -width / 2, -height / 2);
  picture.close();
  try {
    return [decodeQR(context.getImageData(0, 0, canvas.width, canvas.height))];
  } catch {
    return [];
  }
}

self.onmessage = ({ data }: MessageEvent<ImageBitmap>) => self.postMessage(readCodes(data));
