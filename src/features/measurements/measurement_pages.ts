import { useRepresentedPatient } from '../../core/account/active_patient';
import { locationAbout } from '../../core/account/patient_location';

/** The pages about readings, of whoever the page around is about: a reload must not show another one's. */
export function useMeasurementPages() {
  const about = useRepresentedPatient();
  return {
    all: about ? locationAbout('/measurements', about.id, about.label) : ('/measurements' as const),
    breathing: about
      ? locationAbout('/measurements/breathing', about.id, about.label)
      : ('/measurements/breathing' as const),
    add(type?: string) {
      const query = type ? (`type=${encodeURIComponent(type)}` as const) : ('' as const);
      if (about) return `${locationAbout('/measurements/add', about.id, about.label)}&${query}` as const;
      return `/measurements/add?${query}` as const;
    },
    history(type: string) {
      const path = `/measurements/history/${encodeURIComponent(type)}` as const;
      return about ? locationAbout(path, about.id, about.label) : path;
    },
  };
}
