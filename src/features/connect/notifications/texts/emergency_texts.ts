/** Emergencies, transport, the hospital, and the tasks and alerts of those who care for somebody there. */
export const emergencyTexts = {
  notifEmergencyAlert: {
    fr: 'URGENCE à proximité : ouvrez Tuvela pour répondre.',
    en: 'EMERGENCY nearby: open Tuvela to respond.',
  },
  notifEmergencyTaken: {
    fr: 'Cette urgence a été prise en charge par un autre répondant. Merci.',
    en: 'This emergency has been taken by another responder. Thank you.',
  },
  notifEmergencyAccepted: {
    fr: 'Un répondant a accepté votre urgence : gardez votre téléphone avec vous.',
    en: 'A responder has accepted your emergency: keep your phone with you.',
  },
  notifEmergencyStatus: {
    fr: 'Votre urgence avance : ouvrez Tuvela pour la suivre.',
    en: 'Your emergency is moving forward: open Tuvela to follow it.',
  },
  notifEmergencyNoResponder: {
    fr: 'Aucun répondant disponible : appelez les secours ou rendez-vous dans la structure la plus proche.',
    en: 'No responder available: call emergency services or go to the nearest facility.',
  },
  notifEmergencyNoResponderAdmin: {
    fr: 'Urgence sans répondant : régulation nécessaire.',
    en: 'Emergency without a responder: dispatch needed.',
  },
  notifEmergencyRegulated: {
    fr: "La régulation a clôturé l'urgence : prise en charge hors Tuvela.",
    en: 'Dispatch has closed the emergency: handled outside Tuvela.',
  },
  notifEmergencyHandover: {
    fr: "Un patient arrive d'une urgence : préparez son accueil.",
    en: 'A patient is coming in from an emergency: get ready to receive them.',
  },
  notifTransportRequested: {
    fr: 'Transport sanitaire demandé : affectez un véhicule et une équipe.',
    en: 'Medical transport requested: assign a vehicle and a crew.',
  },
  notifTransportAssigned: {
    fr: 'Une mission de transport vous est confiée : ouvrez-la avant de partir.',
    en: 'A transport mission has been assigned to you: open it before you leave.',
  },
  notifTransportStatus: {
    fr: 'Un transport a changé de statut : suivez la mission.',
    en: 'A transport has a new status: follow the mission.',
  },
  notifTransportHandover: {
    fr: "Le patient transporté est remis à l'établissement : lisez les transmissions.",
    en: 'The patient has been handed over to the facility: read the handover notes.',
  },
  notifTransferRequested: {
    fr: "On vous demande d'accueillir un patient transféré : acceptez ou refusez.",
    en: 'You are asked to take in a transferred patient: accept or decline.',
  },
  notifTransferDecided: {
    fr: 'Votre demande de transfert a reçu une réponse : lisez-la.',
    en: 'Your transfer request has been answered: read the reply.',
  },
  notifHospitalAdmission: {
    fr: "Votre admission à l'hôpital est enregistrée : suivez votre séjour dans votre dossier.",
    en: 'Your hospital admission is recorded: follow your stay in your record.',
  },
  notifHospitalDischarge: {
    fr: "Votre sortie de l'hôpital est enregistrée : suivez bien les consignes reçues.",
    en: 'Your hospital discharge is recorded: follow the instructions you were given.',
  },
  notifClinicalAlert: {
    fr: 'Alerte clinique pour un de vos patients : ouvrez-la maintenant.',
    en: 'Clinical alert for one of your patients: open it now.',
  },
  notifTaskAssigned: {
    fr: "Une tâche vous est confiée : vérifiez l'heure prévue.",
    en: 'A task has been assigned to you: check when it is due.',
  },
  notifTaskDone: {
    fr: 'La tâche que vous avez confiée est faite.',
    en: 'The task you assigned has been done.',
  },
  notifTaskNotDone: {
    fr: "La tâche que vous avez confiée n'a pas été faite : lisez le motif.",
    en: 'The task you assigned was not done: read the reason.',
  },
  notifTaskOverdue: {
    fr: 'Une de vos tâches est en retard : faites-la ou dites pourquoi elle ne peut pas être faite.',
    en: 'One of your tasks is overdue: do it, or say why it cannot be done.',
  },
  notifTaskEscalated: {
    fr: 'La tâche que vous avez confiée est toujours en retard : confiez-la à une autre personne.',
    en: 'The task you assigned is still overdue: give it to someone else.',
  },
};
