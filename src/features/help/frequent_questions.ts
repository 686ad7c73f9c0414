interface Question {
  question: [french: string, english: string];
  answer: [french: string, english: string];
}

export const frequentQuestions: Question[] = [
  {
    question: ['Comment faire certifier mon compte ?', 'How do I get my account verified?'],
    answer: [
      "Dans Profil, ouvrez « Identité et sécurité du compte », puis « Ajouter une pièce », et photographiez votre pièce officielle. Un agent la vérifie et l'accueil vous dit le résultat. Le badge « Compte certifié » apparaît ensuite.",
      'In Profile, open “Identity and account security”, then “Add a document”, and take a photo of your official ID. An agent checks it and the home page tells you the result. The “Verified account” badge then appears.',
    ],
  },
  {
    question: ['Qui peut voir mon dossier médical ?', 'Who can see my medical record?'],
    answer: [
      'Vous, et les professionnels de votre équipe de soins avec votre consentement. Chaque consultation de votre dossier est enregistrée et ne peut pas être effacée.',
      'You, and the professionals of your care team with your consent. Every access to your record is logged and cannot be erased.',
    ],
  },
  {
    question: ["Comment fonctionne l'urgence ?", 'How does the emergency button work?'],
    answer: [
      "Le bouton Urgence fonctionne toujours, même sans identité vérifiée ni abonnement. Il alerte les secouristes disponibles près de vous. Si l'alerte ne peut pas partir (pas de réseau), appelez directement les secours.",
      'The Emergency button always works, even without a verified identity or subscription. It alerts available responders near you. If the alert cannot be sent (no network), call emergency services directly.',
    ],
  },
  {
    question: [
      'Pourquoi suis-je déconnecté de mon autre téléphone ?',
      'Why was I signed out of my other phone?',
    ],
    answer: [
      'Votre compte ne peut être ouvert que sur un seul appareil à la fois. Si vous vous connectez sur un autre téléphone, le précédent est déconnecté automatiquement.',
      'Your account can be open on only one device at a time. If you sign in on another phone, the previous one is signed out automatically.',
    ],
  },
  {
    question: ['Comment payer mon abonnement ?', 'How do I pay my subscription?'],
    answer: [
      "Dans Profil, ouvrez « Abonnement et reçus ». Payez par mobile money, ou montrez votre code de paiement à un agent Tuvela. Le reçu numéroté s'affiche ensuite au même endroit.",
      'In Profile, open “Subscription and receipts”. Pay by mobile money, or show your payment code to a Tuvela agent. The numbered receipt then appears in the same place.',
    ],
  },
  {
    question: ["Comment changer la langue ou l'affichage ?", 'How do I change the language or display?'],
    answer: [
      "Dans Profil : « Langue » pour passer du français à l'anglais, et « Mode sombre » pour changer l'affichage.",
      'In Profile: “Language” to switch between French and English, and “Dark mode” to change the display.',
    ],
  },
];
