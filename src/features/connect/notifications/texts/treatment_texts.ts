import type { Wording } from '../../../../core/text/wording';

/** Medicines, tests, readings and vaccinations. Others may see the screen: no medicine, test or illness is named. */
export const treatmentTexts = {
  notifPrescriptionAvailable: [
    'Votre ordonnance est prête : montrez-la à la pharmacie.',
    'Your prescription is ready: show it at the pharmacy.',
  ],
  notifPrescriptionRevoked: [
    "Ordonnance annulée : ne l'utilisez plus, appelez votre médecin.",
    'Prescription cancelled: do not use it, call your doctor.',
  ],
  notifSubstitutionRequested: [
    'Médicament à remplacer : la réponse du médecin est attendue.',
    "A medicine needs replacing: the doctor's answer is awaited.",
  ],
  notifSubstitutionAnswered: [
    'Médicament à remplacer : le médecin a répondu, lisez sa réponse.',
    'A medicine needs replacing: the doctor has answered, read it.',
  ],
  notifPharmacyOrder: [
    'Nouvelle commande de médicaments : acceptez ou refusez.',
    'New medicine order: accept or decline.',
  ],
  notifPharmacyOrderStatus: [
    'Du nouveau sur votre commande en pharmacie : consultez-la.',
    'Update on your pharmacy order: take a look.',
  ],
  notifPharmacyPurchaseCompleted: [
    'Votre patient a ses médicaments : le traitement commence.',
    'Your patient has the medicines: the treatment is starting.',
  ],
  notifMedicineRequestAccepted: [
    'Médicament ajouté au registre : vous pouvez le choisir.',
    'Medicine added to the registry: you can select it.',
  ],
  notifMedicineRequestRejected: [
    'Médicament non ajouté au registre : vérifiez votre demande.',
    'Medicine not added to the registry: check your request.',
  ],
  notifTreatmentStarted: [
    'Votre traitement commence : vérifiez les heures de prise.',
    'Your treatment is starting: check when to take each dose.',
  ],
  notifTreatmentStopped: [
    'Traitement arrêté : ne le reprenez pas sans avis médical.',
    'Treatment stopped: do not restart it without medical advice.',
  ],
  notifTreatmentInterruption: [
    'Un de vos patients a arrêté son traitement : contactez-le.',
    'One of your patients has stopped their treatment: contact them.',
  ],
  notifDoseReminder: [
    "C'est l'heure du traitement : prenez-le, puis notez la prise.",
    'Time for your treatment: take it, then record the dose.',
  ],
  notifAdherenceMissedDoses: [
    'Des prises de traitement ont été oubliées. Ne doublez pas une dose sans avis médical.',
    'Doses have been missed. Do not double a dose without medical advice.',
  ],
  notifAdherenceAlertCareTeam: [
    'Un de vos patients oublie son traitement : contactez-le.',
    'One of your patients is missing doses: contact them.',
  ],
  notifCaregiverAdherenceAlert: [
    'Votre proche oublie son traitement : prenez de ses nouvelles.',
    'Your relative is missing doses: check on them.',
  ],
  notifAdverseEventReported: [
    'Un patient signale un effet indésirable : évaluez-le.',
    'A patient reports a side effect: please assess it.',
  ],
  notifLabOrderCreated: [
    'Analyses prescrites : montrez la demande au laboratoire.',
    'Tests ordered: show the request to the laboratory.',
  ],
  notifSpecimenRejected: [
    'Prélèvement refusé par le laboratoire : il faut le refaire.',
    'Specimen rejected by the laboratory: it must be taken again.',
  ],
  notifLabResultAvailable: [
    "Résultats d'analyses disponibles : consultez-les.",
    'Test results are available: take a look.',
  ],
  notifLabResultCorrected: [
    "Résultat d'analyse corrigé : ne tenez plus compte de l'ancien.",
    'Test result corrected: disregard the earlier one.',
  ],
  notifLabCriticalUnacknowledged: [
    'Résultat critique non acquitté : ouvrez-le maintenant.',
    'Critical result not acknowledged: open it now.',
  ],
  notifLabCriticalEscalation: [
    "Résultat critique resté sans réponse : à vous d'agir maintenant.",
    'Critical result without a response: you must act now.',
  ],
  notifMonitoringPlan: [
    'Un plan de surveillance a été ajouté par votre médecin : ouvrez « Mes mesures ».',
    'Your doctor added a monitoring plan: open “My measurements”.',
  ],
  notifMeasurementReminder: [
    "C'est l'heure de vos mesures : prenez-les et notez-les.",
    'Time for your readings: take them and enter them.',
  ],
  notifMeasurementRemeasure: [
    'Une mesure sort de la plage prévue par votre médecin : reprenez-la au repos.',
    'A reading is outside the range set by your doctor: please measure again at rest.',
  ],
  notifMeasurementAlert: [
    'Une de vos mesures est à surveiller : regardez-la.',
    'One of your readings needs attention: take a look.',
  ],
  notifMeasurementUrgent: [
    "Mesures préoccupantes : contactez un professionnel maintenant ou utilisez le bouton d'urgence.",
    'Concerning readings: contact a professional now or use the emergency button.',
  ],
  notifMeasurementAlertCareTeam: [
    "Mesure préoccupante chez un patient : ouvrez l'alerte.",
    'Concerning reading from a patient: open the alert.',
  ],
  notifMeasurementEscalation: [
    "Un patient n'a pas pris ses mesures : contactez-le.",
    'A patient has not taken their readings: contact them.',
  ],
  notifCaregiverMeasurementAlert: [
    'Mesure préoccupante chez votre proche : prenez de ses nouvelles maintenant.',
    'Concerning reading from your relative: check on them now.',
  ],
  notifVaccinationUpcoming: [
    'Un vaccin de votre enfant approche : préparez sa carte.',
    'Your child has a vaccination soon: get the card ready.',
  ],
  notifVaccinationOverdue: [
    'Vaccin de votre enfant en retard : allez au centre de santé.',
    "Your child's vaccination is overdue: go to the health centre.",
  ],
} satisfies Record<string, Wording>;
