// What two browsers tell each other about a connection is text in sections: a head, then one for each track. These
// functions change it so that each of them believes that it talks to a media server.

type Section = string[];

/** Without addresses, each of which is told by itself. */
const sectionsOf = (description: string): Section[] =>
  description
    .split(/(?=^m=)/m)
    .map((section) => without(section.trimEnd().split('\r\n'), /^a=(candidate:|end-of-candidates)/));

const textOf = (sections: Section[]): string => `${sections.flat().join('\r\n')}\r\n`;

const isOf = (section: Section, kind: string): boolean => section[0]?.startsWith(`m=${kind}`) ?? false;

const attributeOf = (section: Section | undefined, name: string): string | undefined =>
  section?.find((line) => line.startsWith(`a=${name}:`))?.slice(name.length + 3);

const without = (section: Section, unwanted: RegExp): Section =>
  section.filter((line) => !unwanted.test(line));

/** Names one side of a connection; it changes when that side begins anew. */
export const ufragOf = (description: string): string => /^a=ice-ufrag:(\S+)/m.exec(description)?.[1] ?? '';

/** What a side is reached and recognised by; in some browsers the fingerprint stands in the head. */
const identityLines = /^a=(ice-ufrag|ice-pwd|fingerprint):/;

function identityOf(description: string): Section {
  const names = new Set<string>();
  const lines = description.split('\r\n').filter((line) => identityLines.test(line));
  return lines.filter((line) => {
    const name = line.split(':')[0] ?? '';
    return !names.has(name) && names.add(name);
  });
}

const loopSection = (port: number): Section => [
  `m=audio ${port} UDP/TLS/RTP/SAVPF 111`,
  'c=IN IP4 0.0.0.0',
  'a=mid:loop',
  'a=inactive',
  'a=rtcp-mux',
  'a=rtpmap:111 opus/48000/2',
];

/** For the receiving side of somebody who waits alone: an offer from her own sending side, without any track. */
export const loopOffer = (offer: string): string =>
  textOf([
    ['v=0', 'o=- 1 1 IN IP4 127.0.0.1', 's=-', 't=0 0', 'a=group:BUNDLE loop'],
    [...loopSection(9), 'a=setup:actpass', ...identityOf(offer)],
  ]);

/** The answer to her sending side, which goes to her own receiving side. */
export function loopAnswer(offer: string, ofReceiver: string): string {
  const [head = [], ...sections] = sectionsOf(offer);
  const mine = identityOf(ofReceiver);
  return textOf([
    without(head, identityLines),
    ...sections.map((section) => [
      ...without(section, /^a=(ice-|fingerprint:|setup:|ssrc|msid:|sendrecv|sendonly|recvonly|inactive)/),
      ...mine,
      'a=setup:active',
      ...(isOf(section, 'application') ? [] : ['a=inactive']),
    ]),
  ]);
}

/** The first section carries the connection for all others. */
export const firstMidOf = (description: string): string =>
  attributeOf(sectionsOf(description)[1], 'mid') ?? '0';

/** The tracks that an offer carries: for each the browser's own name of it, and whether it is sent. */
export const tracksIn = (offer: string): { kind: 'audio' | 'video'; cid: string; isSent: boolean }[] =>
  sectionsOf(offer)
    .filter((section) => attributeOf(section, 'msid'))
    .map((section) => ({
      kind: isOf(section, 'audio') ? 'audio' : 'video',
      cid: attributeOf(section, 'msid')?.split(' ')[1] ?? '',
      isSent: section.some((line) => line === 'a=sendonly' || line === 'a=sendrecv'),
    }));

/**
 * An offer as the other person gets it. Her client knows a track by the names in `msid`. Whoever has waited alone keeps
 * the section of that time, closed.
 */
export function forwardedOffer(offer: string, streams: (string | null)[], hasWaited: boolean): string {
  const [head = [], ...sections] = sectionsOf(offer);
  const names = [...streams];
  const renamed = sections.map((section) =>
    without(section, /^a=ssrc:\d+ msid:/).map((line) => {
      const stream = line.startsWith('a=msid:') && names.shift();
      return stream ? `a=msid:${stream}` : line;
    }),
  );
  return textOf([head, ...(hasWaited ? [loopSection(0)] : []), ...renamed]);
}

/** The line that opens a section, with the ways of writing pictures in this form first. */
function preferring(mimeType: string, section: Section): string {
  const [opening = ''] = section;
  const form = mimeType.replace(/^video\//, '').toUpperCase();
  const [kind, port, transport, ...ways] = opening.split(' ');
  const isOfForm = (way: string) => section.some((line) => line.startsWith(`a=rtpmap:${way} ${form}/`));
  return [kind, port, transport, ...ways.filter(isOfForm), ...ways.filter((way) => !isOfForm(way))].join(' ');
}

/** The answer to such an offer. A browser sends its pictures in the form that stands first. */
export function returnedAnswer(answer: string, pictureForm: string): string {
  const sections = sectionsOf(answer).filter((section) => attributeOf(section, 'mid') !== 'loop');
  return textOf(
    sections.map((section) =>
      isOf(section, 'video') ? [preferring(pictureForm, section), ...section.slice(1)] : section,
    ),
  );
}
