interface Zone {
  name: string;
  parent?: string;
}

/** The administrative zones in which the people of the story live. */
const zones: Record<string, Zone> = {
  'CD-KN': { name: 'Kinshasa' },
  'CD-KN-GOM': { name: 'Gombe', parent: 'CD-KN' },
  'CD-KN-LIM': { name: 'Limete', parent: 'CD-KN' },
  'CD-KN-NGA': { name: 'Ngaliema', parent: 'CD-KN' },
  'CD-HK': { name: 'Haut-Katanga' },
  'CD-HK-LUB': { name: 'Lubumbashi', parent: 'CD-HK' },
  'CD-NK': { name: 'Nord-Kivu' },
  'CD-NK-GOM': { name: 'Goma', parent: 'CD-NK' },
  'CD-KC': { name: 'Kasaï-Central' },
  'CD-KC-DIB': { name: 'Dibaya', parent: 'CD-KC' },
};

/** "Gombe, Kinshasa" */
export function zoneLabel(code: string | null | undefined): string | null {
  const names: string[] = [];
  for (let zone = zones[code ?? '']; zone; zone = zones[zone.parent ?? '']) names.push(zone.name);
  return names.join(', ') || null;
}
