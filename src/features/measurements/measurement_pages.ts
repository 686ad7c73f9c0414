import { useRepresentedPatient } from '../../core/account/active_patient';
import { locationAbout } from '../../core/account/patient_location';

export type MeasurementPages = ReturnType<typeof useMeasurementPages>;

/** The pages about readings, of whoever the page around is about: a reload must not show another one's. */
export function useMeasurementPages() {
  const about = useRepresentedPatient();
  const aboutSame = <Path extends Parameters<typeof locationAbout>[0]>(path: Path) =>
    about ? locationAbout(path, about.id, about.label) : path;
  return {
    all: aboutSame('/measurements'),
    /** Where the phone itself measures. */
    pulse: aboutSame('/measurements/pulse'),
    movement: aboutSame('/measurements/movement'),
    breathing: aboutSame('/measurements/breathing'),
    sleep: aboutSame('/measurements/sleep'),
    wound: aboutSame('/measurements/wound'),
    temperature: aboutSame('/measurements/temperature'),
    importing: aboutSame('/measurements/import'),
    analysis: aboutSame('/measurements/analysis'),
    report: aboutSame('/measurements/report'),
    smartHealth: aboutSame('/smart-health'),
    /** It leads to those where the phone measures. */
    phone: aboutSame('/measurements/phone'),
    /** They are of the owner of the phone, who reads there that they don't measure for a child. */
    devices: aboutSame('/measurements/devices'),
    add(type?: string) {
      const query = type ? (`type=${encodeURIComponent(type)}` as const) : ('' as const);
      if (about) return `${locationAbout('/measurements/add', about.id, about.label)}&${query}` as const;
      return `/measurements/add?${query}` as const;
    },
    history: (type: string) => aboutSame(`/measurements/history/${encodeURIComponent(type)}`),
  };
}
