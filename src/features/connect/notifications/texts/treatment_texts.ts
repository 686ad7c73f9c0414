import type { Wording } from '../../../../core/text/wording';
import type { TextAboutPatient } from './text_about_patient';

/** Medicines, tests, readings and vaccinations. Others may see the screen: no medicine, test or illness is named. */
export const treatmentTexts = {
  notifPrescriptionAvailable: {
    what: ['Ordonnance prête', 'Prescription ready'],
    toDo: ['montrez-la à la pharmacie', 'show it at the pharmacy'],
    plain: [
      'Votre ordonnance est prête : montrez-la à la pharmacie.',
      'Your prescription is ready: show it at the pharmacy.',
    ],
  },
  notifPrescriptionRevoked: {
    what: ['Ordonnance annulée', 'Prescription cancelled'],
    toDo: ["ne l'utilisez plus, appelez le médecin", 'do not use it, call the doctor'],
    plain: [
      "Ordonnance annulée : ne l'utilisez plus, appelez votre médecin.",
      'Prescription cancelled: do not use it, call your doctor.',
    ],
  },
  notifSubstitutionRequested: {
    what: ['Médicament à remplacer', 'A medicine needs replacing'],
    toDo: ['la réponse du médecin est attendue', "the doctor's answer is awaited"],
  },
  notifSubstitutionAnswered: {
    what: ['Réponse sur un médicament à remplacer', 'Answer about a medicine to replace'],
    toDo: ['lisez-la', 'read it'],
    plain: [
      'Médicament à remplacer : le médecin a répondu, lisez sa réponse.',
      'A medicine needs replacing: the doctor has answered, read it.',
    ],
  },
  notifPharmacyOrder: [
    'Nouvelle commande de médicaments : acceptez ou refusez.',
    'New medicine order: accept or decline.',
  ],
  notifPharmacyOrderStatus: {
    what: ['Du nouveau sur une commande en pharmacie', 'Update on a pharmacy order'],
    toDo: ['regardez-la', 'take a look'],
    plain: [
      'Du nouveau sur votre commande en pharmacie : ouvrez-la.',
      'Update on your pharmacy order: take a look.',
    ],
  },
  notifPharmacyPurchaseCompleted: {
    what: ['Médicaments achetés', 'Medicines bought'],
    toDo: ['le traitement commence', 'the treatment is starting'],
    plain: [
      'Votre patient a ses médicaments : le traitement commence.',
      'Your patient has the medicines: the treatment is starting.',
    ],
  },
  notifMedicineRequestAccepted: [
    'Médicament ajouté au registre : vous pouvez le choisir.',
    'Medicine added to the registry: you can select it.',
  ],
  notifMedicineRequestRejected: [
    'Médicament non ajouté au registre : vérifiez votre demande.',
    'Medicine not added to the registry: check your request.',
  ],
  notifTreatmentStarted: {
    what: ['Un traitement commence', 'A treatment is starting'],
    toDo: ['vérifiez les heures de prise', 'check when to give each dose'],
    plain: [
      'Votre traitement commence : vérifiez les heures de prise.',
      'Your treatment is starting: check when to take each dose.',
    ],
  },
  notifTreatmentStopped: {
    what: ['Traitement arrêté', 'Treatment stopped'],
    toDo: ['ne le reprenez pas sans avis médical', 'do not restart it without medical advice'],
  },
  notifTreatmentInterruption: {
    what: ['Traitement arrêté', 'Treatment stopped'],
    toDo: ['contactez ce patient', 'contact this patient'],
    plain: [
      'Un de vos patients a arrêté son traitement : contactez-le.',
      'One of your patients has stopped their treatment: contact them.',
    ],
  },
  notifDoseReminder: {
    what: ["C'est l'heure d'un traitement", 'Time for a treatment'],
    toDo: ['donnez-le, puis notez la prise', 'give it, then record the dose'],
    plain: [
      "C'est l'heure du traitement : prenez-le, puis notez la prise.",
      'Time for your treatment: take it, then record the dose.',
    ],
  },
  notifAdherenceMissedDoses: {
    what: ['Prises de traitement oubliées', 'Missed doses'],
    toDo: ['ne doublez pas une dose sans avis médical', 'do not double a dose without medical advice'],
    plain: [
      'Des prises de traitement ont été oubliées. Ne doublez pas une dose sans avis médical.',
      'Doses have been missed. Do not double a dose without medical advice.',
    ],
  },
  notifAdherenceAlertCareTeam: {
    what: ['Prises de traitement oubliées', 'Missed doses'],
    toDo: ['contactez ce patient', 'contact this patient'],
    plain: [
      'Un de vos patients oublie son traitement : contactez-le.',
      'One of your patients is missing doses: contact them.',
    ],
  },
  notifCaregiverAdherenceAlert: {
    what: ['Prises de traitement oubliées', 'Missed doses'],
    toDo: ['prenez de ses nouvelles', 'check on them'],
    plain: [
      'Votre proche oublie son traitement : prenez de ses nouvelles.',
      'Your relative is missing doses: check on them.',
    ],
  },
  notifAdverseEventReported: {
    what: ['Effet indésirable signalé', 'Side effect reported'],
    toDo: ['évaluez-le', 'please assess it'],
    plain: [
      'Un patient signale un effet indésirable : évaluez-le.',
      'A patient reports a side effect: please assess it.',
    ],
  },
  notifLabOrderCreated: {
    what: ['Analyses prescrites', 'Tests ordered'],
    toDo: ['montrez la demande au laboratoire', 'show the request to the laboratory'],
  },
  notifSpecimenRejected: {
    what: ['Prélèvement refusé par le laboratoire', 'Specimen rejected by the laboratory'],
    toDo: ["voyez s'il faut le refaire", 'see whether it must be taken again'],
  },
  notifLabResultAvailable: {
    what: ["Résultats d'analyses disponibles", 'Test results available'],
    toDo: ['regardez-les', 'take a look'],
    plain: ["Résultats d'analyses disponibles : ouvrez-les.", 'Test results are available: take a look.'],
  },
  notifLabResultCorrected: {
    what: ["Résultat d'analyse corrigé", 'Test result corrected'],
    toDo: ["ne tenez plus compte de l'ancien", 'disregard the earlier one'],
  },
  notifLabCriticalUnacknowledged: {
    what: [
      'Un résultat critique attend toujours une réponse',
      'A critical result is still waiting for a response',
    ],
    toDo: ['ouvrez-le maintenant', 'open it now'],
    plain: [
      'Un résultat critique attend toujours une réponse : ouvrez-le maintenant.',
      'A critical result is still waiting for a response: open it now.',
    ],
  },
  notifLabCriticalEscalation: {
    what: ['Résultat critique resté sans réponse', 'Critical result without a response'],
    toDo: ['il faut agir maintenant', 'act now'],
  },
  notifMonitoringPlan: {
    what: ['Un plan de surveillance a été ajouté', 'A monitoring plan was added'],
    toDo: ['voyez les mesures à prendre', 'see which readings to take'],
    plain: [
      'Un plan de surveillance a été ajouté par votre médecin : ouvrez « Mes mesures ».',
      'Your doctor added a monitoring plan: open “My measurements”.',
    ],
  },
  notifMeasurementReminder: {
    what: ["C'est l'heure des mesures", 'Time for readings'],
    toDo: ['prenez-les et notez-les', 'take them and enter them'],
    plain: [
      "C'est l'heure de vos mesures : prenez-les et notez-les.",
      'Time for your readings: take them and enter them.',
    ],
  },
  notifMeasurementRemeasure: {
    what: ['Une mesure sort de la plage prévue', 'A reading is outside the expected range'],
    toDo: ['reprenez-la au repos', 'measure again at rest'],
    plain: [
      'Une mesure sort de la plage prévue par votre médecin : reprenez-la au repos.',
      'A reading is outside the range set by your doctor: please measure again at rest.',
    ],
  },
  notifMeasurementAlert: {
    what: ['Une mesure est à surveiller', 'A reading needs attention'],
    toDo: ['regardez-la', 'take a look'],
    plain: [
      'Une de vos mesures est à surveiller : regardez-la.',
      'One of your readings needs attention: take a look.',
    ],
  },
  notifMeasurementUrgent: {
    what: ['Mesures préoccupantes', 'Concerning readings'],
    toDo: [
      "contactez un professionnel maintenant ou utilisez le bouton d'urgence",
      'contact a professional now or use the emergency button',
    ],
  },
  notifMeasurementAlertCareTeam: {
    what: ['Mesure préoccupante', 'Concerning reading'],
    toDo: ["ouvrez l'alerte", 'open the alert'],
    plain: [
      "Mesure préoccupante chez un patient : ouvrez l'alerte.",
      'Concerning reading from a patient: open the alert.',
    ],
  },
  notifMeasurementEscalation: {
    what: ['Mesures non prises', 'Readings not taken'],
    toDo: ['contactez ce patient', 'contact this patient'],
    plain: [
      "Un patient n'a pas pris ses mesures : contactez-le.",
      'A patient has not taken their readings: contact them.',
    ],
  },
  notifCaregiverMeasurementAlert: {
    what: ['Mesure préoccupante', 'Concerning reading'],
    toDo: ['prenez de ses nouvelles maintenant', 'check on them now'],
    plain: [
      'Mesure préoccupante chez votre proche : prenez de ses nouvelles maintenant.',
      'Concerning reading from your relative: check on them now.',
    ],
  },
  notifVaccinationUpcoming: {
    what: ['Un vaccin approche', 'A vaccination is due soon'],
    toDo: ['préparez le carnet de vaccination', 'get the vaccination card ready'],
    plain: [
      'Un vaccin de votre enfant approche : préparez son carnet de vaccination.',
      'Your child has a vaccination soon: get the card ready.',
    ],
  },
  notifVaccinationOverdue: {
    what: ['Vaccin en retard', 'Vaccination overdue'],
    toDo: ['allez au centre de santé', 'go to the health centre'],
    plain: [
      'Vaccin de votre enfant en retard : allez au centre de santé.',
      "Your child's vaccination is overdue: go to the health centre.",
    ],
  },
} satisfies Record<string, Wording | TextAboutPatient>;
