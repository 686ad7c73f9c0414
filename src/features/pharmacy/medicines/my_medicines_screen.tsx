import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import IcOutlineReport from '~icons/ic/outline-report';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import { useActivePatientId, useRepresentedPatient } from '../../../core/account/active_patient';
import { push } from '../../../core/navigation/page_stack';
import { keptRecordProvider } from '../../../core/patient/record_overview';
import { UnreadAllergies } from '../../../core/patient/unread_allergies';
import { sharedWork } from '../../../core/state/shared_work';
import { usePickLocalized } from '../../../core/text/language';
import { useWording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { AiHelpButton } from '../../assistant/ai_help_button';
import { WaitingReports } from '../../measurements/readings/waiting_reports';
import { StillToBuyRow } from '../prescriptions/still_to_buy_row';
import { AdverseEventOutbox } from './adverse_event_outbox';
import { DoseCard } from './dose_card';
import { type DoseGroup, doseGroups } from './dose_groups';
import { AskBeforeTakingAgain, SameIngredientNotes } from './medicine_warnings';
import styles from './medicines.module.css';
import { medicinesOverviewProvider } from './my_medicines';
import { RefusedDosesNote } from './refused_doses_note';
import { reportSideEffect } from './report_side_effect';
import { TreatmentCard } from './treatment_card';

/** The doses of today and the treatments of whoever the person acts for. */
export function MyMedicinesScreen() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const patientId = useActivePatientId();
  const about = useRepresentedPatient();
  const isForOther = about != null;
  // The other parent may be giving the same dose.
  const medicines = useQuery({ ...medicinesOverviewProvider(patientId), ...sharedWork });
  /** What has been recorded since the page has opened, by where it stood. */
  const [places, setPlaces] = useState<ReadonlyMap<string, DoseGroup['name']>>(new Map());
  const titleOf = ({ name, title }: DoseGroup) =>
    name === 'now' && isForOther ? pickLocalized('À donner maintenant', 'To give now') : text(title);
  const record = useQuery({ ...keptRecordProvider, enabled: !isForOther });
  const isInHospital = record.data?.data.hospitalizations.some(
    ({ source, discharged_at }) => source === 'CLINICIAN' && discharged_at == null,
  );
  // The phone's copy may be older than the way home.
  const givenThere =
    isInHospital &&
    pickLocalized(
      "Tant que vous êtes à l'hôpital, les soignants vous donnent ce qui est prescrit : ne le prenez pas vous-même.",
      'As long as you are in hospital, the staff give you what is prescribed: do not take it yourself.',
    );
  const noDoses = pickLocalized("Aucune prise prévue aujourd'hui.", 'No dose scheduled today.');
  return (
    <SimplePage
      title={pickLocalized('Mes traitements', 'My medicines')}
      icons={!isForOther && <AiHelpButton compact task="ADHERENCE_INSIGHT" />}
      extra={<ActingForBanner />}
      onRefresh={medicines.refetch}
    >
      <WaitingReports
        of={AdverseEventOutbox}
        patientId={patientId}
        told={({ report }) => [report.p_description]}
      />
      <RefusedDosesNote patientId={patientId} />
      <AsyncContent of={medicines}>
        {({ plans, doses, savedAt }) => {
          const groups = doseGroups(doses, plans, undefined, places);
          return (
            <>
              <OfflineCopyBanner savedAt={savedAt} busy={medicines.isFetching} onRetry={medicines.refetch} />
              {plans.some(({ allergies }) => !allergies) && <UnreadAllergies of={medicines} />}
              <SameIngredientNotes plans={plans} />
              <SectionTitle title={pickLocalized("Aujourd'hui", 'Today')} />
              {groups.length === 0 && <p>{noDoses}</p>}
              {givenThere && groups.every(({ name }) => name === 'recorded') && <p>{givenThere}</p>}
              {/* Of whom she acts for no answer tells whether he lies in a hospital. */}
              {isForOther &&
                groups.length === 0 &&
                plans.some(({ reminder_times }) => !reminder_times?.length) && (
                  <p>
                    {pickLocalized(
                      "À l'hôpital, ce sont les soignants qui donnent ce qui est prescrit.",
                      'In hospital, it is the staff who give what is prescribed.',
                    )}
                  </p>
                )}
              {groups.map((group) => (
                <section key={titleOf(group)} aria-label={titleOf(group)}>
                  <h3 className={styles.group}>{titleOf(group)}</h3>
                  {group.name === 'interrupted' && <AskBeforeTakingAgain />}
                  {group.warning && (
                    <InfoNote
                      icon={<IcRoundWarningAmber />}
                      tone={group.name === 'allergy' ? 'red' : 'orange'}
                    >
                      {text(group.warning)}
                    </InfoNote>
                  )}
                  <CardColumns>
                    {group.doses.map((dose) => (
                      <DoseCard
                        key={dose.id}
                        dose={dose}
                        isOffered={group.name === 'now' || group.name === 'later'}
                        plan={plans.find(({ id }) => id === dose.plan_id)}
                        keepsPlace={places.has(dose.id)}
                        onAnswer={() => setPlaces((known) => new Map(known).set(dose.id, group.name))}
                      />
                    ))}
                  </CardColumns>
                </section>
              ))}
              <section>
                <SectionTitle title={pickLocalized('Traitements en cours', 'Current treatments')} />
                <CardColumns>
                  {plans.map((plan) => (
                    <TreatmentCard key={plan.id} plan={plan} plans={plans} />
                  ))}
                </CardColumns>
              </section>
              <p className={styles.note}>
                {pickLocalized(
                  "La posologie est celle de votre ordonnance. Ne la modifiez pas et n'arrêtez pas un traitement sans avis médical.",
                  'The dosage is the one on your prescription. Do not change it or stop a treatment without medical advice.',
                )}
              </p>
              <StillToBuyRow patientId={patientId} taken={plans.map((plan) => plan.medication_name)} />
              {plans.length === 0 && !givenThere && (
                <EmptyNote
                  action={
                    <OutlinedButton
                      label={pickLocalized('Mes ordonnances', 'My prescriptions')}
                      onPress={() => push('/prescriptions')}
                    />
                  }
                >
                  {pickLocalized(
                    "Une fois les médicaments achetés, ouvrez l'ordonnance et choisissez « Suivre la cure » : Tuvela vous rappelle chaque prise.",
                    'Once the medicines are bought, open the prescription and choose “Follow treatment”: Tuvela reminds you of each dose.',
                  )}
                </EmptyNote>
              )}
            </>
          );
        }}
      </AsyncContent>
      <BottomBar>
        <OutlinedButton
          label={pickLocalized('Signaler un effet indésirable', 'Report a side effect')}
          icon={<IcOutlineReport />}
          onPress={patientId ? () => reportSideEffect(patientId, about) : undefined}
        />
      </BottomBar>
    </SimplePage>
  );
}
