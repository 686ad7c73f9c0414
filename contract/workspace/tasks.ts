export type CareTaskStatus = 'PLANNED' | 'IN_PROGRESS' | 'DONE' | 'NOT_DONE' | 'CANCELLED';
export type CareTaskPriority = 'ROUTINE' | 'PRIORITY' | 'URGENT';
export type CareTaskCategory =
  'CARE' | 'MEDICATION' | 'VITALS' | 'OBSERVATION' | 'FOLLOW_UP' | 'LAB' | 'TRANSPORT' | 'ADMIN' | 'OTHER';
