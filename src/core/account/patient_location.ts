import { currentHolders } from './holders';
import { onboardingStateProvider } from './onboarding';

/**
 * What patients are called travels beside the address of their pages: an address stays in the browser's history, where
 * whoever holds the phone reads it.
 */
const names = ['patient_name'];

function rememberName(patientId: string, label: string): void {
  if (!label) return;
  currentHolders().setQueryDefaults(names, { gcTime: Number.POSITIVE_INFINITY });
  currentHolders().setQueryData([...names, patientId], label);
}

/** The name under which a patient was listed; none after a reload, when the backend has to be asked. */
export const rememberedName = (patientId: string): string =>
  currentHolders().getQueryData<string>([...names, patientId]) ?? '';

/** Links that somebody has kept from earlier name the patient. */
export const linkedName = (query: URLSearchParams, patientId: string): string =>
  rememberedName(patientId) || (query.get('label') ?? '');

/** Where a professional finds a patient. */
export function patientLocation(patientId: string, label: string) {
  rememberName(patientId, label);
  return `/pro/patients/${patientId}` as const;
}

export function prescribeLocation(patientId: string, label: string) {
  rememberName(patientId, label);
  return `/pro/patients/${patientId}/prescribe` as const;
}

/** The same for a medicine that a pharmacy hasn't got; its request stands in the worklist. */
export const substituteLocation = (patientId: string, label: string, requestId: string) =>
  `${prescribeLocation(patientId, label)}?request=${requestId}` as const;

type PageAboutPatient =
  | '/medications'
  | '/measurements'
  | '/smart-health'
  | `/measurements/${'add' | 'breathing' | 'devices' | 'movement' | 'phone' | 'pulse' | 'sleep' | 'wound'}`
  | `/measurements/${'analysis' | 'import' | 'report' | 'temperature'}`
  | `/measurements/history/${string}`
  | '/oncology'
  | `/oncology/${string}`
  | '/records/timeline'
  | '/records/consultations'
  | '/records/privacy'
  | '/records/consultations/history';

/**
 * A page about a child or somebody else who is represented. It says about whom, so that it is still about the same
 * person when it is loaded again.
 */
export function locationAbout<Path extends PageAboutPatient>(path: Path, patientId: string, label: string) {
  rememberName(patientId, label);
  return `${path}?patient=${patientId}&acting` as const;
}

/** The same where it may also be her own page, whose location names nobody. */
export const locationInFamily = <Path extends PageAboutPatient>(path: Path, patientId: string) =>
  currentHolders().getQueryData(onboardingStateProvider.queryKey)?.patientId === patientId
    ? path
    : locationAbout(path, patientId, '');
