import { useQueryClient } from '@tanstack/react-query';
import type { SupportOrganisationRow } from '../../../../contract/oncology/support';
import { callAppRpc } from '../../../core/backend/backend';
import { refusalSentences } from '../../../core/errors/refusal';
import type { Questions } from '../../../core/form/form_item';
import { FormTask } from '../../../core/form/form_task';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { contactPhone, isValidContactPhone } from './contact_phone';
import { mySupportRequestsProvider } from './support';
import { supportHelpTypes } from './support_words';

interface SupportRequestScreenProps {
  organisation: SupportOrganisationRow;
  patientId: string;
}

const unreachable = [
  "Ce numéro ne peut pas être appelé. Écrivez + et l'indicatif du pays, puis le numéro : +243 8X XXX XXXX.",
  'This number cannot be called. Write + and the country code, then the number: +243 8X XXX XXXX.',
] as const;

/** What the organisation helps with comes first, the first one chosen. */
const questionsFor = ({ help_types }: SupportOrganisationRow) => {
  const offered = help_types?.length ? help_types : ['OTHER'];
  return [
    {
      kind: 'select',
      name: 'help',
      label: ["Type d'aide", 'Type of help'],
      options: Object.fromEntries(offered.map((type) => [type, supportHelpTypes.wording(type)])),
      assumed: offered[0] ?? 'OTHER',
    },
    {
      kind: 'anyPhone',
      name: 'phone',
      label: ['Téléphone où vous joindre', 'Phone number to reach you'],
      hint: '+243…',
      required: true,
    },
    {
      kind: 'text',
      name: 'message',
      label: ['Message (facultatif)', 'Message (optional)'],
      note: ["N'écrivez pas d'information médicale ici.", 'Do not write medical information here.'],
      lines: 3,
      most: 1000,
    },
    {
      kind: 'consent',
      name: 'consent',
      label: [
        "J'accepte que mon nom, mon téléphone et ma demande d'accompagnement soient transmis à cette organisation. Aucune donnée de mon dossier médical n'est transmise.",
        'I agree that my name, phone number and support request are shared with this organization. No data from my medical record is shared.',
      ],
    },
  ] as const satisfies Questions;
};

const explain = refusalSentences({
  INVALID_PHONE: unreachable,
  INVALID_TYPE: [
    'Cette organisation ne propose plus cette aide. Choisissez-en une autre, ou revenez à la liste.',
    'This organization no longer offers this help. Choose another one, or go back to the list.',
  ],
});

/** Asks an organisation for help, and shares no more with it than what stands here. */
export function SupportRequestScreen({ organisation, patientId }: SupportRequestScreenProps) {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const requests = mySupportRequestsProvider(patientId);
  return (
    <SimplePage
      title={pickLocalized('Demander un accompagnement', 'Request support')}
      extra={<ActingForBanner />}
    >
      <FormTask
        name="support request"
        about={`${organisation.id} ${patientId}`}
        ofNow
        submitLabel={pickLocalized('Envoyer la demande', 'Send the request')}
        questions={questionsFor(organisation)}
        start={{ phone: '+243' }}
        isReady={({ phone, consent }) => consent && isValidContactPhone(phone)}
        explain={explain}
        save={async ({ help, phone, message, consent }, { createOnce }) => {
          await createOnce(
            {
              list: requests,
              rowsOf: (rows) => rows,
              madeAt: (row) => row.created_at,
              isSame: (row, sent) => row.org === organisation.name && row.help_type === sent.p_help,
              create: (sent) => callAppRpc('onco_support_request', sent),
            },
            {
              p_patient: patientId,
              p_org: organisation.id,
              p_help: help,
              p_message: message || null,
              p_phone: contactPhone(phone),
              p_consent: consent,
            },
          );
          void holders.invalidateQueries(requests);
          showMessageSnack(
            pickLocalized(
              "Demande envoyée. L'organisation vous contactera ; suivez-la dans « Mes demandes ».",
              'Request sent. The organization will contact you; follow it in “My requests”.',
            ),
          );
        }}
      >
        <h2>{organisation.name}</h2>
      </FormTask>
    </SimplePage>
  );
}
