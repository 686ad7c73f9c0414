import type { Wording } from '../../../../core/text/wording';

/** Messages, appointments, doctors, and what they leave in the record. */
export const consultationTexts = {
  notifConnectMessage: ['Nouveau message dans Tuvela Connect.', 'New message in Tuvela Connect.'],
  notifCallIncoming: ['Appel entrant sur Tuvela Connect.', 'Incoming call on Tuvela Connect.'],
  notifCallMissed: ['Appel manqué sur Tuvela Connect.', 'Missed call on Tuvela Connect.'],
  // After a doctor's yes the patient still has to confirm.
  notifAppointmentConfirmed: [
    'Rendez-vous accepté : ouvrez-le et vérifiez la date.',
    'Appointment accepted: open it and check the date.',
  ],
  notifAppointmentDeclined: [
    'Rendez-vous non accepté : choisissez une autre date.',
    'Appointment not accepted: choose another time.',
  ],
  notifAppointmentRequest: [
    'Un patient demande un rendez-vous : répondez-lui.',
    'A patient asks for an appointment: please answer.',
  ],
  notifAppointmentCounterProposal: [
    'Votre médecin propose une autre date : acceptez ou refusez.',
    'Your doctor suggests another time: accept or decline.',
  ],
  notifImmediateRequest: [
    'Un patient veut vous voir maintenant : répondez sous 15 minutes.',
    'A patient wants to see you now: answer within 15 minutes.',
  ],
  notifImmediateExpired: [
    "Le médecin n'a pas répondu à temps : choisissez un autre médecin.",
    'The doctor did not answer in time: choose another doctor.',
  ],
  notifConsultationStarting: [
    'Votre médecin démarre une consultation : rejoignez-la.',
    'Your doctor is starting a consultation: join it.',
  ],
  notifReportSigned: [
    'Le rapport de votre téléconsultation est disponible dans votre dossier.',
    'The report of your teleconsultation is available in your record.',
  ],
  notifFollowRequest: [
    'Un patient souhaite être suivi par vous : acceptez ou refusez.',
    'A patient asks you to be their doctor: accept or decline.',
  ],
  notifFollowAccepted: [
    'Le médecin accepte de vous suivre : prenez rendez-vous.',
    'The doctor has accepted your request: book an appointment.',
  ],
  notifFollowDeclined: [
    'Le médecin ne peut pas vous suivre : choisissez-en un autre.',
    'The doctor cannot take you on: choose another doctor.',
  ],
  notifPrivateDoctorPay: [
    'Le médecin privé accepte : payez pour commencer le suivi.',
    'The private doctor has accepted: pay to start the follow-up.',
  ],
  notifReferralReceived: [
    'Un patient vous est adressé : acceptez ou refusez.',
    'A patient has been referred to you: accept or decline.',
  ],
  notifReferredToSpecialist: [
    'Votre médecin vous adresse à un spécialiste, qui vous répondra.',
    'Your doctor has referred you to a specialist, who will answer.',
  ],
  notifCaseConferenceInvite: [
    "Des collègues vous invitent à discuter d'un cas : rejoignez-les.",
    'Colleagues invite you to discuss a case: join them.',
  ],
  notifConferenceConsent: [
    'Votre médecin veut montrer votre dossier à des confrères : répondez.',
    'Your doctor wants to show your record to colleagues: answer.',
  ],
  notifConferenceConsentAccepted: [
    'Le patient accepte : la concertation peut voir son dossier.',
    'The patient agrees: the case conference can see their record.',
  ],
  notifConferenceConsentDeclined: [
    'Le patient refuse de montrer son dossier : continuez sans.',
    'The patient declines to share their record: continue without it.',
  ],
  notifPhotoCaseToReview: [
    'Un patient vous envoie des photos : donnez votre avis.',
    'A patient has sent you photos: please give your opinion.',
  ],
  notifPhotoCaseReviewed: [
    'Un médecin a examiné vos photos : lisez son avis.',
    'A doctor has reviewed your photos: read the opinion.',
  ],
  notifAiOutputReady: [
    "La réponse de l'IA est prête : relisez-la avant de l'utiliser.",
    'The AI answer is ready: check it before you use it.',
  ],
  notifAiUrgentOrientation: [
    "Signes d'alerte possibles : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
    'Possible warning signs: contact a professional now or use the emergency button.',
  ],
  notifItemShared: [
    'Un patient vous ouvre un élément de son dossier pour un temps limité : lisez-le.',
    'A patient shares an item of their record with you for a limited time: read it.',
  ],
  notifMinorItemShared: [
    'Un élément du dossier de votre enfant est partagé : voyez avec qui.',
    "An item of your child's record has been shared: see with whom.",
  ],
  notifOncoSupportRequest: [
    'Une personne demande votre soutien : répondez-lui.',
    'Someone is asking for your support: please answer them.',
  ],
  notifOncoSupportAnswered: [
    'Votre demande de soutien a reçu une réponse : lisez-la.',
    'Your request for support has been answered: read the reply.',
  ],
} satisfies Record<string, Wording>;
