import { useMutation, useQuery } from '@tanstack/react-query';
import IcOutlineEdit from '~icons/ic/outline-edit';
import IcOutlineShield from '~icons/ic/outline-shield';
import IcOutlineVaccines from '~icons/ic/outline-vaccines';
import IcRoundCheckCircle from '~icons/ic/round-check-circle';
import IcRoundHistory from '~icons/ic/round-history';
import IcRoundPictureAsPdf from '~icons/ic/round-picture-as-pdf';
import IcRoundWarningAmber from '~icons/ic/round-warning-amber';
import type { VaccinationDoseRow } from '../../../../contract/record/vaccinations';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOpen } from '../../../core/navigation/page_stack';
import { showErrorSnack } from '../../../core/navigation/snack';
import { usePickLocalized } from '../../../core/text/language';
import { useFormat } from '../../../core/text/use_format';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { TextButton } from '../../../core/ui/buttons/text_button';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { ListRow } from '../../../core/ui/lists/list_row';
import { RowColumns } from '../../../core/ui/lists/row_columns';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { OfflineCopyBanner } from '../../../core/ui/pages/offline_copy_banner';
import { ScreenRecordingGuard } from '../../../core/ui/pages/screen_recording_guard';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { askCorrection } from '../../privacy/ask_correction';
import { Muted } from '../overview/record_section';
import { confirmDeclaredDose, isDeclared } from './declared_dose';
import { openDeferralSheet } from './deferral_sheet';
import { openRecordDoseSheet } from './record_dose_sheet';
import {
  doseLines,
  doseStatuses,
  doseTitle,
  shownVaccinationPlanProvider,
  type VaccinationPlan,
} from './vaccination_plan';
import { shareVaccinationRecordPdf, vaccinationReport } from './vaccination_record_pdf';

interface VaccinationRecordPageProps {
  patientId: string;
  name: string;
  /** Whether a professional records and defers doses, or a parent copies them from the vaccination card. */
  professionalMode: boolean;
}

/** Which vaccinations somebody has had and which are still to come. */
export function VaccinationRecordPage(props: VaccinationRecordPageProps) {
  const { patientId, name, professionalMode } = props;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const plan = useQuery(shownVaccinationPlanProvider(patientId, professionalMode));
  const page = usePage();
  const sharing = useMutation({
    mutationFn: (loaded: VaccinationPlan) =>
      shareVaccinationRecordPdf(vaccinationReport(pickLocalized, format, { name, plan: loaded }), () =>
        isPageOpen(page),
      ),
    onError: showErrorSnack,
  });
  return (
    <ScreenRecordingGuard>
      <SimplePage
        title="Vaccination"
        subtitle={name}
        icons={
          plan.data && (
            <IconButton
              label={pickLocalized('Fiche vaccinale PDF', 'Vaccination record PDF')}
              icon={<IcRoundPictureAsPdf />}
              disabled={sharing.isPending}
              onPress={() => sharing.mutate(plan.data.data)}
            />
          )
        }
        onRefresh={plan.refetch}
        wide={professionalMode}
      >
        <AsyncContent of={plan}>
          {({ data, savedAt }) => (
            <>
              <OfflineCopyBanner savedAt={savedAt} busy={plan.isFetching} onRetry={plan.refetch} />
              <Plan {...props} plan={data} />
            </>
          )}
        </AsyncContent>
      </SimplePage>
    </ScreenRecordingGuard>
  );
}

function Plan({ plan, ...page }: VaccinationRecordPageProps & { plan: VaccinationPlan }) {
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  const { schedule, doses, other_vaccinations: others } = plan;
  const overdue = doses.filter(({ status }) => status === 'OVERDUE').length;
  return (
    <>
      {schedule ? (
        <Muted>{`${schedule.name} (${schedule.version})`}</Muted>
      ) : (
        <InfoNote icon={<IcOutlineShield />} tone="blue">
          {pickLocalized(
            "Le calendrier vaccinal officiel n'est pas encore configuré par l'équipe médicale de Tuvela.",
            'The official vaccination schedule has not been configured yet by the Tuvela medical team.',
          )}
        </InfoNote>
      )}
      {overdue > 0 && (
        <InfoNote icon={<IcRoundWarningAmber />} tone="red">
          {pickLocalized(
            `${overdue} dose(s) en retard : parlez-en à un centre de vaccination (rattrapage).`,
            `${overdue} overdue dose(s): talk to a vaccination centre (catch-up).`,
          )}
        </InfoNote>
      )}
      <RowColumns>
        {doses.map((dose) => (
          <ListRow
            key={`${dose.vaccine_code} ${dose.dose_number}`}
            leading={dose.status === 'DONE' ? <IcRoundCheckCircle /> : <IcOutlineVaccines />}
            tone={doseStatuses.has(dose.status) ? doseStatuses.tone(dose.status) : 'blue'}
            title={doseTitle(pickLocalized, dose)}
            subtitle={doseLines(pickLocalized, format, dose)}
            action={<DoseActions {...page} dose={dose} />}
          />
        ))}
      </RowColumns>
      {others.length > 0 && (
        <SectionTitle
          title={pickLocalized('Autres vaccinations enregistrées', 'Other recorded vaccinations')}
        />
      )}
      {others.map(({ name, dose, on, center }, index) => (
        <ListRow
          key={index}
          leading={<IcRoundHistory />}
          title={[name, dose].filter(Boolean).join(' ')}
          subtitle={[format.date(on), center].filter(Boolean).join(' · ')}
        />
      ))}
      <Muted>
        {pickLocalized(
          "Les dates suivent le calendrier validé par l'équipe médicale ; le professionnel de santé décide de chaque vaccination.",
          'Dates follow the schedule validated by the medical team; the health professional decides on each vaccination.',
        )}
      </Muted>
      {page.professionalMode && (
        <Muted>
          {pickLocalized(
            'Une dose notée pour le mauvais enfant ? La famille peut demander sa correction, avec « Corriger » sur sa propre page.',
            'A dose recorded for the wrong child? The family can ask for its correction, with “Correct” on their own page.',
          )}
        </Muted>
      )}
    </>
  );
}

function DoseActions(props: VaccinationRecordPageProps & { dose: VaccinationDoseRow }) {
  const { dose, patientId, name, professionalMode } = props;
  const pickLocalized = usePickLocalized();
  const format = useFormat();
  if (dose.status === 'DONE') {
    const what = `${doseTitle(pickLocalized, dose)}, ${format.date(dose.given?.on)}`;
    return (
      <>
        {professionalMode && isDeclared(dose) && (
          <TextButton
            label={pickLocalized('Confirmer', 'Confirm')}
            onPress={() => confirmDeclaredDose(props)}
          />
        )}
        {/* Noted for the wrong twin, it would be missing: the child who has not had it would go without. */}
        {!professionalMode && (
          <IconButton
            label={pickLocalized('Corriger', 'Correct')}
            icon={<IcOutlineEdit />}
            onPress={() => askCorrection({ patientId, name, what })}
          />
        )}
      </>
    );
  }
  return (
    <>
      <TextButton
        label={
          professionalMode
            ? pickLocalized('Enregistrer la vaccination', 'Record the vaccination')
            : pickLocalized('Déclarer (carnet de vaccination)', 'Declare (vaccination card)')
        }
        onPress={() => openRecordDoseSheet(props)}
      />
      {professionalMode && (
        <TextButton
          label={pickLocalized('Report / contre-indication', 'Deferral / contraindication')}
          onPress={() => openDeferralSheet(props)}
        />
      )}
    </>
  );
}
