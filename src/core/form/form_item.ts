import type { ComponentType, ReactNode } from 'react';
import type { JsonMap } from '../backend/json_map';
import type { PhotoLimits } from '../platform/photo';
import type { Tone } from '../text/tone';
import type { Wording } from '../text/wording';
import type { DayRange } from '../ui/fields/date_range';
import type { Problems } from './form_map';

/**
 * What a step of a form consists of, written down as a table. `FormItems` draws it, and `problemsIn` says what is
 * still missing in it.
 */
export type FormItem = Conditional &
  (
    | TextQuestion
    | ChoiceQuestion
    | MultiChoiceQuestion
    | SelectQuestion
    | ChipsQuestion
    | DateQuestion
    | PhotoQuestion
    | ZoneQuestion
    | Consent
    | Section
    | Row
    | Note
    | OwnItem
  );

/** A table whose answers are typed by it: `[...] as const satisfies Questions`. */
export type Questions = readonly FormItem[];

interface Conditional {
  /** The item is left out while this doesn't hold. */
  when?: (values: JsonMap) => boolean;
}

interface Question {
  /** The answer's name in the form. */
  name: string;
  label: Wording;
  required?: boolean;
  /** For one that is only required together with others, such as the number of a document that was photographed. */
  requiredWhen?: (values: JsonMap) => boolean;
  /** What a required field says while it is empty, instead of the usual words. */
  missing?: Wording;
  /** Why the answer can't be changed. */
  locked?: Wording;
  /** A line of help that stays below the field. */
  note?: Wording;
}

export interface TextQuestion extends Question {
  /**
   * "capitals" is for family names, "names" for given names; "anyPhone" also takes the numbers of other countries; a
   * "time" is one of the day, "22:30". A password and a code that was sent to her are never kept on the phone.
   */
  kind:
    | 'text'
    | 'capitals'
    | 'names'
    | 'phone'
    | 'anyPhone'
    | 'email'
    | 'website'
    | 'digits'
    | 'time'
    | 'decimal'
    | 'whole'
    | 'password'
    | 'code';
  hint?: Wording;
  /** How many lines the field shows. */
  lines?: number;
  /** It is sent with its blanks, also when there is nothing else. */
  asTyped?: boolean;
  /** It is also sent when another answer has hidden it since. */
  lasts?: boolean;
  /** The most characters that it takes. */
  most?: number;
  /** A required text with fewer characters counts as missing. */
  fewest?: number;
  /** Tells how many of them have been typed. */
  isCounted?: boolean;
  icon?: ReactNode;
  /** What the phone may fill in of its owner ("given-name"); "off" where it is about somebody else. */
  autoComplete?: string;
  /** Stands behind a number. */
  unit?: string;
  /** What is said of a telephone number that can't be one, instead of the usual words. */
  invalid?: Wording;
  /** A telephone number that can't be one is sent as it was typed: the backend says what is wrong with it. */
  isJudgedLater?: boolean;
  /** Says what is wrong with a text that isn't empty; a telephone number comes in its international form. */
  check?: (text: string, values: JsonMap) => Wording | null;
  /** What somebody may have meant by a text that is wrong, with whatever stands beside it. */
  meant?: (text: string, beside: JsonMap) => Meant | null;
}

export interface Meant {
  /** "130/80", as she is asked for it. */
  text: Wording;
  /** What stands in the fields once she has said yes. */
  answers: JsonMap;
}

/** One answer of a list. Its French text is kept, whatever the language on the screen. */
export interface ChoiceQuestion extends Question {
  kind: 'choice';
  options: readonly Wording[];
  /** Also takes an answer in the person's own words. */
  other?: boolean;
}

/** Any number of answers, kept in the same way. */
export interface MultiChoiceQuestion extends Omit<Question, 'required'> {
  kind: 'multiChoice';
  options: readonly Wording[];
  other?: boolean;
}

/** Labels by the codes that are kept, in the order in which they are offered. */
export type CodeOptions = Readonly<Record<string, Wording>>;

/** One code of a table. */
export interface SelectQuestion extends Question {
  kind: 'select';
  options: CodeOptions;
  /** Stand before the words of segments and chips. */
  icons?: Readonly<Record<string, ReactNode>>;
  /** Stand below the words of rows. */
  descriptions?: Readonly<Record<string, Wording>>;
  /**
   * Where it isn't a list that opens: "segments" for two to four short words, "chips" for some more, "scale" for how
   * strong something is, "rows" for what has to be read.
   */
  look?: 'segments' | 'chips' | 'scale' | 'rows';
  isLabelHidden?: boolean;
  hint?: Wording;
  icon?: ReactNode;
  /** What holds while nothing has been chosen. */
  assumed?: string;
  /** Answers that no longer hold once this one changes. */
  clears?: readonly string[];
}

/** Any number of codes. */
export interface ChipsQuestion extends Omit<Question, 'required'> {
  kind: 'chips';
  options: CodeOptions;
  /** One below the other, for what has to be read. */
  look?: 'rows';
  isLabelHidden?: boolean;
  assumed?: readonly string[];
}

/** A calendar day ("2027-01-31"); "expiry" is the last one on which a document is valid. */
export interface DateQuestion extends Question {
  kind: 'date' | 'birthday' | 'expiry';
  /** Between which days a date must lie; a document expires between today and twenty years on, unless it says otherwise. */
  range?: (today: Date) => Required<DayRange>;
  /** Says what is wrong with a day, as soon as it stands there. */
  check?: (day: string, values: JsonMap) => Wording | null;
}

/** A photographed document, or a face; the name of its file is kept. */
export interface PhotoQuestion extends Omit<Question, 'locked'> {
  kind: 'photo';
  /** Goes into the name of the file. */
  tag: string;
  /** The picture of a face, which is shown round and small. */
  isPortrait?: boolean;
  /** The camera and the gallery side by side, in place of a tile that opens a sheet. */
  capture?: PhotoCapture;
}

export interface PhotoCapture {
  /** Draws them; few forms have it, and no other waits for it. */
  Field: ComponentType<PhotoQuestion & { capture: PhotoCapture }>;
  galleryLabel: Wording;
  limits: PhotoLimits;
}

/** A place of the country, from the province down. */
export interface ZoneQuestion extends Pick<Question, 'name' | 'required'> {
  kind: 'zone';
  /** Which place is meant, where that isn't plain. */
  label?: Wording;
  /** Under which name the neighbourhood is kept, if it is asked for. */
  neighbourhood?: string;
}

/** A box to tick; a required one must be ticked. */
export interface Consent extends Question {
  kind: 'consent';
}

export interface Section {
  kind: 'section';
  icon: ReactNode;
  title: Wording;
  items: readonly FormItem[];
  /** The map of the form that holds the answers, such as "manager". */
  part?: string;
}

/** Short fields side by side. */
export interface Row {
  kind: 'row';
  items: readonly FormItem[];
}

export interface Note {
  kind: 'note';
  text: Wording;
  /** Lets the note stand out, in blue unless another colour is given. */
  icon?: ReactNode;
  tone?: Tone;
}

/** Anything else: a view with fields of its own, which write with `useFormField`. */
export interface OwnItem {
  kind: 'own';
  view: ReactNode;
  /** Which answer it holds, and how that is read: what lay on the phone may be of another day. */
  name?: string;
  read?: (value: unknown) => unknown;
  problems?: (values: JsonMap) => Problems;
}
