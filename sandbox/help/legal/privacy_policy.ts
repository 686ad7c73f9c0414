export const privacyPolicy = {
  title_fr: 'Politique de confidentialité',
  title_en: 'Privacy policy',
  body_fr: `
PRÉAMBULE
Ce texte est un exemple fourni avec le serveur local de Tuvela. Il sert à essayer l'application et n'engage personne.
Ce que vous confiez à un soignant ne regarde que vous et lui. Voici ce que Tuvela garde de vous, pourquoi, et comment vous gardez la main.

CHAPITRE 1 — CE QUE NOUS GARDONS
Article 1 — Pour vous reconnaître et vous joindre
- votre nom, votre date de naissance, votre sexe et votre photo, si vous en ajoutez une ;
- votre téléphone, votre e-mail et votre adresse ;
- la personne à prévenir en cas d'urgence ;
- la photo de votre pièce d'identité, vue seulement par l'équipe qui la vérifie.
Article 2 — Pour vous soigner
- vos consultations, vos ordonnances et vos résultats d'analyses ;
- vos allergies, vos traitements et vos mesures ;
- vos messages avec les soignants.
Article 3 — Pour vous trouver en cas d'urgence
Votre position est lue quand vous lancez une alerte ou quand vous cherchez un service près de vous. Elle n'est pas suivie le reste du temps.

CHAPITRE 2 — QUI PEUT LIRE VOTRE DOSSIER
Article 4 — Vous, et ceux que vous acceptez
Les professionnels de votre équipe de soins lisent votre dossier avec votre accord. Vous pouvez le reprendre à tout moment dans « Confidentialité ».
Article 5 — En cas d'urgence
Les secouristes qui répondent à votre alerte voient ce qu'il faut pour vous aider : votre groupe sanguin, vos allergies, vos traitements et la personne à prévenir.
Article 6 — Chaque lecture laisse une trace
Chaque lecture de votre dossier est enregistrée et ne peut pas être effacée. Vous pouvez lire cette liste.
Article 7 — Ce que nous ne faisons pas
Nous ne vendons pas vos données. Votre employeur, votre famille et votre assureur ne voient rien de votre dossier sans votre accord.

CHAPITRE 3 — VOS DROITS
Article 8 — Lire et corriger
Vous pouvez lire tout ce qui est gardé sur vous et faire corriger une erreur. Ce qu'un soignant a écrit n'est pas effacé : la correction s'ajoute, pour que votre histoire reste complète.
Article 9 — Emporter ou partir
Vous pouvez demander une copie de votre dossier ou la fermeture de votre compte dans « Aide et support ».

CHAPITRE 4 — LA PROTECTION
Article 10 — Sur le réseau et sur votre téléphone
Vos données voyagent chiffrées. Ce qui reste sur votre téléphone est chiffré aussi, et le code PIN ferme l'application quand vous la quittez.
Article 11 — Si quelque chose arrive
Si vos données ont pu être lues par quelqu'un qui n'en avait pas le droit, nous vous le disons, avec ce que vous pouvez faire.
`,
  body_en: `
PREAMBLE
This text is a sample that comes with Tuvela's local server. It is there to try the application and binds nobody.
What you tell a health worker is between the two of you. Here is what Tuvela keeps about you, why, and how you stay in control.

CHAPTER 1 — WHAT WE KEEP
Article 1 — To recognise you and reach you
- your name, your date of birth, your sex and your photo, if you add one;
- your phone number, your email address and your home address;
- the person to contact in an emergency;
- the photo of your identity document, seen only by the team that checks it.
Article 2 — To care for you
- your consultations, your prescriptions and your test results;
- your allergies, your treatments and your measurements;
- your messages with health workers.
Article 3 — To find you in an emergency
Your position is read when you raise an alert or look for a service near you. It is not followed the rest of the time.

CHAPTER 2 — WHO CAN READ YOUR RECORD
Article 4 — You, and those you accept
The professionals of your care team read your record with your consent. You can withdraw it at any time in “Privacy”.
Article 5 — In an emergency
The responders who answer your alert see what they need to help you: your blood group, your allergies, your treatments and the person to contact.
Article 6 — Every reading leaves a trace
Every access to your record is logged and cannot be erased. You can read this list.
Article 7 — What we do not do
We do not sell your data. Your employer, your family and your insurer see nothing of your record without your consent.

CHAPTER 3 — YOUR RIGHTS
Article 8 — Reading and correcting
You can read everything that is kept about you and have a mistake corrected. What a health worker has written is not erased: the correction is added, so that your history stays complete.
Article 9 — Taking it with you or leaving
You can ask for a copy of your record or for your account to be closed in “Help and support”.

CHAPTER 4 — PROTECTION
Article 10 — On the network and on your phone
Your data travels encrypted. What stays on your phone is encrypted too, and the PIN closes the application when you leave it.
Article 11 — If something happens
If your data may have been read by somebody who had no right to it, we tell you, with what you can do.
`,
};
