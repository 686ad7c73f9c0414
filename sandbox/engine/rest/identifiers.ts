import { RestError } from './rest_error';
import { splitList, unquote } from './split_list';

const identifier = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

export const isIdentifier = (text: string): boolean => identifier.test(text);

export function mustBeIdentifier(text: string): void {
  if (isIdentifier(text)) return;
  throw new RestError(400, '22P02', `invalid input syntax for type uuid: "${text}"`);
}

/** What procedures are asked about, wherever it is named by its identifier and nothing else. */
const named =
  /^p_(patient|conv|call|appt|appointment|event|case|admission|transfer|dose|order|report|transcript|share|alert|doctor|practitioner|professional|org|draft|bed|department)$/;

export function mustNameByIdentifiers(params: object): void {
  for (const [name, value] of Object.entries(params)) {
    if (named.test(name) && typeof value === 'string') mustBeIdentifier(value);
  }
}

/** The same for the columns of a table that hold identifiers. */
export function mustFilterByIdentifiers(query: URLSearchParams): void {
  for (const [column, condition] of query) {
    const [, operator, text = ''] = /^(eq|neq|in)\.(.*)$/s.exec(condition) ?? [];
    if (!operator || !/(^|_)id$/.test(column)) continue;
    for (const each of operator === 'in' ? splitList(text.slice(1, -1)).map(unquote) : [text]) {
      mustBeIdentifier(each);
    }
  }
}
