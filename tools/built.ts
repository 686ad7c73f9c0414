import { buildForSandbox } from './installed.mjs';

/** Journeys try the application as it is now; who names another folder tries what lies there. */
export default function build(): void {
  if (!process.env.APP_FOLDER) buildForSandbox();
}
