/** Medicines, tests, readings and vaccinations. Others may see the screen: no medicine, test or illness is named. */
export const treatmentTexts = {
  notifPrescriptionAvailable: {
    fr: 'Votre ordonnance est prête : montrez-la à la pharmacie.',
    en: 'Your prescription is ready: show it at the pharmacy.',
  },
  notifPrescriptionRevoked: {
    fr: "Ordonnance annulée : ne l'utilisez plus, appelez votre médecin.",
    en: 'Prescription cancelled: do not use it, call your doctor.',
  },
  notifSubstitutionRequested: {
    fr: 'Médicament à remplacer : la réponse du médecin est attendue.',
    en: "A medicine needs replacing: the doctor's answer is awaited.",
  },
  notifSubstitutionAnswered: {
    fr: 'Médicament à remplacer : le médecin a répondu, lisez sa réponse.',
    en: 'A medicine needs replacing: the doctor has answered, read it.',
  },
  notifPharmacyOrder: {
    fr: 'Nouvelle commande de médicaments : acceptez ou refusez.',
    en: 'New medicine order: accept or decline.',
  },
  notifPharmacyOrderStatus: {
    fr: 'Du nouveau sur votre commande en pharmacie : consultez-la.',
    en: 'Update on your pharmacy order: take a look.',
  },
  notifPharmacyPurchaseCompleted: {
    fr: 'Votre patient a ses médicaments : le traitement commence.',
    en: 'Your patient has the medicines: the treatment is starting.',
  },
  notifMedicineRequestAccepted: {
    fr: 'Médicament ajouté au registre : vous pouvez le choisir.',
    en: 'Medicine added to the registry: you can select it.',
  },
  notifMedicineRequestRejected: {
    fr: 'Médicament non ajouté au registre : vérifiez votre demande.',
    en: 'Medicine not added to the registry: check your request.',
  },
  notifTreatmentStarted: {
    fr: 'Votre traitement commence : vérifiez les heures de prise.',
    en: 'Your treatment is starting: check when to take each dose.',
  },
  notifTreatmentStopped: {
    fr: 'Traitement arrêté : ne le reprenez pas sans avis médical.',
    en: 'Treatment stopped: do not restart it without medical advice.',
  },
  notifTreatmentInterruption: {
    fr: 'Un de vos patients a arrêté son traitement : contactez-le.',
    en: 'One of your patients has stopped their treatment: contact them.',
  },
  notifDoseReminder: {
    fr: "C'est l'heure du traitement : prenez-le, puis notez la prise.",
    en: 'Time for your treatment: take it, then record the dose.',
  },
  notifAdherenceMissedDoses: {
    fr: 'Des prises de traitement ont été oubliées. Ne doublez pas une dose sans avis médical.',
    en: 'Doses have been missed. Do not double a dose without medical advice.',
  },
  notifAdherenceAlertCareTeam: {
    fr: 'Un de vos patients oublie son traitement : contactez-le.',
    en: 'One of your patients is missing doses: contact them.',
  },
  notifCaregiverAdherenceAlert: {
    fr: 'Votre proche oublie son traitement : prenez de ses nouvelles.',
    en: 'Your relative is missing doses: check on them.',
  },
  notifAdverseEventReported: {
    fr: 'Un patient signale un effet indésirable : évaluez-le.',
    en: 'A patient reports a side effect: please assess it.',
  },
  notifLabOrderCreated: {
    fr: 'Analyses prescrites : montrez la demande au laboratoire.',
    en: 'Tests ordered: show the request to the laboratory.',
  },
  notifSpecimenRejected: {
    fr: 'Prélèvement refusé par le laboratoire : il faut le refaire.',
    en: 'Specimen rejected by the laboratory: it must be taken again.',
  },
  notifLabResultAvailable: {
    fr: "Résultats d'analyses disponibles : consultez-les.",
    en: 'Test results are available: take a look.',
  },
  notifLabResultCorrected: {
    fr: "Résultat d'analyse corrigé : ne tenez plus compte de l'ancien.",
    en: 'Test result corrected: disregard the earlier one.',
  },
  notifLabCriticalUnacknowledged: {
    fr: 'Résultat critique non acquitté : ouvrez-le maintenant.',
    en: 'Critical result not acknowledged: open it now.',
  },
  notifLabCriticalEscalation: {
    fr: "Résultat critique resté sans réponse : à vous d'agir maintenant.",
    en: 'Critical result without a response: you must act now.',
  },
  notifMonitoringPlan: {
    fr: 'Un plan de surveillance a été ajouté par votre médecin : ouvrez « Mes mesures ».',
    en: 'Your doctor added a monitoring plan: open “My measurements”.',
  },
  notifMeasurementReminder: {
    fr: "C'est l'heure de vos mesures : prenez-les et notez-les.",
    en: 'Time for your readings: take them and enter them.',
  },
  notifMeasurementRemeasure: {
    fr: 'Une mesure sort de la plage prévue par votre médecin : reprenez-la au repos.',
    en: 'A reading is outside the range set by your doctor: please measure again at rest.',
  },
  notifMeasurementAlert: {
    fr: 'Une de vos mesures est à surveiller : consultez-la.',
    en: 'One of your readings needs attention: take a look.',
  },
  notifMeasurementUrgent: {
    fr: "Mesures préoccupantes : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
    en: 'Concerning readings: contact a professional now or use the emergency button.',
  },
  notifMeasurementAlertCareTeam: {
    fr: "Mesure préoccupante chez un patient : ouvrez l'alerte.",
    en: 'Concerning reading from a patient: open the alert.',
  },
  notifMeasurementEscalation: {
    fr: "Un patient n'a pas pris ses mesures : contactez-le.",
    en: 'A patient has not taken their readings: contact them.',
  },
  notifCaregiverMeasurementAlert: {
    fr: 'Mesure à surveiller chez votre proche : prenez de ses nouvelles.',
    en: "One of your relative's readings needs attention: check on them.",
  },
  notifVaccinationUpcoming: {
    fr: 'Un vaccin de votre enfant approche : préparez sa carte.',
    en: 'Your child has a vaccination soon: get the card ready.',
  },
  notifVaccinationOverdue: {
    fr: 'Vaccin de votre enfant en retard : allez au centre de santé.',
    en: "Your child's vaccination is overdue: go to the health centre.",
  },
};
