import type { Wording } from '../../../../core/text/wording';
import type { TextAboutPatient } from './text_about_patient';

/** Facilities and their staff, health coverage, and payments. */
export const organisationTexts = {
  notifStaffDeclarationSubmitted: [
    'Nouvelle déclaration de personnel : examinez-la.',
    'New staff declaration: please review it.',
  ],
  notifStaffException: [
    'Déclaration de personnel sans toutes ses pièces : lisez le motif.',
    'Staff declaration sent with documents missing: read why.',
  ],
  notifStaffDeclarationDecided: [
    'Décision prise sur une déclaration de personnel : lisez-la.',
    'Decision made on a staff declaration: read it.',
  ],
  notifMyStaffDeclarationDecided: [
    'Décision prise sur votre déclaration de personnel : lisez-la.',
    'Decision made on your staff declaration: read it.',
  ],
  notifStaffInvitationAccepted: [
    'Un collègue a accepté votre invitation : son compte est relié.',
    'A colleague accepted your invitation: their account is linked.',
  ],
  notifStaffInfoPending: [
    "Une déclaration de personnel attend un complément depuis plus d'une semaine.",
    'A staff declaration has been waiting for completion for over a week.',
  ],
  notifStaffRenewal: [
    'Un rattachement se termine dans moins de 30 jours : renouvellement à prévoir.',
    'An engagement ends within 30 days: renewal to plan.',
  ],
  notifTraineeEnding: ['Un stage se termine dans moins de 14 jours.', 'A traineeship ends within 14 days.'],
  notifStaffDocExpiring: [
    'Un document du personnel expire bientôt : demandez le nouveau.',
    'A staff document expires soon: ask for the new one.',
  ],
  notifFacilityDocExpiring: [
    "Un document de l'établissement expire bientôt : renouvelez-le.",
    'A facility document expires soon: renew it.',
  ],
  notifAffiliationToConfirm: [
    'Un établissement dit que vous y travaillez : confirmez ou refusez.',
    'A facility says you work there: confirm or decline.',
  ],
  notifAffiliationRequest: [
    'Un professionnel dit travailler chez vous : confirmez ou refusez.',
    'A professional says they work for you: confirm or decline.',
  ],
  notifPlannedAdmissionsToday: [
    "Admissions prévues aujourd'hui : préparez les lits.",
    'Admissions planned for today: get the beds ready.',
  ],
  notifAdminTaskAssigned: [
    "Une tâche administrative vous attend : vérifiez l'échéance.",
    'You have an administrative task: check when it is due.',
  ],
  notifAdminTaskStatus: [
    'Du nouveau sur une tâche administrative : ouvrez-la.',
    'Update on an administrative task: take a look.',
  ],
  notifAdminTaskComment: [
    'Nouveau commentaire sur une tâche administrative : lisez-le.',
    'New comment on an administrative task: read it.',
  ],
  notifAdminTaskOverdue: [
    'Tâche administrative en retard : terminez-la ou reportez-la.',
    'Administrative task overdue: finish it or postpone it.',
  ],
  notifAgreementProposed: [
    'Un accord de couverture vous est proposé : signez ou refusez.',
    'A coverage agreement is proposed to you: sign or reject it.',
  ],
  notifAgreementSigned: [
    "L'accord de couverture est signé par les deux parties.",
    'The coverage agreement is signed by both parties.',
  ],
  notifAgreementRejected: [
    "Votre proposition d'accord est refusée : lisez le motif.",
    'Your proposed agreement has been rejected: read the reason.',
  ],
  notifInvoiceSubmitted: [
    'Un établissement vous envoie une facture : examinez-la.',
    'A facility has sent you an invoice: please review it.',
  ],
  notifInvoiceDecided: [
    'Votre facture a reçu une réponse : ouvrez-la.',
    'Your invoice has been answered: see the decision.',
  ],
  notifCoverageComplaint: [
    'Un assuré a déposé une réclamation : répondez-lui.',
    'A member has filed a complaint: please answer it.',
  ],
  notifComplaintAnswered: {
    what: ['Réponse à une réclamation', 'Reply to a complaint'],
    toDo: ['lisez-la', 'read it'],
    plain: [
      'Votre réclamation a reçu une réponse : lisez-la.',
      'Your complaint has been answered: read the reply.',
    ],
  },
  notifEmployerProgram: [
    "Vous gérez la couverture de l'entreprise : ajoutez les employés.",
    "You manage your company's coverage: add the employees.",
  ],
  notifEnrollmentStage: {
    what: ['Du nouveau sur une adhésion santé', 'Update on a health membership'],
    toDo: ["voyez ce qu'il reste à faire", 'see what is left to do'],
    plain: [
      "Du nouveau sur votre adhésion : voyez ce qu'il reste à faire.",
      'Update on your membership: see what is left to do.',
    ],
  },
  notifInsuranceSubscriptionRequest: [
    "Demande d'adhésion à une de vos offres : activez ou refusez.",
    'Someone wants to join one of your plans: activate or decline.',
  ],
  notifInsuranceMembershipProposed: {
    what: ['Adhésion santé proposée', 'Health membership proposed'],
    toDo: ['acceptez ou refusez', 'accept or decline'],
    plain: [
      'Une adhésion santé vous est proposée : acceptez ou refusez.',
      'A health membership is proposed to you: accept or decline.',
    ],
  },
  notifInsuranceActivated: {
    what: ['Couverture santé active', 'Health coverage active'],
    toDo: ['la carte est prête', 'the card is ready'],
    plain: [
      'Votre couverture santé est active : votre carte est prête.',
      'Your health coverage is active: your card is ready.',
    ],
  },
  notifInsuranceDeclined: {
    what: ["Demande d'adhésion refusée", 'Membership request declined'],
    toDo: ['choisissez une autre offre', 'choose another plan'],
    plain: [
      "Demande d'adhésion refusée : vous pouvez choisir une autre offre.",
      'Membership request declined: you can choose another plan.',
    ],
  },
  notifClaimSubmitted: {
    what: ['Demande de prise en charge envoyée', 'Claim submitted'],
    toDo: ['la réponse suivra', 'the answer will follow'],
  },
  notifClaimDecided: {
    what: ['Réponse à une demande de prise en charge', 'Claim decided'],
    toDo: ['lisez-la', 'read the answer'],
    plain: [
      'Demande de prise en charge : la réponse est arrivée, lisez-la.',
      'Your claim has been decided: read the answer.',
    ],
  },
  notifPreauthorizationRequested: {
    what: ['Autorisation de soins demandée', 'Care authorisation requested'],
    toDo: ['la réponse suivra', 'the answer will follow'],
  },
  notifPreauthorizationDecided: {
    what: ['Réponse à une demande de soins', 'Care authorisation decided'],
    toDo: ['lisez-la', 'read the answer'],
    plain: [
      'Autorisation de soins : la réponse est arrivée, lisez-la.',
      'Care authorisation: the answer has arrived, read it.',
    ],
  },
  notifPaymentSucceeded: [
    'Paiement réussi : votre reçu est disponible.',
    'Payment successful: your receipt is available.',
  ],
  notifPayoutPaid: [
    "Un versement vous est envoyé : vérifiez qu'il est arrivé.",
    'A payout has been sent to you: check that it has arrived.',
  ],
  notifRefundPaid: [
    "Un remboursement vous est envoyé : vérifiez qu'il est arrivé.",
    'A refund has been sent to you: check that it has arrived.',
  ],
} satisfies Record<string, Wording | TextAboutPatient>;
