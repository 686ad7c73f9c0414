/** Facilities and their staff, health coverage, and payments. */
export const organisationTexts = {
  notifStaffDeclarationSubmitted: {
    fr: 'Nouvelle déclaration de personnel : examinez-la.',
    en: 'New staff declaration: please review it.',
  },
  notifStaffException: {
    fr: 'Déclaration de personnel sans toutes ses pièces : lisez le motif.',
    en: 'Staff declaration sent with documents missing: read why.',
  },
  notifStaffDeclarationDecided: {
    fr: 'Décision prise sur une déclaration de personnel : lisez-la.',
    en: 'Decision made on a staff declaration: read it.',
  },
  notifMyStaffDeclarationDecided: {
    fr: 'Décision prise sur votre déclaration de personnel : lisez-la.',
    en: 'Decision made on your staff declaration: read it.',
  },
  notifStaffInvitationAccepted: {
    fr: 'Un collègue a accepté votre invitation : son compte est relié.',
    en: 'A colleague accepted your invitation: their account is linked.',
  },
  notifStaffInfoPending: {
    fr: "Une déclaration de personnel attend un complément depuis plus d'une semaine.",
    en: 'A staff declaration has been waiting for completion for over a week.',
  },
  notifStaffRenewal: {
    fr: 'Un rattachement se termine dans moins de 30 jours : renouvellement à prévoir.',
    en: 'An engagement ends within 30 days: renewal to plan.',
  },
  notifTraineeEnding: {
    fr: 'Un stage se termine dans moins de 14 jours.',
    en: 'A traineeship ends within 14 days.',
  },
  notifStaffDocExpiring: {
    fr: 'Un document du personnel expire bientôt : demandez le nouveau.',
    en: 'A staff document expires soon: ask for the new one.',
  },
  notifFacilityDocExpiring: {
    fr: "Un document de l'établissement expire bientôt : renouvelez-le.",
    en: 'A facility document expires soon: renew it.',
  },
  notifAffiliationToConfirm: {
    fr: 'Un établissement dit que vous y travaillez : confirmez ou refusez.',
    en: 'A facility says you work there: confirm or decline.',
  },
  notifAffiliationRequest: {
    fr: 'Un professionnel dit travailler chez vous : confirmez ou refusez.',
    en: 'A professional says they work for you: confirm or decline.',
  },
  notifPlannedAdmissionsToday: {
    fr: "Admissions prévues aujourd'hui : préparez les lits.",
    en: 'Admissions planned for today: get the beds ready.',
  },
  notifAdminTaskAssigned: {
    fr: "Une tâche administrative vous attend : vérifiez l'échéance.",
    en: 'You have an administrative task: check when it is due.',
  },
  notifAdminTaskStatus: {
    fr: 'Du nouveau sur une tâche administrative : consultez-la.',
    en: 'Update on an administrative task: take a look.',
  },
  notifAdminTaskComment: {
    fr: 'Nouveau commentaire sur une tâche administrative : lisez-le.',
    en: 'New comment on an administrative task: read it.',
  },
  notifAdminTaskOverdue: {
    fr: 'Tâche administrative en retard : terminez-la ou reportez-la.',
    en: 'Administrative task overdue: finish it or postpone it.',
  },
  notifAgreementProposed: {
    fr: 'Un accord de couverture vous est proposé : signez ou refusez.',
    en: 'A coverage agreement is proposed to you: sign or reject it.',
  },
  notifAgreementSigned: {
    fr: "L'accord de couverture est signé par les deux parties.",
    en: 'The coverage agreement is signed by both parties.',
  },
  notifAgreementRejected: {
    fr: "Votre proposition d'accord est refusée : lisez le motif.",
    en: 'Your proposed agreement has been rejected: read the reason.',
  },
  notifInvoiceSubmitted: {
    fr: 'Un établissement vous envoie une facture : examinez-la.',
    en: 'A facility has sent you an invoice: please review it.',
  },
  notifInvoiceDecided: {
    fr: 'Votre facture a reçu une réponse : consultez-la.',
    en: 'Your invoice has been answered: see the decision.',
  },
  notifCoverageComplaint: {
    fr: 'Un assuré a déposé une réclamation : répondez-lui.',
    en: 'A member has filed a complaint: please answer it.',
  },
  notifComplaintAnswered: {
    fr: 'Votre réclamation a reçu une réponse : lisez-la.',
    en: 'Your complaint has been answered: read the reply.',
  },
  notifEmployerProgram: {
    fr: "Vous gérez la couverture de l'entreprise : ajoutez les employés.",
    en: "You manage your company's coverage: add the employees.",
  },
  notifEnrollmentStage: {
    fr: "Du nouveau sur votre adhésion : voyez ce qu'il reste à faire.",
    en: 'Update on your membership: see what is left to do.',
  },
  notifInsuranceSubscriptionRequest: {
    fr: "Demande d'adhésion à une de vos offres : activez ou refusez.",
    en: 'Someone wants to join one of your plans: activate or decline.',
  },
  notifInsuranceMembershipProposed: {
    fr: 'Une adhésion santé vous est proposée : acceptez ou refusez.',
    en: 'A health membership is proposed to you: accept or decline.',
  },
  notifInsuranceActivated: {
    fr: 'Votre couverture santé est active : votre carte est prête.',
    en: 'Your health coverage is active: your card is ready.',
  },
  notifInsuranceDeclined: {
    fr: "Demande d'adhésion refusée : vous pouvez choisir une autre offre.",
    en: 'Membership request declined: you can choose another plan.',
  },
  notifClaimSubmitted: {
    fr: 'Demande de prise en charge envoyée : la réponse suivra.',
    en: 'Claim submitted: the answer will follow.',
  },
  notifClaimDecided: {
    fr: 'Demande de prise en charge : la réponse est arrivée, lisez-la.',
    en: 'Your claim has been decided: read the answer.',
  },
  notifPreauthorizationRequested: {
    fr: 'Autorisation de soins demandée : la réponse suivra.',
    en: 'Care authorisation requested: the answer will follow.',
  },
  notifPreauthorizationDecided: {
    fr: 'Autorisation de soins : la réponse est arrivée, lisez-la.',
    en: 'Care authorisation: the answer has arrived, read it.',
  },
  notifPaymentSucceeded: {
    fr: 'Paiement réussi : votre reçu est disponible.',
    en: 'Payment successful: your receipt is available.',
  },
  notifPayoutPaid: {
    fr: "Un versement vous est envoyé : vérifiez qu'il est arrivé.",
    en: 'A payout has been sent to you: check that it has arrived.',
  },
  notifRefundPaid: {
    fr: "Un remboursement vous est envoyé : vérifiez qu'il est arrivé.",
    en: 'A refund has been sent to you: check that it has arrived.',
  },
};
