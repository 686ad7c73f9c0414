/** What has become of a file: "closed" when the person has thought better of it, which is no failure. */
type Sharing = 'shared' | 'closed' | 'needsTap' | 'impossible';

const isNamed = (failure: unknown, name: string) => failure instanceof DOMException && failure.name === name;

/** Opens the phone's own sheet, from which a file is sent, printed or saved. */
export async function shareFile(file: File): Promise<Sharing> {
  if (!navigator.canShare?.({ files: [file] })) return 'impossible';
  try {
    await navigator.share({ files: [file] });
    return 'shared';
  } catch (failure) {
    if (isNamed(failure, 'AbortError')) return 'closed';
    // A tap allows it for some seconds only; a file that took longer to make needs another one.
    if (isNamed(failure, 'NotAllowedError')) return 'needsTap';
    throw failure;
  }
}

/** How long the browser may take to read what it saves. */
const readingTime = 60_000;

/** Puts a file among the phone's downloads. */
export function saveFile(file: File): void {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), readingTime);
}
