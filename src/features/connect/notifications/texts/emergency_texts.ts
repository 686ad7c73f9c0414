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
    fr: 'Un répondant a accepté votre urgence : restez joignable.',
    en: 'A responder has accepted your emergency: keep your phone on.',
  },
  notifEmergencyStatus: {
    fr: 'Du nouveau sur votre urgence : ouvrez Tuvela.',
    en: 'Update on your emergency: open Tuvela.',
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
    fr: "Une urgence arrive : préparez l'accueil du patient.",
    en: 'An emergency is coming in: get ready for the patient.',
  },
  notifTransportRequested: {
    fr: 'Transport demandé : affectez un véhicule et une équipe.',
    en: 'Transport requested: assign a vehicle and a crew.',
  },
  notifTransportAssigned: {
    fr: 'Une mission de transport vous est confiée : ouvrez-la.',
    en: 'You have a new transport mission: open it.',
  },
  notifTransportStatus: {
    fr: 'Du nouveau sur un transport : suivez la mission.',
    en: 'Update on a transport: follow the mission.',
  },
  notifTransportHandover: {
    fr: "Patient remis à l'établissement : lisez les transmissions.",
    en: 'Patient handed over to the facility: read the handover notes.',
  },
  notifTransferRequested: {
    fr: 'Transfert vers votre service demandé : acceptez ou refusez.',
    en: 'Transfer to your department requested: accept or decline.',
  },
  notifTransferDecided: {
    fr: 'Votre demande de transfert a reçu une réponse : lisez-la.',
    en: 'Your transfer request has been answered: read the reply.',
  },
  notifHospitalAdmission: {
    fr: "Admission à l'hôpital enregistrée : consultez votre dossier.",
    en: 'Hospital admission recorded: see your record.',
  },
  notifHospitalDischarge: {
    fr: "Sortie de l'hôpital enregistrée : suivez les consignes reçues.",
    en: 'Hospital discharge recorded: follow the instructions given.',
  },
  notifClinicalAlert: {
    fr: 'Alerte clinique pour un patient : ouvrez-la maintenant.',
    en: 'Clinical alert for a patient: open it now.',
  },
  notifTaskAssigned: {
    fr: "Une tâche vous est confiée : vérifiez l'heure prévue.",
    en: 'You have a new task: check when it is due.',
  },
  notifTaskDone: {
    fr: 'La tâche que vous avez confiée est faite.',
    en: 'The task you assigned has been done.',
  },
  notifTaskNotDone: {
    fr: "La tâche que vous avez confiée n'est pas faite : lisez le motif.",
    en: 'The task you assigned was not done: read the reason.',
  },
  notifTaskOverdue: {
    fr: 'Une de vos tâches est en retard : faites-la ou dites pourquoi.',
    en: 'One of your tasks is overdue: do it, or say why not.',
  },
  notifTaskEscalated: {
    fr: 'Une tâche que vous avez confiée reste en retard : voyez pourquoi.',
    en: 'A task you assigned is still overdue: find out why.',
  },
};
