export const telemedicineConsent = {
  title_fr: 'Consentement à la téléconsultation',
  title_en: 'Consent to remote consultation',
  body_fr: `
PRÉAMBULE
Ce texte est un exemple fourni avec le serveur local de Tuvela. Il sert à essayer l'application et n'engage personne.
Une téléconsultation est un rendez-vous avec un soignant par message, par appel ou par vidéo. Avant la première, lisez ce qu'elle permet et ce qu'elle ne permet pas.

CHAPITRE 1 — CE QUE VOUS ACCEPTEZ
Article 1 — Être soigné à distance
Le soignant vous écoute, vous pose des questions et lit la partie de votre dossier que vous lui ouvrez. Il ne peut pas vous toucher ni vous examiner comme dans son cabinet.
Article 2 — Être envoyé vers un centre de santé
Si le soignant a besoin de vous examiner, il vous demande de venir ou vous envoie vers un confrère. Suivez ce conseil, même si vous vous sentez mieux.
Article 3 — Une trace dans votre dossier
Le compte rendu et les ordonnances sont ajoutés à votre dossier. L'appel lui-même n'est pas enregistré.

CHAPITRE 2 — CE QUE VOUS POUVEZ FAIRE POUR QUE CELA SE PASSE BIEN
Article 4 — Avant l'appel
- installez-vous dans un endroit calme, où personne ne vous entend ;
- gardez vos médicaments et vos derniers résultats près de vous ;
- chargez votre téléphone et vérifiez le réseau.
Article 5 — Si le réseau coupe
Attendez que le soignant vous rappelle, ou écrivez-lui dans Tuvela Connect. Rien de ce qui a été noté n'est perdu.

CHAPITRE 3 — QUAND NE PAS ATTENDRE
Article 6 — Les signes d'urgence
N'attendez pas une téléconsultation si vous ou votre enfant avez :
- du mal à respirer ou une forte douleur dans la poitrine ;
- un saignement qui ne s'arrête pas ;
- des convulsions ou une perte de connaissance ;
- une forte fièvre chez un bébé ;
- un saignement ou de fortes douleurs pendant la grossesse.
Lancez une alerte avec le bouton Urgence ou allez au centre de santé le plus proche.

CHAPITRE 4 — VOTRE LIBERTÉ
Article 7 — Dire non
Vous pouvez refuser une téléconsultation, l'arrêter ou demander un rendez-vous sur place, sans donner de raison. Vos soins ne changent pas pour autant.
`,
  body_en: `
PREAMBLE
This text is a sample that comes with Tuvela's local server. It is there to try the application and binds nobody.
A remote consultation is an appointment with a health worker by message, by call or by video. Before the first one, read what it can and cannot do.

CHAPTER 1 — WHAT YOU ACCEPT
Article 1 — Being cared for at a distance
The health worker listens to you, asks you questions and reads the part of your record that you open to them. They cannot touch or examine you as they would in their practice.
Article 2 — Being sent to a health centre
If the health worker needs to examine you, they ask you to come or send you to a colleague. Follow this advice, even if you feel better.
Article 3 — A trace in your record
The report and the prescriptions are added to your record. The call itself is not recorded.

CHAPTER 2 — WHAT YOU CAN DO SO THAT IT GOES WELL
Article 4 — Before the call
- sit in a quiet place where nobody hears you;
- keep your medicines and your latest results near you;
- charge your phone and check the network.
Article 5 — If the network drops
Wait for the health worker to call you back, or write to them in Tuvela Connect. Nothing that was noted is lost.

CHAPTER 3 — WHEN NOT TO WAIT
Article 6 — Signs of an emergency
Do not wait for a remote consultation if you or your child have:
- trouble breathing or strong pain in the chest;
- bleeding that does not stop;
- convulsions or a loss of consciousness;
- a high fever in a baby;
- bleeding or strong pain during pregnancy.
Raise an alert with the Emergency button or go to the nearest health centre.

CHAPTER 4 — YOUR FREEDOM
Article 7 — Saying no
You can refuse a remote consultation, stop it or ask for an appointment on site, without giving a reason. Your care does not change because of it.
`,
};
