import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { showMessageSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';

const questions = [
  { kind: 'text', name: 'brand_name', label: ['Nom commercial', 'Brand name'] },
  { kind: 'text', name: 'dci', label: ['DCI', 'INN'] },
  { kind: 'text', name: 'strength', label: ['Dosage', 'Strength'] },
  { kind: 'text', name: 'form', label: ['Forme pharmaceutique', 'Dosage form'] },
  { kind: 'text', name: 'presentation', label: ['Présentation', 'Pack'] },
  { kind: 'text', name: 'manufacturer', label: ['Fabricant', 'Manufacturer'] },
  { kind: 'text', name: 'rdc_amm_number', label: ['N° AMM (si connu)', 'Licence no. (if known)'] },
  {
    kind: 'text',
    name: 'sources',
    label: ['Sources (notice, document officiel…)', 'Sources (leaflet, official document…)'],
    lines: 2,
  },
  {
    kind: 'note',
    text: [
      "Le produit ne sera ajouté qu'après vérification par l'administration.",
      'The product will only be added after review.',
    ],
  },
] as const satisfies Questions;

/** Asks for a product that the registry doesn't have. */
export function CatalogueAdditionDialog({ searched }: { searched: string }) {
  const pickLocalized = usePickLocalized();
  return (
    <FormDialog
      name="medicine addition"
      about={searched}
      title={pickLocalized("Demande d'ajout au catalogue", 'Catalogue addition request')}
      saveLabel={pickLocalized('Envoyer', 'Send')}
      questions={questions}
      start={{ brand_name: searched }}
      save={async ({ sources, ...p }) => {
        await callAppRpc('medicine_request_add', { p, p_sources: sources, p_org: null });
        showMessageSnack(pickLocalized('Demande envoyée.', 'Request sent.'));
      }}
    />
  );
}
