/*
 * Builds what each kind of facility export says, as nested objects whose keys are the French
 * titles to print. exportContent is the way in: it picks the builder for the kind from
 * contentByKind and puts the facility's name and registration number in front. All builders are
 * called with the world, the organisation and the period, but only the periodic report uses the
 * period. The others describe the facility as it stands when they are called.
 */
import type { BedState } from '../../contract/facility/beds';
import type { ExportKind } from '../../contract/facility/exports';
import { isPeriodOver } from '../engine/at_work';
import type { World } from '../engine/world';
import { bedsOf } from '../facility/beds';
import { documentBoard } from '../facility/documents';
import { identityOf } from '../facility/facilities';
import { headOf, servicesOf } from '../facility/services';
import { isOpen } from '../facility/staff/engagement';
import { nameOf } from '../facility/staff/who';
import {
  approvals,
  documentStates,
  organisationTypes,
  serviceStates,
  staffCategories,
  staffStates,
} from './export_words';
import { frenchDay, type Period, previousPeriod } from './previous_period';
import { organisationReport } from './reports';

type Fact = string | number | null;
/** By the titles that are printed, in their order. */
export interface Content {
  /**
   * A title leads to a single fact, a section or the rows of a table. JavaScript keeps string keys
   * in the order they were added, except those that look like whole numbers, so a title such as
   * "2027" would jump to the front.
   */
  [title: string]: Fact | Content | Content[] | undefined;
}

function identitySheet({ tables, clock }: World, organisationId: string): Content {
  const organisation = tables.organisations.mustGet(organisationId);
  const identity = identityOf(organisation);
  return {
    Identification: {
      'Nom officiel': identity.legal_name,
      "Nom d'usage": identity.trade_name,
      Type: organisationTypes[organisation.type],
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

/**
 * A service without a head is still listed, with null for the person.
 */
const services = (world: World, organisationId: string): Content => ({
  Services: servicesOf(world.tables, organisationId).map((service) => ({
    Nom: service.name,
    Statut: serviceStates[service.status],
    Responsable: headOf(world, service)?.name ?? null,
    Horaires: service.openingHours,
    'Contact interne': service.internalContact,
    'Lits déclarés': service.declaredBeds,
  })),
});

/**
 * Sets the number of beds a service declares beside those registered one by one. A service that
 * declares 20 and has two occupied beds and one available shows 20, 3, 2 and 1. No declared number
 * counts as 0, so that the totals can be added up.
 */
function beds({ tables }: World, organisationId: string): Content {
  const perService = servicesOf(tables, organisationId).map((service) => {
    const states = bedsOf(tables, service.id).map(({ state }) => state);
    const count = (wanted: BedState) => states.filter((state) => state === wanted).length;
    return {
      Nom: service.name,
      'Lits déclarés': service.declaredBeds ?? 0,
      'Lits enregistrés': states.length,
      Occupés: count('OCCUPIED'),
      Disponibles: count('AVAILABLE'),
      Réservés: count('RESERVED'),
      'En nettoyage': count('CLEANING'),
      Indisponibles: count('UNAVAILABLE'),
    };
  });
  // The name is excluded by type because it is the one column that cannot be summed.
  const total = (column: Exclude<keyof (typeof perService)[number], 'Nom'>) =>
    perService.reduce((sum, row) => sum + row[column], 0);
  // Reserved, cleaning and unavailable beds appear only per service, so occupied and available
  // together can be fewer than the registered ones.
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

/**
 * A paper without an expiry date keeps null instead of being passed to the date formatter.
 */
const papers = (world: World, organisationId: string): Content => ({
  Pièces: documentBoard(world, organisationId).map((paper) => ({
    Nom: paper.label_fr,
    État: documentStates[paper.state],
    Numéro: paper.number,
    'Délivrée par': paper.issuing_authority,
    "Valable jusqu'au": paper.expires_on && frenchDay(paper.expires_on),
  })),
});

/** Whom the facility has declared, without those who were refused or have left. */
const staff =
  (title: 'Personnel' | 'Stagiaires') =>
  ({ tables, clock }: World, organisationId: string): Content => {
    // The title also chooses the people: trainees for "Stagiaires", everybody else for
    // "Personnel". Names are sorted by French rules, which place É with E and not after Z.
    const declared = tables.staffDeclarations
      .where(
        (each) =>
          each.organisationId === organisationId &&
          each.inTraining === (title === 'Stagiaires') &&
          isOpen(each) &&
          !isPeriodOver(clock, each),
      )
      .sort((one, other) => nameOf(one).localeCompare(nameOf(other), 'fr'));
    // Statuses come in the order of staffStates, and one that nobody has gets no line. With three
    // people in one status and one in another, there are two lines and then a total of 4. The
    // total is there even when it is 0.
    const perStatus = Object.entries(staffStates).flatMap(([status, label]) => {
      const count = declared.filter((each) => each.status === status).length;
      return count > 0 ? { Statut: label, Personnes: count } : [];
    });
    // Empty text becomes null, and an empty function title gives way to the name of the category.
    // Trainees get their training and supervisor where staff have their professional number.
    return {
      Effectif: [...perStatus, { Statut: 'Total', Personnes: declared.length }],
      [title]: declared.map((each) => ({
        Nom: nameOf(each),
        Fonction: each.function_title || staffCategories[each.category],
        Service: tables.departments.get(each.department_id)?.name ?? null,
        ...(title === 'Stagiaires'
          ? {
              Formation: each.training_program || null,
              'Établissement de formation': each.training_institution || null,
              Encadrement: tables.profiles.get(each.supervisor_user_id)?.fullName ?? null,
            }
          : { "N° d'ordre": each.professional_number || null }),
        Du: each.starts_on && frenchDay(each.starts_on),
        Au: each.ends_on && frenchDay(each.ends_on),
        Statut: staffStates[each.status],
      })),
    };
  };

/** Only what was counted over the period: how things stand today says nothing about it, and changes every hour. */
function periodicReport(world: World, organisationId: string, period: Period | null): Content {
  // Without a period there is nothing to count, so the document holds only the identification
  // added by exportContent.
  if (!period) return {};
  // Computed only to print its dates; the previous values themselves come with the indicators.
  const before = previousPeriod(period);
  const { indicators } = organisationReport(world, period, organisationId);
  const counted = (indicators ?? []).filter(({ scope }) => scope === 'period');
  return {
    Période: {
      Du: frenchDay(period.from),
      Au: frenchDay(period.to),
      'Période précédente': `du ${frenchDay(before.from)} au ${frenchDay(before.to)}`,
    },
    Chiffres: counted.map(({ label_fr, value, previous }) => ({
      Indicateur: label_fr,
      Valeur: value,
      'Période précédente': previous,
    })),
  };
}

/** What each document says about the facility now, by titles that are printed as they stand here. */
export const contentByKind: Record<
  ExportKind,
  (world: World, organisationId: string, period: Period | null) => Content
> = {
  IDENTITY_SHEET: identitySheet,
  SERVICES: services,
  STAFF_LIST: staff('Personnel'),
  DOCUMENTS_STATUS: papers,
  BEDS: beds,
  TRAINEESHIP: staff('Stagiaires'),
  PERIODIC_REPORT: periodicReport,
};

export function exportContent(
  world: World,
  { kind, organisationId }: { kind: ExportKind; organisationId: string },
  period: Period | null,
): Content {
  const { legal_name, registration_number } = identityOf(world.tables.organisations.mustGet(organisationId));
  // The builder's sections are spread last, so a section with the same title wins. The identity
  // sheet has its own, fuller "Identification", which replaces the short one but keeps its place
  // at the top.
  return {
    // Whoever gets the document reads nothing else about the facility.
    Identification: { 'Nom officiel': legal_name, "N° d'enregistrement": registration_number },
    ...contentByKind[kind](world, organisationId, period),
  };
}
