const prefix = 'TUVELA:CARD:';
const longest = 512;

/** A code as it was scanned or typed; null when it can't be one. */
export function normaliseCardCode(text: string): string | null {
  const code = text.trim();
  return code !== '' && code.length <= longest && !/[\r\n]/.test(code) ? code : null;
}

/** The whole of what the card's code holds, also when only its last part was typed. */
export const cardPayload = (code: string): string => (code.startsWith(prefix) ? code : prefix + code);
