/** How long nothing may move before a request counts as lost, in milliseconds. A slow line needs minutes for one photo. */
const longestStandstill = 30_000;
/** In bytes a millisecond: 16 kbit/s. */
const slowestLine = 2;

/**
 * Sends like `fetch`, which can't tell how much of a large body has left the page. It ends when nothing has moved for
 * a while, however long the whole takes. The phone takes in much more at once than the line can carry, and what it has
 * taken in needs its time too before anything moves again.
 */
export const sendWithProgress =
  (onProgress: (share: number) => void): typeof fetch =>
  (address, { method = 'GET', headers, body } = {}) =>
    new Promise((resolve, reject) => {
      const request = new XMLHttpRequest();
      let timer: ReturnType<typeof setTimeout> | undefined;
      const moves = (takenIn: number) => {
        clearTimeout(timer);
        timer = setTimeout(
          () => {
            reject(new DOMException('Nothing has moved for too long', 'TimeoutError'));
            request.abort();
          },
          longestStandstill + takenIn / slowestLine,
        );
      };
      request.open(method, String(address));
      for (const [name, value] of new Headers(headers)) request.setRequestHeader(name, value);
      request.upload.onprogress = ({ loaded, total }) => {
        moves(loaded);
        if (total > 0) onProgress(loaded / total);
      };
      request.onprogress = () => moves(0);
      request.onerror = () => reject(new TypeError('Failed to fetch'));
      request.onload = () => resolve(new Response(request.responseText, { status: request.status }));
      request.onloadend = () => clearTimeout(timer);
      moves(0);
      request.send(body as XMLHttpRequestBodyInit);
    });
