/** The account, its data, and the people who run Tuvela. */
export const accountTexts = {
  notifTest: {
    fr: 'Test réussi : les notifications fonctionnent sur ce téléphone.',
    en: 'Test successful: notifications work on this phone.',
  },
  notifPhoneVerified: {
    fr: "Votre numéro de téléphone a été vérifié. Si ce n'est pas vous, contactez le support Tuvela.",
    en: 'Your phone number was verified. If this was not you, contact Tuvela support.',
  },
  notifDocumentsRequested: {
    fr: "L'administration Tuvela vous demande une pièce complémentaire : ouvrez votre dossier.",
    en: 'Tuvela administration asks you for an additional document: open your file.',
  },
  notifAccountWarning: {
    fr: "Avertissement de l'administration Tuvela : répondez avant la date indiquée.",
    en: 'Warning from Tuvela administration: reply before the stated date.',
  },
  notifAccountSuspended: {
    fr: 'Votre compte Tuvela est suspendu. Contactez le support pour connaître la suite.',
    en: 'Your Tuvela account is suspended. Contact support to learn more.',
  },
  notifAccountReactivated: {
    fr: "Votre compte Tuvela est rétabli : vous pouvez l'utiliser.",
    en: 'Your Tuvela account is active again: you can use it.',
  },
  notifPrivacyRequestDecided: {
    fr: 'Votre demande sur vos données a reçu une réponse : voir Confidentialité et autorisations.',
    en: 'Your request about your data has been answered: see Privacy and permissions.',
  },
  notifBreakGlassAccess: {
    fr: "Un accès exceptionnel et tracé à votre résumé médical a été autorisé par l'administration de Tuvela.",
    en: 'An exceptional, logged access to your medical summary was authorised by Tuvela administration.',
  },
  notifMinorMajority: {
    fr: 'Votre enfant devient majeur : il doit reprendre son dossier.',
    en: 'Your child is coming of age: they must take over their record.',
  },
  notifMajorityClaimAccepted: {
    fr: 'Reprise de dossier acceptée : ouvrez votre dossier médical.',
    en: 'Record takeover accepted: open your medical record.',
  },
  notifMajorityClaimRejected: {
    fr: "Votre demande de reprise de dossier n'a pas pu être acceptée. Contactez le support.",
    en: 'Your record takeover request could not be accepted. Please contact support.',
  },
  notifAdminInvited: {
    fr: 'Invitation à administrer Tuvela : acceptez-la dans la console.',
    en: 'Invitation to administer Tuvela: accept it in the console.',
  },
  notifAdminActivated: {
    fr: "Accès d'administration actif : connectez-vous à la console.",
    en: 'Administration access active: sign in to the console.',
  },
  notifAdminSuspended: {
    fr: "Accès d'administration suspendu : contactez votre responsable.",
    en: 'Administration access suspended: contact your manager.',
  },
  notifAdminAccessReset: {
    fr: "Accès d'administration réinitialisé : reconnectez-vous.",
    en: 'Administration access reset: sign in again.',
  },
  notifAdminRoleChanged: {
    fr: "Votre rôle d'administration a changé : vérifiez vos droits.",
    en: 'Your administration role has changed: check your rights.',
  },
  notifAdminPriceChange: {
    fr: 'Un tarif de Tuvela a changé : vérifiez-le dans la console.',
    en: 'A Tuvela price has changed: check it in the console.',
  },
  notifAdminSettingChange: {
    fr: 'Un réglage de Tuvela a changé : vérifiez-le dans la console.',
    en: 'A Tuvela setting has changed: check it in the console.',
  },
  notifAdminMaintenance: {
    fr: 'Le mode maintenance de Tuvela a changé : voir la console.',
    en: 'Tuvela maintenance mode changed: see the console.',
  },
  notifAdminSecurityAlert: {
    fr: 'Alerte de sécurité Tuvela : ouvrez la console maintenant.',
    en: 'Tuvela security alert: open the console now.',
  },
  notifAdminBreakGlass: {
    fr: 'Accès exceptionnel à un dossier : contrôlez-le dans la console.',
    en: 'Exceptional access to a record: review it in the console.',
  },
};
