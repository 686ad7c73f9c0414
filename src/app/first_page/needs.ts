type Texts = readonly [french: string, english: string];

/** Stands in the page for those who have no JavaScript, or a browser that can't run the application. */
export const needsBrowser: Texts = [
  'Tuvela a besoin de Chrome 106 ou plus récent, avec JavaScript. Mettez votre navigateur à jour et autorisez JavaScript dans ses paramètres, puis rouvrez cette page.',
  'Tuvela needs Chrome 106 or newer, with JavaScript. Update your browser and allow JavaScript in its settings, then open this page again.',
];

export const needsSecureAddress: Texts = [
  'Cette adresse ne protège pas vos données, et Tuvela ne s’y ouvre pas. Ouvrez plutôt :',
  'This address does not protect your data, and Tuvela does not open there. Open this one instead:',
];

export const needsStorage: Texts = [
  'Votre navigateur ne laisse rien enregistrer à Tuvela sur ce téléphone. Autorisez les cookies et les données des sites dans ses paramètres, puis rouvrez cette page.',
  'Your browser does not let Tuvela save anything on this phone. Allow cookies and site data in its settings, then open this page again.',
];
