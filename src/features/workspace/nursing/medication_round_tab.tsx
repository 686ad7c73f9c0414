import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useLayoutEffect, useRef } from 'react';
import { isOpenDose, type ScheduledDose } from '../../../../contract/workspace/nursing';
import { promptText } from '../../../core/form/text_prompts';
import { lazyForm } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { AllergyToMedicine } from '../../../core/patient/allergy_to_medicine';
import { allergiesProvider } from '../../../core/patient/known_allergies';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { WhatAbout } from '../../../core/ui/buttons/what_about';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ItemCard } from '../../../core/ui/lists/item_card';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { PageBody } from '../../../core/ui/pages/page_body';
import { useBriefWait } from '../../../core/ui/pages/use_brief_wait';
import { doseStatuses, isDue } from '../../pharmacy/dose_words';
import { sameIngredientsProvider } from '../../pharmacy/medicines/same_ingredient';
import { administerDose, doseCheckProvider, doseScheduleProvider, medicineText } from './dose_schedule';
import styles from './nursing.module.css';
import { givenBeside, sameMedicine } from './same_medicine';
import { SameMedicineNote } from './same_medicine_note';

const doseSafety = lazyForm(async () => (await import('./dose_safety_dialog')).DoseSafetyDialog);

/** The doses around now. Each is checked before it is given, and recorded once. */
export function MedicationRoundTab({ patientId }: { patientId: string }) {
  const pickLocalized = usePickLocalized();
  const doses = useQuery(doseScheduleProvider(patientId));
  const areAllergiesComing = useBriefWait(useQuery(allergiesProvider(patientId)).isPending);
  return (
    <PageBody wide onRefresh={doses.refetch}>
      <p className={styles.note}>
        {pickLocalized(
          'Prises prévues de −12 h à +12 h. Une prise compte seulement quand elle est notée.',
          'Doses from −12 h to +12 h. A dose only counts once recorded.',
        )}
      </p>
      <AsyncContent
        of={areAllergiesComing ? { ...doses, data: undefined } : doses}
        isEmpty={(rows) => rows.length === 0}
        empty={pickLocalized('Aucune prise prévue.', 'No dose scheduled.')}
      >
        {(rows) => <Doses patientId={patientId} doses={rows} />}
      </AsyncContent>
    </PageBody>
  );
}

function Doses({ patientId, doses }: { patientId: string; doses: readonly ScheduledDose[] }) {
  const firstOpen = useRef<HTMLDivElement>(null);
  const isShown = useRef(false);
  // What was given this morning lies above what is due; later nothing moves under her eyes.
  useLayoutEffect(() => {
    if (!isShown.current) firstOpen.current?.scrollIntoView({ block: 'center' });
    isShown.current = true;
  }, []);
  const first = doses.find(({ status }) => isOpenDose(status));
  const names = [...new Set(doses.flatMap(({ medication }) => medication ?? []))];
  const { data: known = [] } = useQuery(sameIngredientsProvider(names));
  return (
    <CardColumns inRows>
      {doses.map((dose) => (
        <div key={dose.dose_id} className={styles.dose} ref={dose === first ? firstOpen : undefined}>
          <DoseRow patientId={patientId} dose={dose} same={sameMedicine(dose, doses, known)} />
        </div>
      ))}
    </CardColumns>
  );
}

interface DoseRowProps {
  patientId: string;
  dose: ScheduledDose;
  /** The nearest one of another treatment with the same ingredient. */
  same: ScheduledDose | undefined;
}

function DoseRow({ patientId, dose, same }: DoseRowProps) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const holders = useQueryClient();
  const medicine = medicineText(dose.medication, dose.strength);
  const checking = useMutation({
    async mutationFn() {
      const schedule = doseScheduleProvider(patientId);
      const [check, doses] = await Promise.all([
        holders.fetchQuery({ ...doseCheckProvider(dose.dose_id), staleTime: 0 }),
        // A colleague may just have given the dose before it. Where that can't be read, no dose waits for it.
        holders
          .fetchQuery({ ...schedule, staleTime: 0 })
          .catch(() => holders.getQueryData(schedule.queryKey) ?? []),
      ]);
      return { check, beside: givenBeside(dose, doses) };
    },
    onError: showErrorSnack,
  });

  /** The check arrives for whoever still looks at the doses, and for nobody else. */
  const record = () =>
    checking.mutate(undefined, {
      async onSuccess({ check, beside }) {
        if (!check) return;
        const give = (at: Date) => administerDose(holders, patientId, dose, null, at);
        const answer = await pushView<'given' | 'notGiven'>(
          doseSafety({ patientId, doseId: dose.dose_id, checked: check, same, beside, give }),
          'dialog',
        );
        if (answer !== 'notGiven') return;
        await promptText({
          keptAs: `dose ${dose.dose_id}`,
          title: pickLocalized('Non administré', 'Not given'),
          about: [check.patient?.name, medicine].filter(Boolean).join(' • '),
          label: pickLocalized(
            'Motif : refus, omission, patient absent, incident…',
            'Reason: refusal, omission, patient absent, incident…',
          ),
          required: true,
          send: (reason) => administerDose(holders, patientId, dose, reason),
        });
      },
    });

  // Tonight's dose doesn't stand out beside the one that is due.
  const RecordButton = isDue(dose) ? PrimaryButton : OutlinedButton;
  const recordedBy = dose.recorded_by && `${pickLocalized('noté par', 'recorded by')} ${dose.recorded_by}`;
  const due = format.dateTime(dose.scheduled_at);
  const facts = [due, dose.dose, recordedBy, dose.skip_reason].filter(Boolean);
  return (
    <ItemCard
      leading={doseStatuses.icon(dose.status)}
      tone={doseStatuses.tone(dose.status)}
      title={medicine}
      subtitle={
        <span className={styles.facts}>
          {dose.status !== 'SCHEDULED' && (
            <span className={styles.status}>{doseStatuses.label(pickLocalized, dose.status)} •</span>
          )}
          {facts.map((fact, index) => (
            <span key={index}>{index < facts.length - 1 ? `${fact}\u00a0•` : fact}</span>
          ))}
        </span>
      }
    >
      {isOpenDose(dose.status) && (
        <>
          <AllergyToMedicine patientId={patientId} medicine={dose.medication} />
          {same && isDue(dose) && <SameMedicineNote other={same} />}
          <WhatAbout value={`${medicine}, ${due}`}>
            <RecordButton
              label={pickLocalized('Noter', 'Record')}
              busy={checking.isPending}
              onPress={record}
            />
          </WhatAbout>
        </>
      )}
    </ItemCard>
  );
}
