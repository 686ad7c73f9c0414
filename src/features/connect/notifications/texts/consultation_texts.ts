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
    fr: 'Rendez-vous non accepté : choisissez une autre date.',
    en: 'Appointment not accepted: choose another time.',
  },
  notifAppointmentRequest: {
    fr: 'Un patient demande un rendez-vous : répondez-lui.',
    en: 'A patient asks for an appointment: please answer.',
  },
  notifAppointmentCounterProposal: {
    fr: 'Votre médecin propose une autre date : acceptez ou refusez.',
    en: 'Your doctor suggests another time: accept or decline.',
  },
  notifImmediateRequest: {
    fr: 'Un patient veut vous voir maintenant : répondez sous 15 minutes.',
    en: 'A patient wants to see you now: answer within 15 minutes.',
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
    en: 'A patient asks you to be their doctor: accept or decline.',
  },
  notifFollowAccepted: {
    fr: 'Le médecin accepte de vous suivre : prenez rendez-vous.',
    en: 'The doctor has accepted your request: book an appointment.',
  },
  notifFollowDeclined: {
    fr: 'Le médecin ne peut pas vous suivre : choisissez-en un autre.',
    en: 'The doctor cannot take you on: choose another doctor.',
  },
  notifPrivateDoctorPay: {
    fr: 'Le médecin privé accepte : payez pour commencer le suivi.',
    en: 'The private doctor has accepted: pay to start the follow-up.',
  },
  notifReferralReceived: {
    fr: 'Un patient vous est adressé : acceptez ou refusez.',
    en: 'A patient has been referred to you: accept or decline.',
  },
  notifReferredToSpecialist: {
    fr: 'Votre médecin vous adresse à un spécialiste, qui vous répondra.',
    en: 'Your doctor has referred you to a specialist, who will answer.',
  },
  notifCaseConferenceInvite: {
    fr: "Des collègues vous invitent à discuter d'un cas : rejoignez-les.",
    en: 'Colleagues invite you to discuss a case: join them.',
  },
  notifConferenceConsent: {
    fr: 'Votre médecin veut montrer votre dossier à des confrères : répondez.',
    en: 'Your doctor wants to show your record to colleagues: answer.',
  },
  notifConferenceConsentAccepted: {
    fr: 'Le patient accepte : la concertation peut voir son dossier.',
    en: 'The patient agrees: the case conference can see their record.',
  },
  notifConferenceConsentDeclined: {
    fr: 'Le patient refuse de montrer son dossier : continuez sans.',
    en: 'The patient declines to share their record: continue without it.',
  },
  notifPhotoCaseToReview: {
    fr: 'Un patient vous envoie des photos : donnez votre avis.',
    en: 'A patient has sent you photos: please give your opinion.',
  },
  notifPhotoCaseReviewed: {
    fr: 'Un médecin a examiné vos photos : lisez son avis.',
    en: 'A doctor has reviewed your photos: read the opinion.',
  },
  notifAiOutputReady: {
    fr: "La réponse de l'IA est prête : relisez-la avant de l'utiliser.",
    en: 'The AI answer is ready: check it before you use it.',
  },
  notifAiUrgentOrientation: {
    fr: "Signes d'alerte possibles : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
    en: 'Possible warning signs: contact a professional now or use the emergency button.',
  },
  notifItemShared: {
    fr: 'Un patient vous ouvre un élément de son dossier pour un temps limité : lisez-le.',
    en: 'A patient shares an item of their record with you for a limited time: read it.',
  },
  notifMinorItemShared: {
    fr: 'Un élément du dossier de votre enfant est partagé : voyez avec qui.',
    en: "An item of your child's record has been shared: see with whom.",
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
