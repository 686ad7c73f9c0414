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
  {
    question: ["J'ai oublié mon code PIN", 'I forgot my PIN'],
    answer: [
      'Après cinq codes faux, Tuvela vous déconnecte. Connectez-vous avec votre mot de passe, puis choisissez un nouveau code.',
      'After five wrong codes, Tuvela signs you out. Sign in with your password, then choose a new one.',
    ],
  },
  {
    question: ["Je m'occupe de mon père ou de ma mère", 'I look after my father or mother'],
    answer: [
      "Un adulte a son propre compte, qu'il peut ouvrir sur votre téléphone : déconnectez-vous, puis inscrivez-le avec son adresse e-mail. Reconnectez-vous ensuite : déconnecté, vous ne recevez plus vos rappels. En cas d'urgence, votre bouton Urgence sert aussi pour lui : désactivez « C'est pour moi ».",
      'An adult has an account of their own, which they can open on your phone: sign out, then sign them up with their email address. Sign in again afterwards: signed out, you get no reminders. In an emergency, your Emergency button also serves for them: turn off “It is for me”.',
    ],
  },
  {
    question: [
      "J'ai noté quelque chose par erreur, ou pour le mauvais enfant",
      'I noted something by mistake, or for the wrong child',
    ],
    answer: [
      "Ouvrez la mesure ou le vaccin, puis « Corriger ». Pour le reste, ouvrez « Confidentialité et autorisations » dans Profil, ou sur la page de l'enfant, puis « Faire une demande ».",
      "Open the reading or the vaccination, then “Correct”. For anything else, open “Privacy and permissions” in Profile, or on the child's page, then “Make a request”.",
    ],
  },
  {
    question: ['Comment supprimer mon compte ?', 'How do I delete my account?'],
    answer: [
      'Dans Profil, ouvrez « Confidentialité et autorisations », puis « Faire une demande ». Choisissez « Supprimer des données » et écrivez que vous voulez fermer votre compte.',
      'In Profile, open “Privacy and permissions”, then “Make a request”. Choose “Delete data” and write that you want to close your account.',
    ],
  },
];
