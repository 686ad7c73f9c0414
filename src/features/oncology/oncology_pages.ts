import type { ReactNode } from 'react';
import { aboutSamePatient, useRepresentedPatient } from '../../core/account/active_patient';
import { locationAbout } from '../../core/account/patient_location';
import { push, pushView } from '../../core/navigation/page_stack';
import type { PagePath } from '../../core/navigation/paths';

type OncologyPath = Extract<PagePath, `/oncology${string}`>;

/** Leads from one page to the next, still about the same person: a reload must not show another one's. */
export function useOncologyPages() {
  const about = useRepresentedPatient();
  return {
    open(path: OncologyPath, query: Readonly<Record<string, string>> = {}, extra?: unknown) {
      const more = new URLSearchParams(query).toString();
      if (about) {
        const location = locationAbout(path, about.id, about.label);
        return push(more ? `${location}&${more}` : location, extra);
      }
      return push(more ? `${path}?${more}` : path, extra);
    },
    /** For a page without a location. */
    openView: <Result>(view: ReactNode) => pushView<Result>(aboutSamePatient(about, view)),
    /** Books for her, also with a doctor who has been chosen already. */
    book: (doctor?: object) =>
      push(about ? `/appointment-book?patient=${about.id}&acting` : '/appointment-book', doctor),
  };
}
