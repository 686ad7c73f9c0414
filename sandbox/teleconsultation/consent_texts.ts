interface ConsentText {
  fr: string;
  en: string;
}

const sample = {
  fr: "Ce texte est un exemple livré avec le serveur local de Tuvela : il sert à essayer l'application et n'engage personne.",
  en: "This text is a sample that comes with Tuvela's local server: it is there to try the application and binds nobody.",
};

const common = {
  fr: `Ce que vous acceptez
Pendant la consultation, ce que vous dites et ce que dit le professionnel est écrit en texte. Aucun son ni image n'est conservé.

Qui peut lire ce texte
Vous, et le professionnel qui vous consulte. Personne d'autre, sauf si vous le partagez vous-même.

Vos choix
Vous pouvez refuser sans donner de raison : la consultation a lieu normalement. Vous pouvez aussi mettre la transcription en pause à tout moment ; ce qui est dit pendant la pause n'est pas écrit.`,
  en: `What you accept
During the consultation, what you and the professional say is written down as text. No sound or picture is kept.

Who can read this text
You, and the professional you consult. Nobody else, unless you share it yourself.

Your choices
You can refuse without giving a reason: the consultation takes place normally. You can also pause the transcript at any time; what is said during the pause is not written down.`,
};

const seal = {
  fr: `La fin de la consultation
La transcription est scellée : personne ne peut plus la modifier, pas même Tuvela.`,
  en: `The end of the consultation
The transcript is sealed: nobody can change it any more, not even Tuvela.`,
};

const join = (...parts: ConsentText[]): ConsentText => ({
  fr: parts.map(({ fr }) => fr).join('\n\n'),
  en: parts.map(({ en }) => en).join('\n\n'),
});

/** By version, the oldest first. */
export const consentTexts: Record<string, ConsentText> = {
  '2026-03': join(sample, common),
  '2026-09': join(sample, common, seal),
};
