/** Medicines, tests, readings and vaccinations. Others may see the screen: no medicine, test or illness is named. */
export const treatmentTexts = {
  notifPrescriptionAvailable: {
    fr: 'Votre ordonnance est prête : montrez son code QR à la pharmacie.',
    en: 'Your prescription is ready: show its QR code at the pharmacy.',
  },
  notifPrescriptionRevoked: {
    fr: "Une ordonnance est annulée : ne l'utilisez plus et contactez votre médecin.",
    en: 'A prescription has been cancelled: stop using it and contact your doctor.',
  },
  notifSubstitutionRequested: {
    fr: "La pharmacie demande à remplacer un médicament : l'accord du médecin est attendu.",
    en: "The pharmacy asks to replace a medicine: the doctor's approval is needed.",
  },
  notifSubstitutionAnswered: {
    fr: 'Le médecin a répondu pour le médicament à remplacer : lisez sa réponse.',
    en: 'The doctor has answered about the medicine to be replaced: read the answer.',
  },
  notifPharmacyOrder: {
    fr: 'Nouvelle commande de médicaments : acceptez-la ou refusez-la.',
    en: 'New medicine order: accept or decline it.',
  },
  notifPharmacyOrderStatus: {
    fr: 'La pharmacie a mis à jour votre commande : regardez où elle en est.',
    en: 'The pharmacy has updated your order: see where it stands.',
  },
  notifPharmacyPurchaseCompleted: {
    fr: 'Un de vos patients a acheté ses médicaments : son traitement commence.',
    en: 'One of your patients has bought their medicines: the treatment is starting.',
  },
  notifMedicineRequestAccepted: {
    fr: 'Le médicament que vous avez demandé est dans le registre : vous pouvez le choisir.',
    en: 'The medicine you asked for is now in the registry: you can select it.',
  },
  notifMedicineRequestRejected: {
    fr: "Le médicament que vous avez demandé n'est pas ajouté au registre : vérifiez vos sources.",
    en: 'The medicine you asked for was not added to the registry: check your sources.',
  },
  notifTreatmentStarted: {
    fr: 'Votre traitement commence : vérifiez les heures de prise.',
    en: 'Your treatment is starting: check when to take each dose.',
  },
  notifTreatmentStopped: {
    fr: 'Un traitement est arrêté : ne le reprenez pas sans avis médical.',
    en: 'A treatment has been stopped: do not start it again without medical advice.',
  },
  notifTreatmentInterruption: {
    fr: 'Un de vos patients a interrompu son traitement : contactez-le.',
    en: 'One of your patients has interrupted their treatment: get in touch with them.',
  },
  notifDoseReminder: {
    fr: "C'est l'heure de votre traitement : prenez-le, puis notez la prise.",
    en: 'It is time for your treatment: take it, then record the dose.',
  },
  notifAdherenceMissedDoses: {
    fr: 'Des prises de traitement ont été oubliées. Ne doublez pas une dose sans avis médical.',
    en: 'Doses have been missed. Do not double a dose without medical advice.',
  },
  notifAdherenceAlertCareTeam: {
    fr: 'Un de vos patients oublie son traitement : contactez-le.',
    en: 'One of your patients is missing doses: get in touch with them.',
  },
  notifCaregiverAdherenceAlert: {
    fr: 'Votre proche a oublié des prises de son traitement : prenez de ses nouvelles.',
    en: 'Your relative has missed doses of their treatment: check on them.',
  },
  notifAdverseEventReported: {
    fr: 'Un de vos patients signale un effet indésirable : évaluez-le.',
    en: 'One of your patients reports a side effect: please assess it.',
  },
  notifLabOrderCreated: {
    fr: 'Des analyses vous sont prescrites : montrez la demande au laboratoire.',
    en: 'Tests have been ordered for you: show the request to the laboratory.',
  },
  notifSpecimenRejected: {
    fr: 'Le laboratoire a refusé un prélèvement : il faut le refaire.',
    en: 'The laboratory has rejected a specimen: it must be taken again.',
  },
  notifLabResultAvailable: {
    fr: "Des résultats d'analyses sont disponibles : consultez-les.",
    en: 'Test results are available: take a look at them.',
  },
  notifLabResultCorrected: {
    fr: "Un résultat d'analyse a été corrigé : ne tenez plus compte de l'ancien.",
    en: 'A test result has been corrected: disregard the earlier one.',
  },
  notifLabCriticalUnacknowledged: {
    fr: 'Résultat critique non acquitté : ouvrez-le et agissez maintenant.',
    en: 'Critical result not acknowledged: open it and act now.',
  },
  notifLabCriticalEscalation: {
    fr: "Un résultat critique est resté sans réponse : c'est à vous d'agir, maintenant.",
    en: 'A critical result has had no response: it is up to you to act, now.',
  },
  notifMonitoringPlan: {
    fr: 'Un plan de surveillance a été ajouté par votre médecin : ouvrez « Mes mesures ».',
    en: 'Your doctor added a monitoring plan: open “My measurements”.',
  },
  notifMeasurementReminder: {
    fr: "C'est l'heure de vos mesures : prenez-les et notez-les dans Tuvela.",
    en: 'It is time for your readings: take them and enter them in Tuvela.',
  },
  notifMeasurementRemeasure: {
    fr: 'Une mesure sort de la plage prévue par votre médecin : reprenez-la au repos.',
    en: 'A reading is outside the range set by your doctor: please measure again at rest.',
  },
  notifMeasurementAlert: {
    fr: 'Une de vos mesures demande votre attention : ouvrez vos mesures.',
    en: 'One of your readings needs your attention: open your readings.',
  },
  notifMeasurementUrgent: {
    fr: "Mesures préoccupantes : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
    en: 'Concerning readings: contact a professional now or use the emergency button.',
  },
  notifMeasurementAlertCareTeam: {
    fr: "Mesure préoccupante chez un de vos patients : ouvrez l'alerte.",
    en: 'Concerning reading from one of your patients: open the alert.',
  },
  notifMeasurementEscalation: {
    fr: "Un de vos patients n'a pas pris ses mesures : contactez-le.",
    en: 'One of your patients has not taken their readings: get in touch with them.',
  },
  notifCaregiverMeasurementAlert: {
    fr: 'Une mesure de votre proche demande votre attention : prenez de ses nouvelles.',
    en: "One of your relative's readings needs your attention: check on them.",
  },
  notifVaccinationUpcoming: {
    fr: 'Un vaccin de votre enfant est prévu bientôt : préparez sa carte de vaccination.',
    en: "Your child's next vaccination is coming up: get the vaccination card ready.",
  },
  notifVaccinationOverdue: {
    fr: 'Un vaccin de votre enfant est en retard : allez au centre de santé.',
    en: "One of your child's vaccinations is overdue: go to the health centre.",
  },
};
