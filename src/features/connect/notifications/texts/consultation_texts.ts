/** Messages, appointments, doctors, and what they leave in the record. */
export const consultationTexts = {
  notifConnectMessage: { fr: 'Nouveau message dans Tuvela Connect.', en: 'New message in Tuvela Connect.' },
  notifCallIncoming: { fr: 'Appel entrant sur Tuvela Connect.', en: 'Incoming call on Tuvela Connect.' },
  notifCallMissed: { fr: 'Appel manqué sur Tuvela Connect.', en: 'Missed call on Tuvela Connect.' },
  notifAppointmentConfirmed: {
    fr: "Rendez-vous confirmé : notez la date et l'heure.",
    en: 'Appointment confirmed: note the date and time.',
  },
  notifAppointmentDeclined: {
    fr: 'Le médecin ne peut pas vous recevoir à cette date : choisissez-en une autre.',
    en: 'The doctor cannot see you at that time: please choose another.',
  },
  notifAppointmentRequest: {
    fr: 'Un patient demande un rendez-vous : acceptez-le ou proposez une autre date.',
    en: 'A patient asks for an appointment: accept it or suggest another time.',
  },
  notifAppointmentCounterProposal: {
    fr: 'Votre médecin propose une autre date : acceptez-la ou refusez-la.',
    en: 'Your doctor suggests another time: accept or decline it.',
  },
  notifImmediateRequest: {
    fr: 'Un patient souhaite vous consulter tout de suite : répondez dans les 15 minutes.',
    en: 'A patient wants to see you right now: answer within 15 minutes.',
  },
  notifImmediateExpired: {
    fr: "Le médecin n'a pas répondu à temps : choisissez un autre médecin.",
    en: 'The doctor did not answer in time: choose another doctor.',
  },
  notifConsultationStarting: {
    fr: 'Votre médecin démarre une consultation : rejoignez-la.',
    en: 'Your doctor is starting a consultation: join it.',
  },
  notifReportSigned: {
    fr: 'Le rapport de votre téléconsultation est disponible dans votre dossier.',
    en: 'The report of your teleconsultation is available in your record.',
  },
  notifFollowRequest: {
    fr: 'Un patient souhaite être suivi par vous : acceptez ou refusez.',
    en: 'A patient would like you to follow their health: accept or decline.',
  },
  notifFollowAccepted: {
    fr: 'Le médecin accepte de vous suivre : écrivez-lui ou prenez rendez-vous.',
    en: 'The doctor has accepted your request: write to them or book an appointment.',
  },
  notifFollowDeclined: {
    fr: 'Le médecin ne peut pas vous suivre : choisissez un autre médecin.',
    en: 'The doctor cannot take you on: choose another doctor.',
  },
  notifPrivateDoctorPay: {
    fr: 'Le médecin privé accepte de vous suivre : payez pour commencer le suivi.',
    en: 'The private doctor has accepted your request: pay to start the follow-up.',
  },
  notifReferralReceived: {
    fr: 'Un patient vous est adressé : acceptez ou refusez de le suivre.',
    en: 'A patient has been referred to you: accept or decline.',
  },
  notifReferredToSpecialist: {
    fr: 'Votre médecin vous adresse à un spécialiste : sa réponse arrivera ici.',
    en: 'Your doctor has referred you to a specialist: the answer will arrive here.',
  },
  notifCaseConferenceInvite: {
    fr: "Des collègues vous invitent à discuter d'un cas : rejoignez-les.",
    en: 'Colleagues invite you to discuss a case: join them.',
  },
  notifConferenceConsent: {
    fr: 'Votre médecin souhaite discuter de votre dossier avec des confrères : acceptez ou refusez.',
    en: 'Your doctor would like to discuss your record with colleagues: agree or decline.',
  },
  notifConferenceConsentAccepted: {
    fr: 'Le patient accepte que vous présentiez son dossier : ouvrez la concertation.',
    en: 'The patient agrees that you present their record: open the case conference.',
  },
  notifConferenceConsentDeclined: {
    fr: "Le patient n'accepte pas que vous présentiez son dossier : discutez du cas sans le montrer.",
    en: 'The patient does not agree that you present their record: discuss the case without it.',
  },
  notifPhotoCaseToReview: {
    fr: 'Un patient vous envoie des photos : donnez votre avis.',
    en: 'A patient has sent you photos: please give your opinion.',
  },
  notifPhotoCaseReviewed: {
    fr: 'Un médecin a donné son avis sur vos photos : lisez-le.',
    en: 'A doctor has given an opinion on your photos: read it.',
  },
  notifAiOutputReady: {
    fr: "La réponse de l'IA est prête : relisez-la avec attention avant de vous en servir.",
    en: 'The AI answer is ready: read it carefully before you use it.',
  },
  notifAiUrgentOrientation: {
    fr: "Signes d'alerte possibles : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
    en: 'Possible warning signs: contact a professional now or use the emergency button.',
  },
  notifItemShared: {
    fr: 'Un patient vous donne accès à un élément de son dossier, pour une durée limitée.',
    en: 'A patient has given you access to one item of their record, for a limited time.',
  },
  notifMinorItemShared: {
    fr: 'Un élément du dossier de votre enfant est partagé avec un médecin : vérifiez ce partage.',
    en: "An item of your child's record is shared with a doctor: check that this is right.",
  },
  notifOncoSupportRequest: {
    fr: 'Une personne demande votre soutien : répondez-lui.',
    en: 'Someone is asking for your support: please answer them.',
  },
  notifOncoSupportAnswered: {
    fr: 'Votre demande de soutien a reçu une réponse : lisez-la.',
    en: 'Your request for support has been answered: read the reply.',
  },
};
