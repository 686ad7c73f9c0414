export const termsOfUse = {
  title_fr: "Conditions d'utilisation",
  title_en: 'Terms of use',
  body_fr: `
PRÉAMBULE
Ce texte est un exemple fourni avec le serveur local de Tuvela. Il sert à essayer l'application et n'engage personne.
Tuvela relie les patients, les soignants et les établissements de santé de la République démocratique du Congo. Ces conditions disent ce que vous pouvez attendre de l'application, et ce qu'elle attend de vous.

CHAPITRE 1 — VOTRE COMPTE
Article 1 — Ouvrir un compte
L'inscription est gratuite. Donnez votre vrai nom, votre vraie date de naissance et un numéro où l'on peut vous joindre : en cas d'urgence, ils peuvent vous sauver la vie.
Article 2 — Faire vérifier votre identité
Avant d'utiliser les services de soins, vous envoyez la photo d'une pièce d'identité officielle. Un agent de Tuvela la vérifie. Les autres utilisateurs ne la voient jamais.
Article 3 — Un seul appareil à la fois
Votre compte est ouvert sur un seul appareil à la fois. Si vous vous connectez sur un autre téléphone, le premier est déconnecté.
Article 4 — Garder vos codes pour vous
Ne donnez votre mot de passe et votre code PIN à personne, même à quelqu'un qui se présente au nom de Tuvela. Si votre téléphone est perdu ou volé, connectez-vous sur un autre appareil et changez votre mot de passe.
Article 5 — Les enfants et les personnes que vous représentez
Un mineur n'ouvre pas de compte seul. Son parent ou son représentant légal le déclare depuis son propre compte et s'occupe de son dossier.

CHAPITRE 2 — LES SERVICES
Article 6 — Ce que vous pouvez faire
- garder votre dossier médical avec vous et choisir qui le lit ;
- prendre rendez-vous et consulter un soignant, sur place ou à distance ;
- recevoir vos ordonnances et trouver la pharmacie qui a vos médicaments ;
- suivre une grossesse, un traitement ou vos mesures ;
- demander de l'aide en cas d'urgence.
Article 7 — En cas d'urgence
Le bouton Urgence fonctionne toujours, même sans identité vérifiée ni abonnement. Il a besoin du réseau. Si l'alerte ne part pas, appelez directement les secours ou allez au centre de santé le plus proche.
Article 8 — L'application ne remplace pas un soignant
Les mesures, les rappels et les conseils vous aident à suivre votre santé. Ils ne posent pas de diagnostic. Si vous vous sentez mal, n'attendez pas une réponse sur votre téléphone : consultez.
Article 9 — Les soignants et les établissements
Tuvela vérifie chaque professionnel et chaque établissement avant de l'activer. Chacun reste responsable de ses soins et de ses conseils.

CHAPITRE 3 — L'ABONNEMENT
Article 10 — Le prix
Le prix de l'abonnement mensuel est affiché avant le paiement. Vous ne payez rien avant que votre compte soit validé, et chaque paiement donne un reçu numéroté.
Article 11 — Arrêter
Vous pouvez arrêter quand vous voulez. Votre dossier médical reste le vôtre, avec ou sans abonnement.

CHAPITRE 4 — LE RESPECT DE CHACUN
Article 12 — Ce qui n'est pas permis
- utiliser le nom ou les documents d'une autre personne ;
- lancer une fausse alerte ;
- insulter ou menacer quelqu'un ;
- publier ce que vous avez appris de la santé d'une autre personne.
Article 13 — Si ces règles ne sont pas respectées
Tuvela peut suspendre le compte. Vous en recevez la raison et vous pouvez répondre. Le bouton Urgence reste disponible.
Article 14 — Si ces conditions changent
La nouvelle version vous est présentée avant de s'appliquer. Pour toute question, ouvrez « Aide et support » dans votre profil.
`,
  body_en: `
PREAMBLE
This text is a sample that comes with Tuvela's local server. It is there to try the application and binds nobody.
Tuvela connects patients, health workers and health facilities of the Democratic Republic of the Congo. These terms say what you can expect from the application, and what it expects from you.

CHAPTER 1 — YOUR ACCOUNT
Article 1 — Opening an account
Signing up is free. Give your real name, your real date of birth and a number where you can be reached: in an emergency they can save your life.
Article 2 — Having your identity checked
Before you use the care services, you send a photo of an official identity document. A Tuvela officer checks it. Other users never see it.
Article 3 — One device at a time
Your account is open on one device at a time. If you sign in on another phone, the first one is signed out.
Article 4 — Keeping your codes to yourself
Give your password and your PIN to nobody, not even to somebody who claims to come from Tuvela. If your phone is lost or stolen, sign in on another device and change your password.
Article 5 — Children and people you represent
A minor does not open an account alone. A parent or legal representative declares them from their own account and looks after their record.

CHAPTER 2 — THE SERVICES
Article 6 — What you can do
- keep your medical record with you and choose who reads it;
- book an appointment and see a health worker, on site or remotely;
- receive your prescriptions and find the pharmacy that has your medicines;
- follow a pregnancy, a treatment or your measurements;
- ask for help in an emergency.
Article 7 — In an emergency
The Emergency button always works, even without a verified identity or a subscription. It needs a network. If the alert cannot be sent, call the emergency services directly or go to the nearest health centre.
Article 8 — The application does not replace a health worker
Measurements, reminders and advice help you follow your health. They make no diagnosis. If you feel unwell, do not wait for an answer on your phone: see somebody.
Article 9 — Health workers and facilities
Tuvela checks every professional and every facility before activating them. Each remains responsible for the care and the advice they give.

CHAPTER 3 — THE SUBSCRIPTION
Article 10 — The price
The price of the monthly subscription is shown before you pay. You pay nothing before your account has been approved, and every payment gives you a numbered receipt.
Article 11 — Stopping
You can stop whenever you want. Your medical record remains yours, with or without a subscription.

CHAPTER 4 — RESPECT FOR EVERYONE
Article 12 — What is not allowed
- using another person's name or documents;
- raising a false alert;
- insulting or threatening somebody;
- making public what you have learnt about another person's health.
Article 13 — If these rules are not kept
Tuvela may suspend the account. You are told why and you can answer. The Emergency button stays available.
Article 14 — If these terms change
The new version is shown to you before it applies. If you have a question, open “Help and support” in your profile.
`,
};
