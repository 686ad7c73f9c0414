import type { Wording } from '../../../../core/text/wording';
import type { TextAboutPatient } from './text_about_patient';

/** Messages, appointments, doctors, and what they leave in the record. */
export const consultationTexts = {
  notifConnectMessage: ['Nouveau message dans Tuvela Connect.', 'New message in Tuvela Connect.'],
  notifCallIncoming: ['Appel entrant sur Tuvela Connect.', 'Incoming call on Tuvela Connect.'],
  notifCallMissed: ['Appel manqué sur Tuvela Connect.', 'Missed call on Tuvela Connect.'],
  // After a doctor's yes the patient still has to confirm.
  notifAppointmentConfirmed: {
    what: ['Rendez-vous accepté', 'Appointment accepted'],
    toDo: ['ouvrez-le et vérifiez la date', 'open it and check the date'],
  },
  notifAppointmentDeclined: {
    what: ['Rendez-vous annulé', 'Appointment cancelled'],
    toDo: ['choisissez une autre date ou un autre médecin', 'choose another time or another doctor'],
  },
  notifAppointmentRequest: [
    'Un patient demande un rendez-vous : répondez-lui.',
    'A patient asks for an appointment: please answer.',
  ],
  notifAppointmentCounterProposal: {
    what: ['Autre date de rendez-vous proposée', 'Another appointment time suggested'],
    toDo: ['acceptez ou refusez', 'accept or decline'],
    plain: [
      'Votre médecin propose une autre date : acceptez ou refusez.',
      'Your doctor suggests another time: accept or decline.',
    ],
  },
  notifImmediateRequest: [
    'Un patient veut vous voir maintenant : répondez sous 15 minutes.',
    'A patient wants to see you now: answer within 15 minutes.',
  ],
  notifImmediateExpired: {
    what: ["Le médecin n'a pas répondu à temps", 'The doctor did not answer in time'],
    toDo: ['choisissez un autre médecin', 'choose another doctor'],
    plain: [
      "Le médecin n'a pas répondu à temps : choisissez un autre médecin.",
      'The doctor did not answer in time: choose another doctor.',
    ],
  },
  notifConsultationStarting: {
    what: ['Un médecin démarre une consultation', 'A doctor is starting a consultation'],
    toDo: ['rejoignez-la', 'join it'],
    plain: [
      'Votre médecin démarre une consultation : rejoignez-la.',
      'Your doctor is starting a consultation: join it.',
    ],
  },
  notifReportSigned: {
    what: ['Rapport de téléconsultation disponible', 'Teleconsultation report available'],
    toDo: ['lisez-le', 'read it'],
    plain: [
      'Le rapport de votre téléconsultation est disponible dans votre dossier.',
      'The report of your teleconsultation is available in your record.',
    ],
  },
  notifFollowRequest: [
    'Un patient souhaite être suivi par vous : acceptez ou refusez.',
    'A patient asks you to be their doctor: accept or decline.',
  ],
  notifFollowAccepted: {
    what: ['Demande de suivi acceptée par le médecin', 'Request accepted by the doctor'],
    toDo: ['prenez rendez-vous', 'book an appointment'],
    plain: [
      'Le médecin accepte de vous suivre : prenez rendez-vous.',
      'The doctor has accepted your request: book an appointment.',
    ],
  },
  notifFollowDeclined: {
    what: ['Demande de suivi refusée par le médecin', 'Request declined by the doctor'],
    toDo: ['choisissez un autre médecin', 'choose another doctor'],
  },
  notifPrivateDoctorPay: {
    what: ['Demande acceptée par le médecin privé', 'Request accepted by the private doctor'],
    toDo: ['payez pour commencer le suivi', 'pay to start the follow-up'],
    plain: [
      'Le médecin privé accepte : payez pour commencer le suivi.',
      'The private doctor has accepted: pay to start the follow-up.',
    ],
  },
  notifReferralReceived: [
    'Un patient vous est adressé : acceptez ou refusez.',
    'A patient has been referred to you: accept or decline.',
  ],
  notifReferredToSpecialist: {
    what: ['Demande envoyée à un spécialiste', 'Request sent to a specialist'],
    toDo: ['sa réponse suivra', 'the answer will follow'],
    plain: [
      'Votre médecin vous adresse à un spécialiste, qui vous répondra.',
      'Your doctor has referred you to a specialist, who will answer.',
    ],
  },
  notifCaseConferenceInvite: [
    "Des confrères vous invitent à discuter d'un cas : rejoignez-les.",
    'Colleagues invite you to discuss a case: join them.',
  ],
  notifConferenceConsent: {
    what: ['Concertation de médecins proposée', 'Case conference proposed'],
    toDo: ['acceptez ou refusez', 'accept or decline'],
    plain: [
      'Votre médecin veut montrer votre dossier à des confrères : répondez.',
      'Your doctor wants to show your record to colleagues: answer.',
    ],
  },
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
  notifPhotoCaseReviewed: {
    what: ['Photos examinées par un médecin', 'Photos reviewed by a doctor'],
    toDo: ['lisez son avis', 'read the opinion'],
    plain: [
      'Un médecin a examiné vos photos : lisez son avis.',
      'A doctor has reviewed your photos: read the opinion.',
    ],
  },
  notifAiOutputReady: {
    what: ["Réponse de l'IA prête", 'AI answer ready'],
    toDo: ["relisez-la avant de l'utiliser", 'check it before you use it'],
    plain: [
      "La réponse de l'IA est prête : relisez-la avant de l'utiliser.",
      'The AI answer is ready: check it before you use it.',
    ],
  },
  notifAiUrgentOrientation: [
    "Signes d'alerte possibles : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
    'Possible warning signs: contact a professional now or use the emergency button.',
  ],
  notifItemShared: [
    'Un patient vous ouvre un élément de son dossier pour un temps limité : lisez-le.',
    'A patient shares an item of their record with you for a limited time: read it.',
  ],
  notifMinorItemShared: {
    what: ['Élément de dossier partagé', 'Item of a record shared'],
    toDo: ['voyez avec qui', 'see with whom'],
    plain: [
      'Un élément du dossier de votre enfant est partagé : voyez avec qui.',
      "An item of your child's record has been shared: see with whom.",
    ],
  },
  notifOncoSupportRequest: [
    'Une personne demande votre soutien : répondez-lui.',
    'Someone is asking for your support: please answer them.',
  ],
  notifOncoSupportAnswered: {
    what: ['Réponse à une demande de soutien', 'Reply to a request for support'],
    toDo: ['lisez-la', 'read it'],
    plain: [
      'Votre demande de soutien a reçu une réponse : lisez-la.',
      'Your request for support has been answered: read the reply.',
    ],
  },
} satisfies Record<string, Wording | TextAboutPatient>;
