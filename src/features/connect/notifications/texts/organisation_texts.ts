/** Facilities and their staff, health coverage, and payments. */
export const organisationTexts = {
  notifStaffDeclarationSubmitted: {
    fr: 'Une déclaration de personnel est soumise : examinez-la.',
    en: 'A staff declaration has been submitted: please review it.',
  },
  notifStaffException: {
    fr: 'Une déclaration de personnel est soumise sans toutes ses pièces : lisez le motif.',
    en: 'A staff declaration was submitted with documents missing: read the reason.',
  },
  notifStaffDeclarationDecided: {
    fr: 'Une déclaration de personnel a reçu une décision : consultez-la.',
    en: 'A staff declaration has been decided: see the decision.',
  },
  notifMyStaffDeclarationDecided: {
    fr: 'Un établissement a pris une décision sur votre déclaration : consultez-la.',
    en: 'A facility has decided on your staff declaration: see the decision.',
  },
  notifStaffInvitationAccepted: {
    fr: 'Un membre du personnel a accepté votre invitation : son compte est relié.',
    en: 'A staff member has accepted your invitation: their account is now linked.',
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
    fr: "La pièce d'un membre du personnel expire bientôt : demandez-lui la nouvelle.",
    en: "A staff member's document expires soon: ask them for the new one.",
  },
  notifFacilityDocExpiring: {
    fr: 'Un document de votre établissement expire bientôt : ajoutez le nouveau.',
    en: "One of your facility's documents expires soon: upload the new one.",
  },
  notifAffiliationToConfirm: {
    fr: 'Un établissement vous déclare dans son personnel : acceptez ou refusez.',
    en: 'A facility has listed you as staff: accept or decline.',
  },
  notifAffiliationRequest: {
    fr: 'Un professionnel déclare travailler chez vous : confirmez ou refusez.',
    en: 'A professional says they work at your facility: confirm or decline.',
  },
  notifPlannedAdmissionsToday: {
    fr: "Des admissions sont prévues aujourd'hui : préparez les lits.",
    en: 'Admissions are planned for today: get the beds ready.',
  },
  notifAdminTaskAssigned: {
    fr: "Une tâche administrative vous est confiée : vérifiez l'échéance.",
    en: 'An administrative task has been assigned to you: check when it is due.',
  },
  notifAdminTaskStatus: {
    fr: 'Une tâche administrative a changé de statut : regardez où elle en est.',
    en: 'An administrative task has a new status: see where it stands.',
  },
  notifAdminTaskComment: {
    fr: 'Nouveau commentaire sur une tâche administrative : lisez-le.',
    en: 'New comment on an administrative task: read it.',
  },
  notifAdminTaskOverdue: {
    fr: "Une tâche administrative est en retard : terminez-la ou changez l'échéance.",
    en: 'An administrative task is overdue: finish it or change its due date.',
  },
  notifAgreementProposed: {
    fr: 'Un accord de couverture vous est proposé : lisez-le, puis signez ou refusez.',
    en: 'A coverage agreement has been proposed to you: read it, then sign or reject it.',
  },
  notifAgreementSigned: {
    fr: "L'accord de couverture est signé par les deux parties : consultez ses conditions.",
    en: 'The coverage agreement is signed by both parties: see its terms.',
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
    fr: 'Votre facture a reçu une décision : consultez les montants acceptés.',
    en: 'Your invoice has been decided: see the amounts accepted.',
  },
  notifCoverageComplaint: {
    fr: 'Un assuré dépose une réclamation : répondez-lui.',
    en: 'A member has filed a complaint: please answer it.',
  },
  notifComplaintAnswered: {
    fr: 'Votre réclamation a reçu une réponse : lisez-la.',
    en: 'Your complaint has been answered: read the reply.',
  },
  notifEmployerProgram: {
    fr: 'Vous gérez la couverture santé de votre entreprise : ajoutez-y les employés.',
    en: "You manage your company's health coverage: add its employees.",
  },
  notifEnrollmentStage: {
    fr: "Votre adhésion a changé d'étape : regardez ce qu'il vous reste à faire.",
    en: 'Your membership has reached a new stage: see what is left for you to do.',
  },
  notifInsuranceSubscriptionRequest: {
    fr: 'Une personne souhaite adhérer à une de vos offres : activez ou refusez.',
    en: 'Someone wants to join one of your plans: activate or decline.',
  },
  notifInsuranceMembershipProposed: {
    fr: 'Un assureur ou une mutuelle vous propose une adhésion : acceptez ou refusez.',
    en: 'An insurer or mutual offers you a membership: accept or decline.',
  },
  notifInsuranceActivated: {
    fr: 'Votre couverture santé est active : votre carte vous attend dans Tuvela.',
    en: 'Your health coverage is active: your card is ready in Tuvela.',
  },
  notifInsuranceDeclined: {
    fr: "Votre demande d'adhésion est refusée : vous pouvez choisir une autre offre.",
    en: 'Your membership request was declined: you can choose another plan.',
  },
  notifClaimSubmitted: {
    fr: 'Une demande de prise en charge est envoyée : suivez sa réponse ici.',
    en: 'A claim has been submitted: the answer will arrive here.',
  },
  notifClaimDecided: {
    fr: 'Une demande de prise en charge a reçu une décision : consultez-la.',
    en: 'A claim has been decided: see the decision.',
  },
  notifPreauthorizationRequested: {
    fr: "Un accord préalable est demandé à l'assureur : attendez sa réponse avant les soins.",
    en: 'Prior approval has been requested from the insurer: wait for the answer before the care.',
  },
  notifPreauthorizationDecided: {
    fr: "L'assureur a répondu à la demande d'accord préalable : lisez sa réponse.",
    en: 'The insurer has answered the request for prior approval: read the answer.',
  },
  notifPaymentSucceeded: {
    fr: 'Votre paiement est réussi : votre reçu est disponible.',
    en: 'Your payment went through: your receipt is available.',
  },
  notifPayoutPaid: {
    fr: "Un versement vous est envoyé : vérifiez qu'il est bien arrivé.",
    en: 'A payout has been sent to you: check that it has arrived.',
  },
  notifRefundPaid: {
    fr: "Un remboursement vous est envoyé : vérifiez qu'il est bien arrivé.",
    en: 'A refund has been sent to you: check that it has arrived.',
  },
};
