import { seedConversationId } from '../../sandbox/connect/conversation_seeds';
import { seedId } from '../../sandbox/engine/seed_id';

export interface OwnForm {
  /** The files that draw its fields, in `src/features/`. */
  files: string[];
  at: string;
  /** What is pressed there until the fields show, by its words. */
  presses?: string[];
  /** What is still to press after a reload, where the page brings back more than its texts. */
  pressesAgain?: string[];
}

const patient = seedId('patient PATIENT');

/** The pages and dialogs whose fields aren't drawn from a table of questions alone, by the account that opens them. */
export const ownForms: Record<string, OwnForm[]> = {
  visitor: [
    { files: ['access/password/forgotten_password_page'], at: '/forgot-password' },
    { files: [], at: '/sign-up/form?kind=HOSPITAL' },
    { files: [], at: '/sign-up/form?kind=PATIENT' },
  ],
  patient: [
    { files: ['payments/plan_payment_sheet'], at: '/billing', presses: ['Payer'] },
    { files: ['access/phone_verification_sheet'], at: '/identity/account', presses: ['Changer de numéro'] },
    { files: ['appointments/immediate_consultation_page'], at: `/consult-now?patient=${patient}` },
    {
      files: ['appointments/slot_request_dialog'],
      at: `/appointment-book?patient=${patient}`,
      presses: ['Tshimanga', 'créneaux? libres?', '^\\d\\d:\\d\\d$'],
      pressesAgain: ['créneaux? libres?', '^\\d\\d:\\d\\d$'],
    },
    { files: ['assistant/question_bar'], at: '/assistant' },
    { files: ['measurements/phone_sensors/wound_measure_screen'], at: '/measurements/wound' },
    { files: ['connect/messages/message_composer'], at: `/connect/${seedConversationId('PATIENT DOCTOR')}` },
  ],
  hospital: [
    { files: ['dossier/frame/dossier_form'], at: '/application' },
    { files: ['coverage/check/coverage_check_panel'], at: '/coverage' },
  ],
  doctor: [
    {
      files: ['activity_reports/summary_card'],
      at: '/activity-reports',
      presses: ['Rédiger la synthèse'],
      pressesAgain: [],
    },
    { files: [], at: '/application' },
    {
      files: [
        'dossier/professional/professional_profile_editor',
        'dossier/career/practice_start_field',
        'dossier/career/specialties_field',
      ],
      at: '/application',
      presses: ['Spécialités, formation'],
    },
    {
      files: ['dossier/career/education_entry_page'],
      at: '/application',
      presses: ['Spécialités, formation', 'Ajouter un autre cursus'],
    },
    {
      files: ['teleconsultation/reports/report_form'],
      at: `/teleconsult/${seedId('appointment fever')}/report`,
    },
    {
      files: [
        'pharmacy/prescribing/prescription_editor_page',
        'pharmacy/prescribing/prescription_line_fields',
      ],
      at: `/pro/patients/${patient}/prescribe`,
      presses: [],
      pressesAgain: [],
    },
    { files: ['emergency/regulation_sheet'], at: '/pro/regulation', presses: ['OPEN'] },
  ],
  nurse: [
    {
      files: ['workspace/nursing/vital_fields'],
      at: `/pro/patients/${patient}?label=Nsimba`,
      presses: ['Soins et transmissions', 'Constantes'],
    },
    {
      files: ['workspace/nursing/handoff_tab'],
      at: `/pro/patients/${patient}?label=Nsimba`,
      presses: ['Soins et transmissions', 'Transmissions'],
    },
  ],
};

/** Questions of a table that ask with a table of their own. */
export const fieldsOfTables = ['maternity/pregnancy/newborn_fields', 'coverage/invoices/invoice_lines_field'];

/** Passwords and codes, which no phone keeps, and the sign-in page, whose address a journey of its own types. */
export const neverKept = [
  'access/code_field',
  'access/password/new_password_page',
  'access/sign_in_page',
  'facility/staff/invitation_form',
  'record/card/card_reader_page',
];
