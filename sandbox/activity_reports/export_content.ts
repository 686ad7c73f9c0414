import type { BedState } from '../../contract/facility/beds';
import type { FacilityDocumentState } from '../../contract/facility/documents';
import type { ExportKind } from '../../contract/facility/exports';
import type { FacilityServiceStatus } from '../../contract/facility/services';
import type { OrganisationType, VerificationStatus } from '../account/provider_tables';
import type { World } from '../engine/world';
import { bedsOf } from '../facility/beds';
import { documentBoard } from '../facility/documents';
import { identityOf } from '../facility/facilities';
import { servicesOf } from '../facility/services';
import { frenchDay, type Period } from './previous_period';
import { organisationReport } from './reports';

type Content = Record<string, unknown>;

const types: Record<OrganisationType, string> = {
  HOSPITAL: 'Hôpital',
  CLINIC: 'Clinique',
  HEALTH_CENTER: 'Centre de santé',
  PHARMACY: 'Pharmacie',
  LABORATORY: 'Laboratoire',
  IMAGING_CENTER: "Centre d'imagerie",
  AMBULANCE_SERVICE: "Service d'ambulances",
  INSURANCE: 'Assurance',
  MUTUAL: 'Mutuelle',
};

const approvals: Record<VerificationStatus, string> = {
  PENDING: 'Dossier commencé',
  DOCUMENTS_SUBMITTED: 'Pièces déposées',
  UNDER_REVIEW: 'En vérification',
  CORRECTIONS_REQUIRED: 'Corrections demandées',
  VERIFIED: 'Vérifié',
  REJECTED: 'Refusé',
  SUSPENDED: 'Suspendu',
  REVOKED: 'Retiré',
  EXPIRED: 'Expiré',
};

const serviceStates: Record<FacilityServiceStatus, string> = {
  ACTIVE: 'Actif',
  TEMPORARILY_CLOSED: 'Fermé temporairement',
  IN_PREPARATION: 'En préparation',
  UNAVAILABLE: 'Indisponible',
};

const documentStates: Record<FacilityDocumentState, string> = {
  MISSING: 'Manquante',
  SUBMITTED: 'Déposée',
  UNDER_REVIEW: 'En vérification',
  ACCEPTED: 'Acceptée',
  REJECTED: 'Refusée',
  CORRECTIONS_REQUIRED: 'Corrections demandées',
  EXPIRED: 'Expirée',
  TO_RENEW: 'À renouveler',
};

function identitySheet({ tables, clock }: World, organisationId: string): Content {
  const organisation = tables.organisations.mustGet(organisationId);
  const identity = identityOf(organisation);
  return {
    Identification: {
      'Nom officiel': identity.legal_name,
      "Nom d'usage": identity.trade_name,
      Type: types[organisation.type],
      "N° d'enregistrement": identity.registration_number,
      'Identifiant interne': identity.internal_code,
      'Statut dans Tuvela': approvals[organisation.status],
      'Inscrit le': frenchDay(clock.dayOf(identity.created_at)),
    },
    'Adresse et contacts': {
      Province: identity.province,
      'Ville ou territoire': identity.city,
      Adresse: identity.address,
      Téléphone: identity.phone,
      'E-mail': identity.email,
      Horaires: identity.opening_hours,
    },
  };
}

const services = ({ tables }: World, organisationId: string): Content => ({
  Services: servicesOf(tables, organisationId).map((service) => ({
    Service: service.name,
    Statut: serviceStates[service.status],
    Responsable: tables.profiles.get(service.headUserId)?.fullName,
    Horaires: service.openingHours,
    'Contact interne': service.internalContact,
    'Lits déclarés': service.declaredBeds,
  })),
});

function beds({ tables }: World, organisationId: string): Content {
  const perService = servicesOf(tables, organisationId).map((service) => {
    const states = bedsOf(tables, service.id).map(({ state }) => state);
    const count = (wanted: BedState) => states.filter((state) => state === wanted).length;
    return {
      Service: service.name,
      'Lits déclarés': service.declaredBeds ?? 0,
      'Lits enregistrés': states.length,
      Occupés: count('OCCUPIED'),
      Disponibles: count('AVAILABLE'),
      Réservés: count('RESERVED'),
      'En nettoyage': count('CLEANING'),
      Indisponibles: count('UNAVAILABLE'),
    };
  });
  const total = (column: Exclude<keyof (typeof perService)[number], 'Service'>) =>
    perService.reduce((sum, row) => sum + row[column], 0);
  return {
    Total: {
      'Lits déclarés': total('Lits déclarés'),
      'Lits enregistrés': total('Lits enregistrés'),
      Occupés: total('Occupés'),
      Disponibles: total('Disponibles'),
    },
    'Lits par service': perService,
  };
}

const papers = (world: World, organisationId: string): Content => ({
  Pièces: documentBoard(world, organisationId).map((paper) => ({
    Pièce: paper.label_fr,
    État: documentStates[paper.state],
    Numéro: paper.number,
    'Délivrée par': paper.issuing_authority,
    'Valable jusqu’au': paper.expires_on && frenchDay(paper.expires_on),
  })),
});

/** Who works there, and whether in training. */
const staff =
  (title: string, areTrainees: boolean) =>
  ({ tables, clock }: World, organisationId: string): Content => ({
    [title]: areTrainees
      ? []
      : tables.affiliations
          .where((each) => each.organisationId === organisationId && each.status === 'CONFIRMED')
          .map(({ userId, departmentId, functionTitle, createdAt }) => ({
            Nom: tables.profiles.get(userId)?.fullName,
            Fonction: functionTitle,
            Service: tables.departments.get(departmentId)?.name,
            "N° d'ordre": tables.professionals.get(userId)?.licenseNumber,
            Depuis: frenchDay(clock.dayOf(createdAt)),
          })),
  });

function periodicReport(world: World, organisationId: string, period: Period | null): Content {
  if (!period) return {};
  const { indicators: all, limits } = organisationReport(world, period, organisationId);
  // The document would count itself.
  const indicators = (all ?? []).filter(({ code }) => code !== 'x_to_validate');
  return {
    Période: { Du: frenchDay(period.from), Au: frenchDay(period.to) },
    Indicateurs: Object.fromEntries(indicators.map(({ label_fr, value }) => [label_fr, value])),
    'Période précédente': Object.fromEntries(
      indicators.flatMap(({ label_fr, scope, previous }) =>
        scope === 'period' ? [[label_fr, previous]] : [],
      ),
    ),
    'Limites des données': limits,
  };
}

/** What each document says about the facility now, by titles that are printed as they stand here. */
export const exportContent: Record<
  ExportKind,
  (world: World, organisationId: string, period: Period | null) => Content
> = {
  IDENTITY_SHEET: identitySheet,
  SERVICES: services,
  STAFF_LIST: staff('Personnel', false),
  DOCUMENTS_STATUS: papers,
  BEDS: beds,
  TRAINEESHIP: staff('Stagiaires', true),
  PERIODIC_REPORT: periodicReport,
};
