export const professionalCharter = {
  title_fr: 'Charte des professionnels et des établissements',
  title_en: 'Charter for professionals and facilities',
  body_fr: `
PRÉAMBULE
Ce texte est un exemple fourni avec le serveur local de Tuvela. Il sert à essayer l'application et n'engage personne.
Il concerne les médecins, infirmiers, sages-femmes et ambulanciers, ainsi que les hôpitaux, pharmacies, laboratoires, services d'ambulances et assureurs qui utilisent Tuvela.

CHAPITRE 1 — VOTRE DOSSIER
Article 1 — Dire vrai
Vos diplômes, votre numéro d'ordre et vos autorisations sont vérifiés avant l'activation. Signalez sans attendre une suspension, un document expiré ou un changement de lieu de travail.
Article 2 — Votre compte est personnel
Ne prêtez votre compte à personne, pas même à un collègue du même service. Ce qui est écrit sous votre nom vous engage.

CHAPITRE 2 — LES PATIENTS
Article 3 — Lire seulement ce qu'il faut
Ouvrez un dossier quand vous soignez la personne, et seulement pour cela. Chaque lecture est enregistrée et le patient peut la voir.
Article 4 — Écrire pour celui qui vient après
Notez ce que vous avez vu, fait et conseillé, le jour même. Une erreur se corrige par une note, jamais en effaçant.
Article 5 — Garder le secret
Ne parlez pas d'un patient hors de son équipe de soins. N'envoyez ni photo ni résultat en dehors de Tuvela.

CHAPITRE 3 — LA DISPONIBILITÉ
Article 6 — Tenir ses rendez-vous
Ouvrez seulement les heures que vous pouvez tenir. Si vous êtes empêché, prévenez le patient et proposez une autre heure.
Article 7 — Les alertes d'urgence
Si vous vous déclarez disponible pour les urgences, répondez aux alertes ou retirez-vous de la liste. Quelqu'un compte sur vous.

CHAPITRE 4 — LES PRIX
Article 8 — Des prix connus d'avance
Le patient connaît le prix avant le soin. Ne demandez rien de plus que ce qui est affiché.
`,
  body_en: `
PREAMBLE
This text is a sample that comes with Tuvela's local server. It is there to try the application and binds nobody.
It concerns doctors, nurses, midwives and paramedics, as well as the hospitals, pharmacies, laboratories, ambulance services and insurers that use Tuvela.

CHAPTER 1 — YOUR FILE
Article 1 — Telling the truth
Your diplomas, your registration number and your licences are checked before activation. Report a suspension, an expired document or a change of workplace without delay.
Article 2 — Your account is personal
Lend your account to nobody, not even to a colleague of the same department. What is written under your name binds you.

CHAPTER 2 — THE PATIENTS
Article 3 — Reading only what is needed
Open a record when you care for the person, and only for that. Every reading is logged and the patient can see it.
Article 4 — Writing for whoever comes next
Note what you have seen, done and advised on the same day. A mistake is corrected by a note, never by erasing.
Article 5 — Keeping the secret
Do not speak of a patient outside their care team. Send no photo and no result outside Tuvela.

CHAPTER 3 — BEING THERE
Article 6 — Keeping your appointments
Open only the hours that you can keep. If you are prevented, tell the patient and offer another time.
Article 7 — Emergency alerts
If you declare yourself available for emergencies, answer the alerts or take yourself off the list. Somebody counts on you.

CHAPTER 4 — THE PRICES
Article 8 — Prices known in advance
The patient knows the price before the care. Ask for nothing more than what is shown.
`,
};
