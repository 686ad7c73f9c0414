import type { MedicalTopic, MedicineSheetRow } from '../../../../contract/pharmacy/registry';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { labelled, useWording, type Wording } from '../../../core/text/wording';
import { Card } from '../../../core/ui/lists/card';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { SideBySide } from '../../../core/ui/pages/side_by_side';
import { productDetailLine, productDisplayName, rdcStatusLabel, rdcStatusTone } from './medicine_words';
import styles from './product_sheet.module.css';

type Identification =
  | 'dci'
  | 'brand_name'
  | 'strength'
  | 'form'
  | 'presentation'
  | 'composition'
  | 'therapeutic_class'
  | 'manufacturer'
  | 'authorization_holder'
  | 'origin_country';

const identification: Record<Identification, Wording> = {
  dci: ['DCI', 'INN'],
  brand_name: ['Nom commercial', 'Brand name'],
  strength: ['Dosage', 'Strength'],
  form: ['Forme pharmaceutique', 'Dosage form'],
  presentation: ['Présentation', 'Pack'],
  composition: 'Composition',
  therapeutic_class: ['Classe thérapeutique', 'Therapeutic class'],
  manufacturer: ['Fabricant', 'Manufacturer'],
  authorization_holder: ["Titulaire de l'AMM", 'Licence holder'],
  origin_country: ['Pays de provenance', 'Country of origin'],
};

const medicalTopics: Record<MedicalTopic, Wording> = {
  description: 'Description',
  indications: 'Indications',
  administration: ["Mode d'administration", 'Administration'],
  dosage_reference: ['Posologie de référence', 'Reference dosage'],
  contraindications: ['Contre-indications', 'Contraindications'],
  precautions: ['Précautions', 'Precautions'],
  adverse_effects: ['Effets indésirables', 'Adverse effects'],
  interactions: 'Interactions',
  storage: ['Conservation', 'Storage'],
  warnings: ['Avertissements', 'Warnings'],
};

export function ProductSheet({ product }: { product: MedicineSheetRow }) {
  const pickLocalized = usePickLocalized();
  const { medical, notice } = product;
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: there is nothing else from which the keyboard could scroll
    <article tabIndex={0}>
      <SideBySide
        beside={
          <>
            <section className={styles.medical}>
              <SectionTitle title={pickLocalized('Informations médicales', 'Medical information')} />
              {!medical?.source && (
                <p className={styles.unverified}>
                  {pickLocalized(
                    "Aucune information médicale vérifiée n'est encore enregistrée pour ce produit. Référez-vous à la notice officielle.",
                    'No verified medical information yet for this product. Refer to the official leaflet.',
                  )}
                </p>
              )}
              <ProductValueRows labels={medicalTopics} values={medical ?? {}} />
              {medical?.source && (
                <p className={styles.small}>
                  {labelled(pickLocalized, 'Source', `${medical.source} (${medical.verified_on ?? ''})`)}
                </p>
              )}
            </section>
            {notice && <p className={styles.notice}>{notice}</p>}
          </>
        }
      >
        <div>
          <h2 className={styles.name}>{productDisplayName(product)}</h2>
          <p>{productDetailLine(pickLocalized, product)}</p>
          <p className={styles.small}>
            {labelled(pickLocalized, ['Code catalogue', 'Catalogue code'], product.code)}
          </p>
        </div>
        <RegulatoryCard product={product} />
        <EssentialMedicines entries={product.lnme ?? []} />

        <section>
          <SectionTitle title="Identification" />
          <ProductValueRows labels={identification} values={product} />
        </section>
      </SideBySide>
    </article>
  );
}

function RegulatoryCard({ product }: { product: MedicineSheetRow }) {
  const pickLocalized = usePickLocalized();
  const { rdc_status, rdc_amm_number, source, in_latest_source } = product;
  const [registered, expires] = [product.rdc_amm_registered_on, product.rdc_amm_expires_on];
  const retrieved = `${pickLocalized('consulté le', 'retrieved')} ${source?.retrieved_on ?? '—'}`;
  return (
    <div className={styles.regulatory} style={toneStyle(rdcStatusTone(rdc_status))}>
      <strong className={styles.status}>{rdcStatusLabel(pickLocalized, rdc_status)}</strong>
      {rdc_amm_number && <p>{labelled(pickLocalized, ['N° AMM', 'Licence no.'], rdc_amm_number)}</p>}
      {(registered || expires) && (
        <p>
          {registered ?? '—'} → {expires ?? '—'}
        </p>
      )}
      <p className={styles.small}>
        {labelled(
          pickLocalized,
          'Source',
          `${source?.name ?? '—'} — ${source?.reference ?? ''} (${retrieved})`,
        )}
      </p>
      {in_latest_source === false && (
        <p className={styles.missing}>
          {pickLocalized(
            'Absent de la dernière version du répertoire : statut à vérifier.',
            'Missing from the latest register version: check status.',
          )}
        </p>
      )}
    </div>
  );
}

function EssentialMedicines({ entries }: { entries: NonNullable<MedicineSheetRow['lnme']> }) {
  const pickLocalized = usePickLocalized();
  if (entries.length === 0) return null;
  return (
    <Card>
      <strong>
        {pickLocalized(
          'Liste nationale des médicaments essentiels (2020)',
          'National essential medicines list (2020)',
        )}
      </strong>
      <p className={styles.small}>
        {pickLocalized(
          'Le principe actif y figure (cela ne concerne pas la marque) :',
          'The active ingredient is listed (not the brand):',
        )}
      </p>
      {entries.map(({ id, strength, form, part }) => (
        <p key={id} className={styles.small}>
          • {[id, strength, form].filter(Boolean).join(' ')} (
          {part === 'CHILDREN' ? pickLocalized('enfants', 'children') : pickLocalized('adultes', 'adults')})
        </p>
      ))}
    </Card>
  );
}

function ProductValueRows<Name extends string>({
  labels,
  values,
}: {
  labels: Record<Name, Wording>;
  values: { readonly [Each in Name]?: string | null };
}) {
  const text = useWording();
  return Object.entries<Wording>(labels).map(([name, label]) => (
    <ProductValueRow key={name} label={text(label)} value={values[name as Name]} />
  ));
}

function ProductValueRow({ label, value }: { label: string; value: string | null | undefined }) {
  const pickLocalized = usePickLocalized();
  return (
    <p className={styles.value}>
      <strong>{label}</strong>
      {value?.trim() ? (
        <span>{value}</span>
      ) : (
        <span className={styles.small}>
          {pickLocalized('Information non vérifiée', 'Information not verified')}
        </span>
      )}
    </p>
  );
}
