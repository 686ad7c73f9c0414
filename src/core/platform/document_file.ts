/** A file on its way to the backend. */
export interface ChosenDocument {
  file: Blob;
  title: string;
  /** "pdf", "png" or "jpg". */
  extension: keyof typeof contentTypes;
}

export const contentTypes = { pdf: 'application/pdf', png: 'image/png', jpg: 'image/jpeg' } as const;

/** What a stored file is by its name; one of any other kind is no document, and a browser only saves it. */
export function typeByName(name: string): string {
  const ending = name.toLowerCase().replace(/^.*\./, '').replace('jpeg', 'jpg');
  return Object.hasOwn(contentTypes, ending)
    ? contentTypes[ending as keyof typeof contentTypes]
    : 'application/octet-stream';
}

/** Tells by its first bytes what a file is, whatever its name says; null when it is no document. */
export async function extensionOf(file: Blob): Promise<ChosenDocument['extension'] | null> {
  const start = new Uint8Array(await file.slice(0, 1024).arrayBuffer());
  const beginsWith = (...bytes: number[]) => bytes.every((byte, index) => start[index] === byte);
  if (beginsWith(0xff, 0xd8, 0xff)) return 'jpg';
  if (beginsWith(0x89, 0x50, 0x4e, 0x47)) return 'png';
  return new TextDecoder('latin1').decode(start).includes('%PDF-') ? 'pdf' : null;
}

/** The name of a file without its ending, as the title to begin with. */
export const titleFrom = (fileName: string): string => fileName.replace(/\.[A-Za-z0-9]+$/, '').slice(0, 120);
