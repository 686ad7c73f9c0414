import type { MedicalInformationRow, MedicalTopic } from '../../contract/pharmacy/registry';

/** What the registry has verified, by active ingredient; most products have nothing yet. */
const medicalInformation: Record<string, Partial<Record<MedicalTopic, string>>> = {
  Paracétamol: {
    description: 'Calme la douleur et fait baisser la fièvre.',
    indications: 'Douleurs légères à modérées, fièvre.',
    administration: 'Avec un peu d’eau, pendant ou en dehors des repas.',
    dosage_reference:
      'Adulte : 500 mg à 1 g par prise, 4 à 6 heures entre deux prises, 4 g par jour au plus. Enfant : 15 mg/kg par prise, 60 mg/kg par jour au plus.',
    contraindications: 'Maladie grave du foie, allergie au paracétamol.',
    precautions: 'Moins de 3 g par jour en cas de dénutrition, d’alcoolisme ou de faible poids.',
    adverse_effects: 'Rares aux doses usuelles ; une dose trop forte détruit le foie.',
    interactions: 'À forte dose, peut renforcer l’effet des anticoagulants oraux.',
    storage: 'À l’abri de la chaleur et de l’humidité.',
    warnings: 'D’autres médicaments en contiennent : additionner les doses.',
  },
  Amoxicilline: {
    description: 'Antibiotique de la famille des pénicillines.',
    indications:
      'Infections des voies respiratoires, des oreilles et des voies urinaires à germes sensibles.',
    dosage_reference: 'Adulte : 500 mg à 1 g, 2 à 3 fois par jour. Enfant : 50 à 100 mg/kg par jour.',
    contraindications: 'Allergie aux pénicillines.',
    adverse_effects: 'Diarrhée, nausées, éruption cutanée ; rarement une allergie grave.',
    warnings: 'Prendre le traitement jusqu’au bout, même si les signes disparaissent.',
  },
  'Artéméther + luméfantrine': {
    description: 'Association contre le paludisme simple.',
    indications: 'Paludisme simple à Plasmodium falciparum.',
    administration: 'Avec un repas ou du lait. Reprendre la dose vomie dans l’heure.',
    dosage_reference: 'Selon le poids, 6 prises en 3 jours ; à partir de 35 kg, 4 comprimés par prise.',
    precautions: 'Troubles du rythme cardiaque.',
    adverse_effects: 'Maux de tête, vertiges, perte d’appétit.',
  },
  Amlodipine: {
    description: 'Détend les vaisseaux et fait baisser la tension.',
    indications: 'Hypertension artérielle, angine de poitrine stable.',
    dosage_reference: 'Adulte : 5 mg une fois par jour, 10 mg au plus.',
    contraindications: 'État de choc, rétrécissement aortique serré.',
    adverse_effects: 'Chevilles gonflées, maux de tête, bouffées de chaleur.',
  },
  Metformine: {
    description: 'Fait baisser la glycémie.',
    indications: 'Diabète de type 2.',
    administration: 'Pendant ou à la fin du repas.',
    dosage_reference: 'Adulte : 500 mg 2 fois par jour, à augmenter par paliers.',
    contraindications: 'Insuffisance rénale sévère, acidose.',
    adverse_effects: 'Troubles digestifs, surtout au début.',
  },
};

export function medicalInformationOn(dci: string | null, verifiedOn: string): MedicalInformationRow | null {
  const known = medicalInformation[dci ?? ''];
  if (!known) return null;
  const topic = (name: MedicalTopic) => known[name] ?? null;
  return {
    description: topic('description'),
    indications: topic('indications'),
    administration: topic('administration'),
    dosage_reference: topic('dosage_reference'),
    contraindications: topic('contraindications'),
    precautions: topic('precautions'),
    adverse_effects: topic('adverse_effects'),
    interactions: topic('interactions'),
    storage: topic('storage'),
    warnings: topic('warnings'),
    source: 'Fiche vérifiée par un pharmacien du registre',
    verified_on: verifiedOn,
  };
}
