import type {
  CareTaskCategory,
  CareTaskEventAction,
  CareTaskPriority,
  CareTaskStatus,
} from '../../../../contract/workspace/tasks';
import { vocabulary } from '../../../core/text/vocabulary';

const careTaskStatuses = vocabulary<CareTaskStatus>(
  {
    PLANNED: ['Planifiée', 'Planned'],
    IN_PROGRESS: ['En cours', 'In progress'],
    DONE: ['Réalisée', 'Done'],
    NOT_DONE: ['Non réalisée', 'Not done'],
    CANCELLED: ['Annulée', 'Cancelled'],
  },
  'CANCELLED',
);
export const careTaskStatusLabel = careTaskStatuses.label;

export const careTaskPriorities = vocabulary<CareTaskPriority>(
  {
    ROUTINE: ['Normale', 'Routine', 'blue'],
    PRIORITY: ['Prioritaire', 'Priority', 'orange'],
    URGENT: ['Urgente', 'Urgent', 'red'],
  },
  'ROUTINE',
);
export const careTaskPriorityLabel = careTaskPriorities.label;

export const careTaskCategories = vocabulary<CareTaskCategory>(
  {
    CARE: ['Soin', 'Care'],
    MEDICATION: ['Médicament', 'Medication'],
    VITALS: ['Constantes', 'Vital signs'],
    OBSERVATION: ['Surveillance', 'Observation'],
    FOLLOW_UP: ['Suivi', 'Follow-up'],
    LAB: ['Laboratoire', 'Lab'],
    TRANSPORT: 'Transport',
    ADMIN: ['Administratif', 'Administrative'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);
export const careTaskCategoryLabel = careTaskCategories.label;

const careTaskEvents = vocabulary<CareTaskEventAction>(
  {
    CREATED: ['Créée', 'Created'],
    STATUS: ['Statut', 'Status'],
    COMMENT: ['Commentaire', 'Comment'],
    REASSIGNED: ['Réattribuée', 'Reassigned'],
    RESCHEDULED: ['Échéance modifiée', 'Rescheduled'],
    OVERDUE_NOTIFIED: ['Retard signalé', 'Overdue notified'],
    ESCALATED: ["Escaladée à l'auteur", 'Escalated to author'],
  },
  'ESCALATED',
);
export const careTaskEventLabel = careTaskEvents.label;
