import type { Wording } from '../../../../core/text/wording';
import type { TextAboutPatient } from './text_about_patient';

/** Emergencies, transport, the hospital, and the tasks and alerts of those who care for somebody there. */
export const emergencyTexts = {
  notifEmergencyAlert: [
    'URGENCE à proximité : ouvrez Tuvela pour répondre.',
    'EMERGENCY nearby: open Tuvela to respond.',
  ],
  notifEmergencyTaken: [
    'Cette urgence a été prise en charge par un autre répondant. Merci.',
    'This emergency has been taken by another responder. Thank you.',
  ],
  notifEmergencyAccepted: [
    "Un professionnel s'occupe de votre urgence : restez joignable.",
    'A professional is taking care of your emergency: keep your phone on.',
  ],
  notifEmergencyStatus: [
    "Du nouveau sur l'urgence : ouvrez Tuvela.",
    'Update on the emergency: open Tuvela.',
  ],
  notifEmergencyNoResponder: [
    'Aucun répondant disponible : appelez les secours ou rendez-vous dans la structure la plus proche.',
    'No responder available: call emergency services or go to the nearest facility.',
  ],
  notifEmergencyNoResponderAdmin: [
    'Urgence sans répondant : régulation nécessaire.',
    'Emergency without a responder: dispatch needed.',
  ],
  notifEmergencyRegulated: [
    "La régulation a clôturé l'urgence : prise en charge hors Tuvela.",
    'Dispatch has closed the emergency: handled outside Tuvela.',
  ],
  notifEmergencyHandover: [
    "Une urgence arrive : préparez l'accueil du patient.",
    'An emergency is coming in: get ready for the patient.',
  ],
  notifTransportRequested: [
    'Transport demandé : affectez un véhicule et une équipe.',
    'Transport requested: assign a vehicle and a crew.',
  ],
  notifTransportAssigned: [
    'Une mission de transport vous est confiée : ouvrez-la.',
    'You have a new transport mission: open it.',
  ],
  notifTransportStatus: [
    'Du nouveau sur un transport : suivez la mission.',
    'Update on a transport: follow the mission.',
  ],
  notifTransportHandover: [
    "Patient remis à l'établissement : lisez les transmissions.",
    'Patient handed over to the facility: read the handover notes.',
  ],
  notifTransferRequested: [
    'Transfert vers votre service demandé : acceptez ou refusez.',
    'Transfer to your department requested: accept or decline.',
  ],
  notifTransferDecided: [
    "L'hôpital a répondu pour votre patient : s'il est encore dans votre liste ou votre service, cherchez-lui une autre place.",
    'The hospital has answered about your patient: if they are still in your list or on your ward, find them another place.',
  ],
  notifHospitalAdmission: {
    what: ["Admission à l'hôpital enregistrée", 'Hospital admission recorded'],
    toDo: ['ouvrez le dossier', 'see the record'],
    plain: [
      "Admission à l'hôpital enregistrée : ouvrez votre dossier.",
      'Hospital admission recorded: see your record.',
    ],
  },
  notifHospitalDischarge: {
    what: ["Sortie de l'hôpital enregistrée", 'Hospital discharge recorded'],
    toDo: ['suivez les consignes reçues', 'follow the instructions given'],
  },
  notifClinicalAlert: {
    what: ['Alerte clinique', 'Clinical alert'],
    toDo: ['ouvrez-la maintenant', 'open it now'],
    plain: [
      'Alerte clinique pour un patient : ouvrez-la maintenant.',
      'Clinical alert for a patient: open it now.',
    ],
  },
  notifTaskAssigned: [
    "Une tâche vous est confiée : vérifiez l'heure prévue.",
    'You have a new task: check when it is due.',
  ],
  notifTaskDone: ['La tâche que vous avez confiée est faite.', 'The task you assigned has been done.'],
  notifTaskNotDone: [
    "La tâche que vous avez confiée n'est pas faite : lisez le motif.",
    'The task you assigned was not done: read the reason.',
  ],
  notifTaskOverdue: [
    'Une de vos tâches est en retard : faites-la ou dites pourquoi.',
    'One of your tasks is overdue: do it, or say why not.',
  ],
  notifTaskEscalated: [
    'Une tâche que vous avez confiée reste en retard : voyez pourquoi.',
    'A task you assigned is still overdue: find out why.',
  ],
} satisfies Record<string, Wording | TextAboutPatient>;
