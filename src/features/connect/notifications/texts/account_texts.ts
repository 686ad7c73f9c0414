import type { Wording } from '../../../../core/text/wording';
import type { TextAboutPatient } from './text_about_patient';

/** The account, its data, and the people who run Tuvela. */
export const accountTexts = {
  notifTest: [
    'Test réussi : les notifications fonctionnent sur ce téléphone.',
    'Test successful: notifications work on this phone.',
  ],
  notifPhoneVerified: [
    "Votre numéro de téléphone a été vérifié. Si ce n'est pas vous, contactez le support Tuvela.",
    'Your phone number was verified. If this was not you, contact Tuvela support.',
  ],
  notifDocumentsRequested: [
    "L'administration Tuvela vous demande une pièce complémentaire : ouvrez votre dossier.",
    'Tuvela administration asks you for an additional document: open your file.',
  ],
  notifAccountWarning: [
    "Avertissement de l'administration Tuvela : répondez avant la date indiquée.",
    'Warning from Tuvela administration: reply before the stated date.',
  ],
  notifAccountSuspended: [
    'Votre compte Tuvela est suspendu. Contactez le support pour connaître la suite.',
    'Your Tuvela account is suspended. Contact support to learn more.',
  ],
  notifAccountReactivated: [
    "Votre compte Tuvela est rétabli : vous pouvez l'utiliser.",
    'Your Tuvela account is active again: you can use it.',
  ],
  notifPrivacyRequestDecided: {
    what: ['Réponse à une demande sur les données', 'Request about data answered'],
    toDo: ['voir Confidentialité et autorisations', 'see Privacy and permissions'],
    plain: [
      'Votre demande sur vos données a reçu une réponse : voir Confidentialité et autorisations.',
      'Your request about your data has been answered: see Privacy and permissions.',
    ],
  },
  notifBreakGlassAccess: {
    what: [
      'Accès exceptionnel et tracé au résumé médical',
      'Exceptional, logged access to the medical summary',
    ],
    toDo: ["autorisé par l'administration de Tuvela", 'authorised by Tuvela administration'],
    plain: [
      "Un accès exceptionnel et tracé à votre résumé médical a été autorisé par l'administration de Tuvela.",
      'An exceptional, logged access to your medical summary was authorised by Tuvela administration.',
    ],
  },
  notifMinorMajority: {
    what: ['La majorité approche', 'Coming of age soon'],
    toDo: ['le dossier doit changer de mains', 'the record must be taken over'],
    plain: [
      'Votre enfant devient majeur : il doit reprendre son dossier.',
      'Your child is coming of age: they must take over their record.',
    ],
  },
  notifMajorityClaimAccepted: [
    'Reprise de dossier acceptée : votre dossier médical est maintenant à vous.',
    'Record takeover accepted: your medical record is now yours.',
  ],
  notifMajorityClaimRejected: [
    "Votre demande de reprise de dossier n'a pas pu être acceptée. Contactez le support.",
    'Your record takeover request could not be accepted. Please contact support.',
  ],
  notifAdminInvited: [
    'Invitation à administrer Tuvela : acceptez-la dans la console.',
    'Invitation to administer Tuvela: accept it in the console.',
  ],
  notifAdminActivated: [
    "Accès d'administration actif : connectez-vous à la console.",
    'Administration access active: sign in to the console.',
  ],
  notifAdminSuspended: [
    "Accès d'administration suspendu : contactez votre responsable.",
    'Administration access suspended: contact your manager.',
  ],
  notifAdminAccessReset: [
    "Accès d'administration réinitialisé : reconnectez-vous.",
    'Administration access reset: sign in again.',
  ],
  notifAdminRoleChanged: [
    "Votre rôle d'administration a changé : vérifiez vos droits.",
    'Your administration role has changed: check your rights.',
  ],
  notifAdminPriceChange: [
    'Un tarif de Tuvela a changé : vérifiez-le dans la console.',
    'A Tuvela price has changed: check it in the console.',
  ],
  notifAdminSettingChange: [
    'Un réglage de Tuvela a changé : vérifiez-le dans la console.',
    'A Tuvela setting has changed: check it in the console.',
  ],
  notifAdminMaintenance: [
    'Le mode maintenance de Tuvela a changé : voir la console.',
    'Tuvela maintenance mode changed: see the console.',
  ],
  notifAdminSecurityAlert: [
    'Alerte de sécurité Tuvela : ouvrez la console maintenant.',
    'Tuvela security alert: open the console now.',
  ],
  notifAdminBreakGlass: [
    'Accès exceptionnel à un dossier : contrôlez-le dans la console.',
    'Exceptional access to a record: review it in the console.',
  ],
} satisfies Record<string, Wording | TextAboutPatient>;
