import type { Wording } from '../../../core/text/wording';

const complete: Wording = [
  'Remplissez votre dossier, déposez les pièces, puis envoyez-le pour vérification.',
  'Fill in your file, upload the documents, then send it for verification.',
];
const wait: Wording = [
  "Notre équipe vérifie votre dossier. Vous n'avez rien à faire : vous serez notifié de la décision.",
  'Our team is checking your file. There is nothing to do: you will be notified of the decision.',
];
const askSupport: Wording = [
  'Vous ne pouvez pas travailler sur Tuvela pour le moment. Contactez le support.',
  'You cannot work on Tuvela at the moment. Contact support.',
];

const steps = new Map<string | null, Wording>([
  [null, complete],
  ['PENDING', complete],
  ['DOCUMENTS_SUBMITTED', wait],
  ['UNDER_REVIEW', wait],
  [
    'CORRECTIONS_REQUIRED',
    [
      'Corrigez ce qui est demandé, remplacez les pièces signalées en rouge, puis renvoyez votre dossier.',
      'Correct what is asked, replace the documents marked in red, then send your file again.',
    ],
  ],
  [
    'REJECTED',
    [
      "Votre dossier n'a pas été accepté. Vous pouvez le corriger et le renvoyer.",
      'Your file was not accepted. You can correct it and send it again.',
    ],
  ],
  ['SUSPENDED', askSupport],
  [
    'REVOKED',
    [
      'Votre validation a été retirée. Contactez le support.',
      'Your approval has been withdrawn. Contact support.',
    ],
  ],
  [
    'EXPIRED',
    [
      'Votre validation a expiré. Remplacez les pièces qui ne sont plus valables, puis renvoyez votre dossier.',
      'Your approval has expired. Replace the documents that are no longer valid, then send your file again.',
    ],
  ],
]);

/** What is true of an application in that state, and what the applicant can do. */
export const verificationNextStep = (status: string | null): Wording | null => steps.get(status) ?? null;
