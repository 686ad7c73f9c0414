import type { BedState } from '../../contract/facility/beds';
import type { ExportKind } from '../../contract/facility/exports';
import type { World } from '../engine/world';
import { bedsOf } from '../facility/beds';
import { documentBoard } from '../facility/documents';
import { identityOf } from '../facility/facilities';
import { servicesOf } from '../facility/services';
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

type Content = Record<string, unknown>;

/** Each under its name, as a part of the document with a title of its own; a second one of that name keeps its place. */
function byName(parts: [name: string, content: unknown][]): Content {
  const named = new Map<string, unknown>();
  for (const [name, content] of parts) {
    let title = name;
    for (let number = 2; named.has(title); number++) title = `${name} (${number})`;
    named.set(title, content);
  }
  return Object.fromEntries(named);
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

const services = ({ tables }: World, organisationId: string): Content => ({
  Services: byName(
    servicesOf(tables, organisationId).map((service) => [
      service.name,
      {
        Statut: serviceStates[service.status],
        Responsable: tables.profiles.get(service.headUserId)?.fullName ?? null,
        Horaires: service.openingHours,
        'Contact interne': service.internalContact,
        'Lits déclarés': service.declaredBeds,
      },
    ]),
  ),
});

function beds({ tables }: World, organisationId: string): Content {
  const services = servicesOf(tables, organisationId);
  const perService = services.map((service) => {
    const states = bedsOf(tables, service.id).map(({ state }) => state);
    const count = (wanted: BedState) => states.filter((state) => state === wanted).length;
    return {
      'Lits déclarés': service.declaredBeds ?? 0,
      'Lits enregistrés': states.length,
      Occupés: count('OCCUPIED'),
      Disponibles: count('AVAILABLE'),
      Réservés: count('RESERVED'),
      'En nettoyage': count('CLEANING'),
      Indisponibles: count('UNAVAILABLE'),
    };
  });
  const total = (column: keyof (typeof perService)[number]) =>
    perService.reduce((sum, row) => sum + row[column], 0);
  return {
    Total: {
      'Lits déclarés': total('Lits déclarés'),
      'Lits enregistrés': total('Lits enregistrés'),
      Occupés: total('Occupés'),
      Disponibles: total('Disponibles'),
    },
    'Lits par service': byName(services.map(({ name }, index) => [name, perService[index]])),
  };
}

const papers = (world: World, organisationId: string): Content => ({
  Pièces: byName(
    documentBoard(world, organisationId).map((paper) => [
      paper.label_fr,
      {
        État: documentStates[paper.state],
        Numéro: paper.number,
        'Délivrée par': paper.issuing_authority,
        "Valable jusqu'au": paper.expires_on && frenchDay(paper.expires_on),
      },
    ]),
  ),
});

/** Everybody whom the facility has declared, each under her name. */
const staff =
  (title: string, areTrainees: boolean) =>
  ({ tables }: World, organisationId: string): Content => {
    const declared = tables.staffDeclarations.where(
      (each) => each.organisationId === organisationId && each.inTraining === areTrainees,
    );
    const sheets = declared.map((each) => [
      `${nameOf(each)} (${each.reference})`,
      {
        Fonction: each.function_title || staffCategories[each.category],
        Service: tables.departments.get(each.department_id)?.name ?? null,
        Statut: staffStates[each.status],
        ...(areTrainees
          ? { Établissement: each.training_institution || null, Formation: each.training_program || null }
          : { "N° d'ordre": each.professional_number || null }),
        Encadrement: tables.profiles.get(each.supervisor_user_id)?.fullName ?? null,
        Du: each.starts_on && frenchDay(each.starts_on),
        Au: each.ends_on && frenchDay(each.ends_on),
      },
    ]);
    return { Total: { [title]: declared.length }, [title]: Object.fromEntries(sheets) };
  };

/** Only what was counted over the period: how things stand today says nothing about it, and changes every hour. */
function periodicReport(world: World, organisationId: string, period: Period | null): Content {
  if (!period) return {};
  const before = previousPeriod(period);
  const { indicators } = organisationReport(world, period, organisationId);
  const counted = (indicators ?? []).filter(({ scope }) => scope === 'period');
  return {
    Période: { Du: frenchDay(period.from), Au: frenchDay(period.to) },
    Chiffres: Object.fromEntries(counted.map(({ label_fr, value }) => [label_fr, value])),
    [`Chiffres du ${frenchDay(before.from)} au ${frenchDay(before.to)}`]: Object.fromEntries(
      counted.map(({ label_fr, previous }) => [label_fr, previous]),
    ),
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
