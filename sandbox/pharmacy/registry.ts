import type { MedicineRow, RegistryProcedures } from '../../contract/pharmacy/registry';
import type { Implementation } from '../engine/implementation';
import { Refusal } from '../engine/refusal';
import { plainText } from '../geo/zones/plain_text';
import type { Tables } from '../tables';
import { medicalInformationOn } from './medical_information';
import type { MedicineProduct } from './tables';

const medicineRow = (product: MedicineProduct): MedicineRow => ({
  id: product.id,
  brand_name: product.brandName,
  dci: product.dci,
  strength: product.strength,
  form: product.form,
  route: product.route,
  presentation: product.presentation,
  rdc_status: product.rdcStatus,
  product_kind: product.kind,
  lnme_dci: product.essentialSection !== null,
});

const saidOf = ({ brandName, dci, strength, form, rdcAmmNumber, code }: MedicineProduct): string =>
  plainText([brandName, dci, strength, form, rdcAmmNumber, code].join(' '));

/** Products that hold every word; those whose name begins with what was typed come first. */
function findProducts({ medicineProducts }: Tables, typed: string): Readonly<MedicineProduct>[] {
  const text = plainText(typed);
  const words = text.split(' ').filter(Boolean);
  const rank = ({ brandName, dci }: MedicineProduct) =>
    [dci, brandName].some((name) => plainText(name ?? '').startsWith(text)) ? 0 : 1;
  const nameOf = ({ dci, brandName }: MedicineProduct) => dci ?? brandName ?? '';
  return medicineProducts
    .where((product) => {
      const said = saidOf(product);
      return words.every((word) => said.includes(word));
    })
    .sort((one, other) => rank(one) - rank(other) || nameOf(one).localeCompare(nameOf(other), 'fr'));
}

const childrensForm = /sirop|suspension buvable|dispersible|suppositoire/i;

const essentialEntries = ({ medicineProducts }: Tables, { dci, essentialSection }: MedicineProduct) =>
  medicineProducts
    .where((product) => essentialSection !== null && product.dci === dci)
    .map(({ strength, form }, index) => ({
      id: `${essentialSection}.${index + 1}`,
      strength,
      form,
      part: childrensForm.test(form ?? '') ? 'CHILDREN' : 'ADULTS',
    }));

export const registryProcedures: Implementation<RegistryProcedures> = {
  medicine_filters(_params, caller, { medicineProducts }) {
    caller.mustBeSignedIn();
    const forms = new Set(medicineProducts.all().flatMap(({ form }) => form ?? []));
    return {
      forms: [...forms].sort((one, other) => one.localeCompare(other, 'fr')).map((form) => ({ form })),
    };
  },

  medicine_search(asked, caller, tables) {
    const userId = caller.mustBeSignedIn();
    const found = findProducts(tables, asked.p_q).filter(
      ({ form, kind, therapeuticClass, rdcStatus }) =>
        (asked.p_form === null || form === asked.p_form) &&
        (asked.p_kind === null || kind === asked.p_kind) &&
        (asked.p_class === null || therapeuticClass === asked.p_class) &&
        (!asked.p_only_valid || rdcStatus === 'AMM_VALID'),
    );
    const isEnglish = tables.profiles.get(userId)?.locale === 'en';
    const hint = isEnglish
      ? 'No product matches. Check the spelling, or search with the active ingredient.'
      : "Aucun produit ne correspond. Vérifiez l'orthographe ou cherchez par la DCI.";
    return {
      items: found.slice(asked.p_offset, asked.p_offset + asked.p_limit).map(medicineRow),
      total: found.length,
      hint: found.length === 0 ? hint : null,
    };
  },

  medicine_detail({ p_id }, caller, tables, { clock }) {
    caller.mustBeSignedIn();
    const product = tables.medicineProducts.get(p_id);
    if (!product) throw new Refusal('CATALOG_ITEM_NOT_FOUND');
    const { rdcStatus, dci, strength, manufacturer } = product;
    return {
      ...medicineRow(product),
      code: product.code,
      rdc_amm_number: product.rdcAmmNumber,
      rdc_amm_registered_on: product.rdcAmmRegisteredOn,
      rdc_amm_expires_on: product.rdcAmmExpiresOn,
      source:
        rdcStatus === 'UNVERIFIED'
          ? null
          : {
              name: 'Répertoire national des AMM',
              reference: `Édition ${clock.today().slice(0, 4)}`,
              retrieved_on: clock.today({ days: -20 }),
            },
      in_latest_source: rdcStatus === 'UNVERIFIED' ? null : rdcStatus !== 'WITHDRAWN',
      lnme: essentialEntries(tables, product),
      composition: dci && strength ? `${dci} ${strength}` : null,
      therapeutic_class: product.therapeuticClass,
      manufacturer,
      authorization_holder: rdcStatus === 'AMM_VALID' ? manufacturer : null,
      origin_country: manufacturer === 'Elonga Génériques' ? 'République démocratique du Congo' : null,
      medical: medicalInformationOn(dci, clock.today({ days: -120 })),
      notice: 'Ces informations ne remplacent pas la notice officielle du produit.',
    };
  },

  medicine_request_add({ p: product, p_sources: sources, p_org: organisationId }, caller, tables, { clock }) {
    const requesterUserId = caller.mustBeSignedIn();
    if (organisationId) caller.mustWorkAt(organisationId);
    tables.medicineAdditions.insert({
      requesterUserId,
      organisationId,
      product,
      sources,
      status: 'REQUESTED',
      createdAt: clock.now(),
    });
    return null;
  },
};
