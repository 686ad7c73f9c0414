/*
 * Holds the French and English words for the codes used in staff declarations, and the tones of
 * those codes that are shown in colour. Each `vocabulary` ties a set of codes from the contract to
 * its words; pages take its `options` for choices, `has` to check a value from outside, and
 * `label` or `tone` to show a code. Some vocabularies stay private and give out only these last
 * functions. Refusals by the backend get their sentences here too, so that the staff pages explain
 * them alike.
 */
import type {
  StaffCategory,
  StaffFilter,
  StaffRelation,
  StaffStatus,
} from '../../../../contract/facility/staff';
import type {
  AssignmentRow,
  EngagementStatus,
  MissingStaffField,
  StaffAction,
  StaffDocumentState,
} from '../../../../contract/facility/staff_declarations';
import { refusalSentences } from '../../../core/errors/refusal';
import type { PickLocalized } from '../../../core/text/language';
import { vocabulary } from '../../../core/text/vocabulary';

/**
 * The keys are the codes that the backend is asked with, as in the register's `p_category`, so
 * they can't be renamed here alone. The last argument names the entry that stands in for a code
 * outside the list.
 */
export const staffCategories = vocabulary<StaffCategory>(
  {
    GENERAL_PRACTITIONER: ['Médecin généraliste', 'General practitioner'],
    SPECIALIST: ['Médecin spécialiste', 'Specialist doctor'],
    NURSE: ['Infirmier / infirmière', 'Nurse'],
    MIDWIFE: ['Sage-femme', 'Midwife'],
    LAB: ['Laborantin / biologiste', 'Lab technician / biologist'],
    PHARMACIST: ['Pharmacien', 'Pharmacist'],
    TECHNICIAN: ['Technicien / autre professionnel de santé', 'Technician / other health professional'],
    INTERN: ['Interne', 'Intern'],
    RESIDENT: ['Résident', 'Resident'],
    TRAINEE: ['Stagiaire', 'Trainee'],
    ADMIN: ['Personnel administratif et technique', 'Administrative and technical staff'],
    OTHER: ['Autre catégorie', 'Other category'],
  },
  'OTHER',
);

/**
 * `TRAINEE`, `INTERN` and `RESIDENT` are also categories, yet the two sets are separate: a
 * category says what someone does, a relation how she is bound to the facility. A document rule
 * can name both.
 */
export const staffRelations = vocabulary<StaffRelation>(
  {
    EMPLOYEE: ['Employé', 'Employee'],
    CONTRACTOR: ['Prestataire', 'Contractor'],
    TRAINEE: ['Stagiaire', 'Trainee'],
    INTERN: ['Interne', 'Intern'],
    RESIDENT: ['Résident', 'Resident'],
    VOLUNTEER: ['Bénévole autorisé', 'Authorised volunteer'],
    OTHER: ['Autre', 'Other'],
  },
  'OTHER',
);

/**
 * These are the register's filters and not the statuses of a declaration: `OPEN` and `PENDING` are
 * no status, and `DRAFT` or `SUBMITTED` is no filter. The register drops a value that `has`
 * doesn't know, and relies on its own `ALL` not being listed here.
 */
export const staffFilters = vocabulary<StaffFilter>({
  OPEN: ['En cours de déclaration', 'Being declared'],
  PENDING: ['À vérifier', 'To review'],
  APPROVED: ['Approuvé', 'Approved'],
  SUSPENDED: ['Suspendu', 'Suspended'],
  ENDED: ['Terminé / départ', 'Ended / left'],
  REJECTED: ['Refusé', 'Rejected'],
});

/**
 * The third entry is the tone of a row. Orange marks the two statuses in which something is still
 * to be supplied, `INCOMPLETE` and `INFO_REQUESTED`, and teal is kept for `APPROVED`.
 */
const staffStatuses = vocabulary<StaffStatus>(
  {
    DRAFT: ['Brouillon', 'Draft', 'blue'],
    INCOMPLETE: ['À compléter', 'To complete', 'orange'],
    SUBMITTED: ['Soumis', 'Submitted', 'blue'],
    UNDER_REVIEW: ['En vérification', 'Under review', 'blue'],
    INFO_REQUESTED: ['Complément demandé', 'Information requested', 'orange'],
    APPROVED: ['Approuvé', 'Approved', 'teal'],
    REJECTED: ['Refusé', 'Rejected', 'red'],
    SUSPENDED: ['Suspendu', 'Suspended', 'red'],
    ENDED: ['Terminé / départ', 'Ended / left', 'grey'],
  },
  ['Terminé / départ', 'Ended / left', 'blue'],
);

/**
 * Speaks of a single paper, not of the declaration, and the tones differ accordingly:
 * `UNDER_REVIEW` is orange here and blue there. Teal is left to `ACCEPTED` alone, and grey to a
 * paper that another has replaced.
 */
const staffDocumentStates = vocabulary<StaffDocumentState>({
  MISSING: ['Manquant', 'Missing', 'red'],
  TO_VERIFY: ['À vérifier', 'To verify', 'orange'],
  ACCEPTED: ['Accepté', 'Accepted', 'teal'],
  REJECTED: ['Refusé', 'Rejected', 'red'],
  EXPIRED: ['Expiré', 'Expired', 'red'],
  REPLACED: ['Remplacé', 'Replaced', 'grey'],
  UNDER_REVIEW: ['En vérification', 'Under review', 'orange'],
  TO_RENEW: ['À renouveler', 'To renew', 'orange'],
  CORRECTIONS_REQUIRED: ['Corrections demandées', 'Corrections required', 'red'],
  SUBMITTED: ['Reçu', 'Received', 'orange'],
});

/**
 * A kind that isn't listed falls back to the general word "Movement".
 */
export const movementKinds = vocabulary<AssignmentRow['kind']>(
  {
    TRANSFER: ['Changement de service', 'Department change'],
    FUNCTION_CHANGE: ['Changement de fonction', 'Function change'],
    RENEWAL: ['Renouvellement / prolongation', 'Renewal / extension'],
    ASSIGNMENT: ['Affectation', 'Assignment'],
  },
  ['Mouvement', 'Movement'],
);

/**
 * Names steps that were taken, not states, which is why `REACTIVATED` or `MOVED` has no
 * counterpart among the statuses. The French agrees with "déclaration" or "pièce", so `APPROVED`
 * is "Approuvée" here but "Approuvé" as a status; the two can't share their words.
 */
export const staffActions = vocabulary<StaffAction>(
  {
    CREATED: ['Déclaration créée', 'Declaration created'],
    CHANGED: ['Déclaration modifiée', 'Declaration changed'],
    SUBMITTED: ['Soumise', 'Submitted'],
    SUBMITTED_WITH_EXCEPTION: ['Soumise avec exception', 'Submitted with an exception'],
    UNDER_REVIEW: ['Prise en vérification', 'Review started'],
    APPROVED: ['Approuvée', 'Approved'],
    INFO_REQUESTED: ['Complément demandé', 'Information requested'],
    REJECTED: ['Refusée', 'Rejected'],
    SUSPENDED: ['Suspendue', 'Suspended'],
    REACTIVATED: ['Réactivée', 'Reactivated'],
    ENDED: ['Départ enregistré', 'Departure recorded'],
    MOVED: ['Mouvement enregistré', 'Movement recorded'],
    TRAINEESHIP_CLOSED: ['Stage clôturé', 'Traineeship closed'],
    DOCUMENT_ADDED: ['Pièce déposée', 'Document uploaded'],
    DOCUMENT_ACCEPTED: ['Pièce acceptée', 'Document accepted'],
    DOCUMENT_REJECTED: ['Pièce refusée', 'Document rejected'],
    ACCOUNT_LINKED: ['Compte rattaché', 'Account linked'],
    INVITATION_ACCEPTED: ['Invitation acceptée', 'Invitation accepted'],
    INVITATION_DECLINED: ['Rattachement refusé par la personne', 'Engagement declined by the person'],
  },
  ['Autre étape', 'Other step'],
);

/** What the person says to the engagement. */
export const engagementStatuses = vocabulary<EngagementStatus>(
  {
    CONFIRMED: ['oui', 'yes'],
    PENDING: ['pas encore', 'not yet'],
    ENDED: ['terminé', 'ended'],
  },
  ['non', 'no'],
);

/**
 * Not every key is a field left empty: `supervisor_not_in_staff` stands for a supervisor who was
 * given but isn't attached to the facility.
 */
const missingStaffFields = vocabulary<MissingStaffField>({
  category_other: ['catégorie (préciser)', 'category (specify)'],
  specialty: ['spécialité', 'specialty'],
  supervisor_user_id: ['superviseur', 'supervisor'],
  supervisor_not_in_staff: [
    "superviseur non rattaché à l'établissement",
    'supervisor not attached to the facility',
  ],
  ends_on: ['date de fin', 'end date'],
  training_institution: ['établissement de formation', 'training institution'],
  department_id: ["service d'affectation", 'department'],
});

/**
 * The functions below are taken off their vocabulary and called on their own, with `pickLocalized`
 * and a code, so they must work without `this`.
 */
export const { label: staffCategoryLabel } = staffCategories;
export const { label: staffRelationLabel } = staffRelations;
/**
 * Label and tone come from the same entry, so a status and its colour can't drift apart.
 */
export const { label: declarationStatusLabel, tone: declarationStatusColor } = staffStatuses;
export const { label: documentStateLabel, tone: documentStateColor } = staffDocumentStates;
export const { label: submissionFieldLabel } = missingStaffFields;

/** What a declaration's page says when the backend refuses. */
export const explainStaffRefusal = refusalSentences({
  ALREADY_DECIDED: [
    'Cette déclaration a changé entre-temps. Relisez-la.',
    'This declaration has changed meanwhile. Read it again.',
  ],
  ALREADY_LINKED: [
    'Ce compte est déjà rattaché à cet établissement par une autre déclaration.',
    'This account is already linked to this facility by another declaration.',
  ],
  REASON_REQUIRED: ['Indiquez le motif.', 'Give the reason.'],
  INVALID_PHONE: [
    'Numéro de téléphone invalide : corrigez-le, ou laissez le champ vide.',
    'Invalid phone number: correct it, or leave the field empty.',
  ],
});

/**
 * Writes the count as it is, 2 giving "2 mandatory document(s) missing" and 0 giving "0 mandatory
 * document(s) missing". Callers have to leave it out at 0 themselves, as the register's rows do.
 */
export const missingPapersText = (pickLocalized: PickLocalized, count: number): string =>
  `${count} ${pickLocalized('pièce(s) obligatoire(s) manquante(s)', 'mandatory document(s) missing')}`;
