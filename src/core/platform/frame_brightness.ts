/** How bright the middle of a picture of a camera is. */
export interface FrameBrightness {
  /** On the clock of the page, which nobody can set, in milliseconds. */
  time: number;
  /** From 0 to 255. */
  mean: number;
  /** How much it differs from place to place, as a share of the mean. */
  spread: number;
}

function summarise(points: readonly number[]): Omit<FrameBrightness, 'time'> {
  let [sum, squares] = [0, 0];
  for (const value of points) {
    sum += value;
    squares += value * value;
  }
  const count = Math.max(points.length, 1);
  const mean = sum / count;
  const variance = Math.max(squares / count - mean * mean, 0);
  return { mean, spread: mean === 0 ? 0 : Math.sqrt(variance) / mean };
}

/** Answers how bright the middle half of the picture is, both ways, at a number of points. */
type Reader = (video: HTMLVideoElement) => Promise<number[]>;

const pointDistance = 4;

/** Most cameras deliver the brightness by itself, which costs a weak phone least. */
function planeReader(): Reader {
  let bytes = new Uint8Array();
  return async (video) => {
    const frame = new VideoFrame(video);
    try {
      if (!/^(I4|NV)/.test(frame.format ?? ''))
        throw new Error('The brightness stands in no plane of its own');
      if (bytes.length !== frame.allocationSize()) bytes = new Uint8Array(frame.allocationSize());
      const [{ offset, stride } = { offset: 0, stride: 0 }] = await frame.copyTo(bytes);
      const { width = 0, height = 0 } = frame.visibleRect ?? {};
      const points: number[] = [];
      for (let row = Math.floor(height / 4); row < (3 * height) / 4; row += pointDistance) {
        const line = offset + row * stride;
        for (let column = Math.floor(width / 4); column < (3 * width) / 4; column += pointDistance)
          points.push(bytes[line + column] ?? 0);
      }
      return points;
    } finally {
      frame.close();
    }
  };
}

function canvasReader(): Reader {
  const canvas = document.createElement('canvas');
  const context = canvas.getContext('2d', { willReadFrequently: true });
  return async (video) => {
    if (!context) throw new Error('No memory for a canvas');
    const { videoWidth: width, videoHeight: height } = video;
    const [columns, rows] = [width, height].map((length) => Math.ceil(length / 2 / pointDistance)) as [
      number,
      number,
    ];
    if (canvas.width !== columns || canvas.height !== rows)
      Object.assign(canvas, { width: columns, height: rows });
    context.drawImage(video, width / 4, height / 4, width / 2, height / 2, 0, 0, columns, rows);
    const { data } = context.getImageData(0, 0, columns, rows);
    return Array.from({ length: columns * rows }, (_, point) => {
      const [red = 0, green = 0, blue = 0] = data.subarray(point * 4, point * 4 + 3);
      return 0.299 * red + 0.587 * green + 0.114 * blue;
    });
  };
}

/** The newest picture, once there is another one. */
const nextFrame = (video: HTMLVideoElement): Promise<number> =>
  new Promise((resolve) => {
    video.requestVideoFrameCallback((now, { captureTime = now }) => resolve(captureTime));
  });

/** Tells how bright each picture of a camera is, until the signal comes. */
export async function watchBrightness(
  stream: MediaStream,
  leaving: AbortSignal,
  onFrame: (frame: FrameBrightness) => void,
): Promise<void> {
  const video = document.createElement('video');
  video.muted = true;
  video.playsInline = true;
  video.srcObject = stream;
  await video.play();
  let read = 'VideoFrame' in globalThis ? planeReader() : canvasReader();
  const watch = async () => {
    while (!leaving.aborted) {
      const time = await nextFrame(video);
      const points = await read(video).catch(() => {
        read = canvasReader();
        return read(video);
      });
      if (!leaving.aborted) onFrame({ time, ...summarise(points) });
    }
  };
  // Without its pictures the measurement comes to nothing, which is told then.
  watch().catch(() => {});
  leaving.addEventListener('abort', () => {
    video.srcObject = null;
  });
}
