import { useState } from 'react';
import IcOutlineMonitorHeart from '~icons/ic/outline-monitor-heart';
import IcRoundChecklist from '~icons/ic/round-checklist';
import IcRoundMedication from '~icons/ic/round-medication';
import IcRoundSwapHoriz from '~icons/ic/round-swap-horiz';
import { usePatientName } from '../../../core/account/use_patient_name';
import type { JsonMap } from '../../../core/backend/json_map';
import { createFormMap } from '../../../core/form/form_map';
import { useKeptAnswers, useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { useReadOnce } from '../../../core/form/use_read_once';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { usePickLocalized } from '../../../core/text/language';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { TabbedPage } from '../../../core/ui/pages/tabbed_page';
import { holdsReadings } from '../../measurements/readings/readings_here';
import { PatientTasksTab } from '../tasks/patient_tasks_tab';
import { bedsidePage } from './bedside_notes';
import { MedicationRoundTab } from './medication_round_tab';
import { readOwnDraft } from './own_draft';
import { VitalSignsTab } from './vital_signs_tab';

const handoff = lazyForm(async () => (await import('./handoff_tab')).HandoffTab);

interface PatientCareViewProps {
  patientId: string;
  /** The name under which she was listed. */
  label: string;
}

/** What a nurse does at one bed. */
export function PatientCareView({ patientId, label }: PatientCareViewProps) {
  const pickLocalized = usePickLocalized();
  const keptAs = bedsidePage(patientId);
  const kept = useKeptAnswers(keptAs);
  const name = usePatientName(patientId, label) || 'Patient';
  const draft = useReadOnce(() => readOwnDraft(patientId));
  const hasReadings = useReadOnce(() => holdsReadings(patientId));
  if (kept && draft !== undefined && hasReadings !== undefined) {
    const first = kept.vitals || hasReadings ? 'vitals' : kept.handoff ? 'handoff' : 'medication';
    return <CareTabs {...{ patientId, kept, keptAs, draft, first }} label={name} />;
  }
  return (
    <SimplePage title={name}>
      <Spinner label={pickLocalized('Chargement…', 'Loading…')} />
    </SimplePage>
  );
}

interface CareTabsProps extends PatientCareViewProps {
  /** What she hadn't saved when she left. */
  kept: JsonMap;
  keptAs: string;
  /** The hand-over that she has saved, but not validated. */
  draft: JsonMap | null;
  first: 'vitals' | 'handoff' | 'medication';
}

function CareTabs({ patientId, label, kept, keptAs, draft, first }: CareTabsProps) {
  const pickLocalized = usePickLocalized();
  const [notes] = useState(() => createFormMap(draft ? { handoff: draft } : {}, kept, [], label));
  // On a round without a network she has to go on to the next bed.
  const markSaved = useUnsavedAnswers(notes, keptAs, { stays: true });
  return (
    <TabbedPage
      title={label}
      initial={first}
      tabs={[
        {
          value: 'medication',
          label: pickLocalized('Médicaments', 'Medication'),
          icon: <IcRoundMedication />,
          content: <MedicationRoundTab patientId={patientId} />,
        },
        {
          value: 'vitals',
          label: pickLocalized('Constantes', 'Vital signs'),
          icon: <IcOutlineMonitorHeart />,
          content: <VitalSignsTab patientId={patientId} label={label} notes={notes} />,
        },
        {
          value: 'tasks',
          label: pickLocalized('Soins / tâches', 'Care / tasks'),
          icon: <IcRoundChecklist />,
          content: <PatientTasksTab patientId={patientId} label={label} />,
        },
        {
          value: 'handoff',
          label: pickLocalized('Transmissions', 'Handoffs'),
          icon: <IcRoundSwapHoriz />,
          content: handoff({ patientId, label, notes, markSaved }),
        },
      ]}
    />
  );
}
