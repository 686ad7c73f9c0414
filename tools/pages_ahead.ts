import { readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Plugin } from 'vite';

/**
 * Pages that a phone holds before anybody has opened them, because they are needed where there is no network: the most
 * important first, with the forms that open from them in files of their own. What the home page loads itself is there
 * anyway.
 */
const pages = {
  patient: [
    // Stands for any page that a phone reloads.
    '../app/late_page',
    '../app/home/running_alert_card',
    'record/card/medical_card_page',
    'connect/inbox/connect_tab',
    'connect/messages/conversation_page',
    'pharmacy/medicines/my_medicines_screen',
    'family/my_children_page',
    'family/child_page',
    '../core/form/asked_dialog',
    'pharmacy/medicines/side_effect_dialog',
    'record/overview/add_allergy_dialog',
    'record/vaccinations/birth_data_sheet',
    'record/vaccinations/vaccination_record_page',
    'pharmacy/prescriptions/my_prescriptions_page',
    'coverage/cards/my_coverage_page',
    'measurements/my_readings/my_readings_screen',
    'measurements/my_readings/readings_on_phone',
    'measurements/readings/add_reading_screen',
    'measurements/readings/measurement_history_screen',
    'record/overview/my_medical_record_screen',
    'record/overview/covid_test_dialog',
    'photos/medical_photos_page',
    'photos/photo_case_page',
    'laboratory/my_results_page',
    'profile/profile_tab',
    'record/timeline/timeline_page',
    'appointments/appointments_page',
    'connect/notifications/notification_centre_page',
  ],
  professional: [
    // Stands for any page that a phone reloads.
    '../app/late_page',
    '../app/home/running_alert_card',
    'workspace/professional_space_screen',
    'patient_page/my_patients_page',
    'patient_page/pro_patient_screen',
    'workspace/nursing/patient_care_view',
    'workspace/nursing/handoff_tab',
    '../core/form/asked_dialog',
    'workspace/tasks/care_task_form',
    'record/vaccinations/birth_data_sheet',
    'care_team/specialist_referral_form',
    'maternity/pregnancy/pregnancy_record_page',
    'connect/inbox/connect_tab',
    'connect/messages/conversation_page',
    'workspace/ward/ward_board_screen',
    'profile/profile_tab',
    'workspace/worklist/worklist_screen',
    'record/card/medical_card_page',
    'coverage/cards/my_coverage_page',
    'record/card/card_reader_page',
    '../core/ui/pages/qr_scanner_page',
    'appointments/appointments_page',
    'connect/notifications/notification_centre_page',
  ],
};

/** Data is dear. */
const mostBytes = 400 * 1024;

interface BuiltFile {
  fileName: string;
  imports: string[];
  moduleIds: string[];
  viteMetadata?: { importedCss: Set<string> };
}

/** Writes beside the application's page which files make up these pages. */
export function pagesAhead(isLoadedByHome: (file: BuiltFile) => boolean): Plugin {
  return {
    name: 'pages-ahead',
    apply: 'build',
    writeBundle({ dir = '' }, bundle) {
      const built = new Map<string, BuiltFile>();
      for (const file of Object.values(bundle)) if (file.type === 'chunk') built.set(file.fileName, file);
      const withImports = (name: string, found = new Set<string>()): Set<string> => {
        const file = built.get(name);
        if (!file || found.has(name)) return found;
        found.add(name);
        for (const style of file.viteMetadata?.importedCss ?? []) found.add(style);
        for (const imported of file.imports) withImports(imported, found);
        return found;
      };
      const atHome = new Set(
        [...built.values()].filter(isLoadedByHome).flatMap(({ fileName }) => [...withImports(fileName)]),
      );
      /** The files of each page that neither the home page nor one before it has brought. */
      const filesOf = (names: string[]): string[][] => {
        const known = new Set(atHome);
        let left = mostBytes;
        return names.map((name) => {
          const source = resolve('src/features', `${name}.tsx`);
          const file = [...built.values()].find(({ moduleIds }) => moduleIds.includes(source));
          if (!file) this.error(`There is no page ${name} to be loaded ahead`);
          const needed = [...withImports(file.fileName)].filter((each) => !known.has(each));
          for (const each of needed) {
            known.add(each);
            left -= gzipSync(readFileSync(join(dir, each))).length;
          }
          if (left < 0) this.error(`The pages up to ${name} are too large to be loaded ahead`);
          return needed.map((each) => `/${each}`);
        });
      };
      const ahead = { patient: filesOf(pages.patient), professional: filesOf(pages.professional) };
      writeFileSync(join(dir, 'ahead.json'), JSON.stringify(ahead));
    },
  };
}
