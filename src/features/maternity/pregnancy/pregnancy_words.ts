import type {
  DeliveryMode,
  DueDateMethod,
  LabourObservationKind,
  NewbornSex,
  PregnancyGap,
} from '../../../../contract/maternity/pregnancies';
import { vocabulary } from '../../../core/text/vocabulary';

export const pregnancyStatuses = vocabulary(
  {
    ONGOING: ['Grossesse en cours', 'Ongoing pregnancy'],
    DELIVERED: ['Accouchement enregistré', 'Delivered'],
  },
  ['Grossesse terminée', 'Pregnancy ended'],
);

/** How a due date was found, for a choice. */
export const dueDateMethods = vocabulary<DueDateMethod>({
  LMP: ['Date prévue : par les dernières règles', 'Due date: from last period'],
  ULTRASOUND: ['Date prévue : échographie', 'Due date: ultrasound'],
  CLINICAL: ['Date prévue : examen clinique', 'Due date: clinical'],
  OTHER: ['Autre méthode', 'Other method'],
});

/** The same behind the date itself. */
export const dueDateSources = vocabulary<DueDateMethod>({
  LMP: ['par les dernières règles', 'from last period'],
  ULTRASOUND: ['échographie', 'ultrasound'],
  CLINICAL: ['examen clinique', 'clinical'],
  OTHER: ['autre méthode', 'other method'],
});

/** What a record lacks, and what is overdue. */
export const { label: pregnancyGapLabel } = vocabulary<PregnancyGap>({
  LMP_DATE: ['Date des dernières règles', 'Last menstrual period'],
  EDD: ["Date prévue d'accouchement", 'Due date'],
  GRAVIDA: ['Gestité / parité', 'Gravida / para'],
  NO_PRENATAL_VISIT: ['Aucune consultation prénatale', 'No prenatal visit'],
  NEXT_VISIT_PASSED: ['Date de prochaine consultation dépassée', 'Next visit date passed'],
  NO_POSTNATAL_VISIT: ['Aucune consultation postnatale', 'No postnatal visit'],
});

export const labourObservationKinds = vocabulary<LabourObservationKind>({
  MATERNAL_VITALS: ['Constantes maternelles', 'Maternal vitals'],
  CERVIX: ['Col / dilatation', 'Cervix / dilation'],
  CONTRACTIONS: 'Contractions',
  FETAL_HEART: ['Rythme cardiaque fœtal', 'Fetal heart rate'],
  MEMBRANES: ['Membranes / liquide', 'Membranes / fluid'],
  INTERVENTION: 'Intervention',
  DECISION: ['Décision', 'Decision'],
  EVENT: ['Événement', 'Event'],
  HANDOVER: ["Transmission à l'équipe", 'Team handover'],
});

export const deliveryModes = vocabulary<DeliveryMode>({
  VAGINAL: ['Voie basse', 'Vaginal'],
  ASSISTED_VAGINAL: ['Voie basse instrumentale', 'Assisted vaginal'],
  CAESAREAN: ['Césarienne', 'Caesarean'],
  OTHER: ['Autre', 'Other'],
});

export const newbornSexes = vocabulary<NewbornSex>({
  FEMALE: ['Fille', 'Girl'],
  MALE: ['Garçon', 'Boy'],
  INTERSEX: ['Intersexe', 'Intersex'],
  UNDISCLOSED: ['Non précisé', 'Not specified'],
});

export const newbornStates = vocabulary({
  ALIVE: ['Vivant', 'Alive'],
  STILLBORN: ['Mort-né', 'Stillborn'],
});
