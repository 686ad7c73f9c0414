import { useQuery } from '@tanstack/react-query';
import IcOutlineEvent from '~icons/ic/outline-event';
import IcRoundLogout from '~icons/ic/round-logout';
import IcRoundSwapHoriz from '~icons/ic/round-swap-horiz';
import IcRoundTaskAlt from '~icons/ic/round-task-alt';
import type { StayRow } from '../../../../contract/facility/stays';
import { callAppRpc } from '../../../core/backend/backend';
import { FormDialog } from '../../../core/form/form_dialog';
import type { Questions } from '../../../core/form/form_item';
import { usePage } from '../../../core/navigation/page_context';
import { type OpenPage, pushView } from '../../../core/navigation/page_stack';
import { localNow } from '../../../core/state/server_clock';
import { formatIsoDate } from '../../../core/text/dates';
import { usePickLocalized } from '../../../core/text/language';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { ActionSheet } from '../console/action_sheet';
import { explainFacilityChange, useFacilityChange } from '../console/facility_reads';
import { facilityServicesProvider } from '../services/facility_services';
import { closeAdministratively } from './administrative_closure';
import { stayStatuses } from './facility_stays';
import { dayTextFrom } from './planned_instant';

interface StayProps {
  facilityId: string;
  stay: StayRow;
}

/** What the administration can do about a stay that the page shows. */
export const openStayActions = (below: OpenPage, facilityId: string, stay: StayRow): void =>
  void pushView(<StayActionSheet below={below} facilityId={facilityId} stay={stay} />, 'sheet');

function StayActionSheet({ below, facilityId, stay }: StayProps & { below: OpenPage }) {
  const { id, patient, department, status, bed, admin_closed } = stay;
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const change = useFacilityChange(facilityId);
  const leadTo = (open: () => unknown) => {
    page.close();
    open();
  };
  return (
    <ActionSheet title={patient}>
      {(send, busy) => (
        <>
          <p>{`${department} • ${stayStatuses.label(pickLocalized, status)}`}</p>
          {status === 'ADMITTED' && (
            <>
              <ListRow
                leading={<IcRoundSwapHoriz />}
                title={pickLocalized('Changer de service', 'Move to another service')}
                disabled={busy}
                onPress={() =>
                  leadTo(() => pushView(<TargetServicePicker {...{ facilityId, stay }} />, 'sheet'))
                }
              />
              <ListRow
                leading={<IcOutlineEvent />}
                title={pickLocalized('Indiquer la sortie prévue', 'Set planned discharge')}
                disabled={busy}
                onPress={() =>
                  leadTo(() => pushView(<PlannedDischargeDialog {...{ facilityId, stay }} />, 'dialog'))
                }
              />
              {bed != null && (
                <ListRow
                  leading={<IcRoundLogout />}
                  title={pickLocalized('Libérer le lit', 'Release bed')}
                  subtitle={bed}
                  disabled={busy}
                  onPress={() =>
                    send(
                      () => change(callAppRpc('release_bed', { p_admission: id, p_reason: 'RELEASED' })),
                      `${bed} • ${pickLocalized('Lit libéré.', 'Bed released.')}`,
                    )
                  }
                />
              )}
              <p>
                {pickLocalized(
                  "La sortie médicale est décidée par le soignant dans son espace ; elle n'est jamais déduite d'un statut administratif.",
                  'Medical discharge is decided by the clinician in their space; it is never inferred from an administrative status.',
                )}
              </p>
            </>
          )}
          {status !== 'ADMITTED' && !admin_closed && (
            <ListRow
              leading={<IcRoundTaskAlt />}
              title={pickLocalized('Clôture administrative', 'Administrative closure')}
              onPress={() => leadTo(() => closeAdministratively(below, stay, change))}
            />
          )}
        </>
      )}
    </ActionSheet>
  );
}

function TargetServicePicker({ facilityId, stay }: StayProps) {
  const pickLocalized = usePickLocalized();
  const change = useFacilityChange(facilityId);
  const services = useQuery({
    ...facilityServicesProvider(facilityId),
    select: (rows) =>
      rows.filter(({ id, service_status }) => service_status === 'ACTIVE' && id !== stay.department_id),
  });
  return (
    <ActionSheet title={pickLocalized('Changer de service', 'Move to another service')}>
      {(send, busy) => (
        <>
          <p>{`${stay.patient} • ${stay.department}`}</p>
          <AsyncContent
            of={services}
            isEmpty={(rows) => rows.length === 0}
            empty={pickLocalized('Aucun autre service actif.', 'No other active service.')}
          >
            {(rows) =>
              rows.map(({ id, name, staff, beds_registered }) => (
                <ListRow
                  key={id}
                  title={name}
                  subtitle={
                    staff === 0 &&
                    pickLocalized(
                      'Aucun soignant rattaché : personne ne verra ce patient dans son service.',
                      "No staff attached: nobody will see this patient in their department's list.",
                    )
                  }
                  disabled={busy}
                  onPress={() =>
                    send(
                      () =>
                        change(
                          callAppRpc('move_admission', {
                            p_admission: stay.id,
                            p_to_department: id,
                            p_note: null,
                          }),
                        ),
                      [
                        `${stay.patient} • ${name}`,
                        beds_registered > 0 &&
                          pickLocalized('Attribuez un lit dans « Lits ».', 'Assign a bed in “Beds”.'),
                      ]
                        .filter(Boolean)
                        .join('. '),
                    )
                  }
                />
              ))
            }
          </AsyncContent>
        </>
      )}
    </ActionSheet>
  );
}

const dischargeQuestions = [
  {
    kind: 'date',
    name: 'day',
    label: ['Sortie prévue', 'Planned discharge'],
    required: true,
    range: (today: Date) => ({ first: dayTextFrom(today, -1), last: dayTextFrom(today, 365) }),
  },
] as const satisfies Questions;

function PlannedDischargeDialog({ facilityId, stay }: StayProps) {
  const pickLocalized = usePickLocalized();
  const change = useFacilityChange(facilityId);
  return (
    <FormDialog
      name="planned_discharge"
      about={stay.id}
      title={pickLocalized('Indiquer la sortie prévue', 'Set planned discharge')}
      saveLabel={pickLocalized('Enregistrer', 'Save')}
      questions={dischargeQuestions}
      start={{ day: formatIsoDate(localNow()) }}
      explain={explainFacilityChange}
      save={({ day }) => change(callAppRpc('plan_discharge', { p_admission: stay.id, p_date: day }))}
    >
      <p>{`${stay.patient} • ${stay.department}`}</p>
    </FormDialog>
  );
}
