import type {
  PrehospitalRecordKind,
  TransportPriority,
  TransportStatus,
  VehicleLevel,
  VehicleStatus,
} from '../../../contract/transport';
import { toAppError } from '../../core/errors/app_error';
import { type Explain, refusalSentences } from '../../core/errors/refusal';
import { vocabulary } from '../../core/text/vocabulary';

const statuses = vocabulary<TransportStatus>(
  {
    REQUESTED: ['Demande reçue', 'Request received'],
    AWAITING_REGULATION: ['En attente de régulation', 'Awaiting regulation'],
    ASSIGNED: ['Mission affectée', 'Assigned'],
    EN_ROUTE: ['Équipe en route', 'Crew en route'],
    ON_SCENE: ['Arrivée sur place', 'On scene'],
    PATIENT_ON_BOARD: ['Patient pris en charge', 'Patient on board'],
    IN_TRANSPORT: ['Transport en cours', 'In transport'],
    HANDED_OVER: ["Patient remis à l'établissement", 'Handed over'],
    COMPLETED: ['Mission terminée', 'Completed'],
    CANCELLED: ['Mission annulée', 'Cancelled'],
  },
  'CANCELLED',
);

export const transportStatusLabel = statuses.label;

export const transportPriorities = vocabulary<TransportPriority>(
  {
    IMMEDIATE: ['Immédiate', 'Immediate', 'red'],
    URGENT: ['Urgente', 'Urgent', 'orange'],
    SCHEDULED: ['Programmée', 'Scheduled', 'blue'],
  },
  'SCHEDULED',
);

export const transportPriorityLabel = transportPriorities.label;

export const vehicleLevels = vocabulary<VehicleLevel>({
  BASIC: ['Équipement de base', 'Basic equipment'],
  ADVANCED: ['Équipement avancé', 'Advanced equipment'],
  TRANSPORT_ONLY: ['Transport simple', 'Transport only'],
  OTHER: ['Autre', 'Other'],
});

export const vehicleStatuses = vocabulary<VehicleStatus>(
  {
    AVAILABLE: ['Disponible', 'Available', 'teal'],
    ON_MISSION: ['En mission', 'On mission', 'orange'],
    OUT_OF_SERVICE: ['Hors service', 'Out of service', 'grey'],
  },
  'OUT_OF_SERVICE',
);

export const recordKinds = vocabulary<PrehospitalRecordKind>({
  INITIAL: ['Observations initiales', 'Initial observations'],
  VITALS: ['Constantes', 'Vital signs'],
  CARE: ['Soins réalisés', 'Care given'],
  CHANGE: ['Changement observé', 'Change observed'],
  INCIDENT: 'Incident',
  HANDOVER_INFO: ["Information pour l'établissement", 'Information for the facility'],
});

const explainRefusal = refusalSentences({
  NOT_ALLOWED: [
    'La mission ou le véhicule a changé entre-temps : regardez où on en est.',
    'The mission or the vehicle has changed meanwhile: see where things stand.',
  ],
  ALREADY_EXISTS: ['Ce véhicule est déjà enregistré.', 'This vehicle is already registered.'],
});

/** Whether a request without an answer has arrived, only the next try can tell; it looks before it sends. */
export const explainTransport: Explain = (failure) =>
  toAppError(failure).kind === 'network'
    ? [
        "Pas envoyé : connexion impossible. Rien n'est perdu, réessayez : il n'y aura pas de doublon.",
        'Not sent: unable to connect. Nothing is lost, try again: there will be no duplicate.',
      ]
    : explainRefusal(failure);
