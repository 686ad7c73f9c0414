import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcOutlineDescription from '~icons/ic/outline-description';
import IcOutlineThermostat from '~icons/ic/outline-thermostat';
import IcRoundAir from '~icons/ic/round-air';
import IcRoundBluetooth from '~icons/ic/round-bluetooth';
import IcRoundChevronRight from '~icons/ic/round-chevron-right';
import IcRoundCloudDone from '~icons/ic/round-cloud-done';
import IcRoundCloudUpload from '~icons/ic/round-cloud-upload';
import IcRoundEditNote from '~icons/ic/round-edit-note';
import IcRoundFavoriteBorder from '~icons/ic/round-favorite-border';
import IcRoundHistory from '~icons/ic/round-history';
import IcRoundInsights from '~icons/ic/round-insights';
import IcRoundNotifications from '~icons/ic/round-notifications';
import IcRoundPlayArrow from '~icons/ic/round-play-arrow';
import { useActivePatientId, useRepresentedPatient } from '../../../core/account/active_patient';
import { useRepresentedName } from '../../../core/account/represented_names';
import { push } from '../../../core/navigation/page_stack';
import type { PageLocation } from '../../../core/navigation/paths';
import { usePickLocalized } from '../../../core/text/language';
import { toneStyle } from '../../../core/text/tone';
import { useWording } from '../../../core/text/wording';
import { BrandLogoMark } from '../../../core/ui/brand/brand_logo_mark';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { CardColumns } from '../../../core/ui/lists/card_columns';
import { ListRow } from '../../../core/ui/lists/list_row';
import { SectionTitle } from '../../../core/ui/lists/section_title';
import { ActingForBanner } from '../../../core/ui/pages/acting_for_banner';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { openMenu } from '../../../core/ui/pages/menu_sheet';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { OwnDoctorButton } from '../../care_team/own_doctor';
import { useMeasurementPages } from '../measurement_pages';
import { GraveAlertNote } from '../monitoring/own_alerts_card';
import { pendingUploadsCountProvider, usePendingUploadsCount } from '../phone_sensors/pending_uploads';
import { LatestReadings } from './latest_readings';
import styles from './smart_health.module.css';
import { smartHealthOverviewProvider } from './smart_health_overview';
import { smartModules } from './smart_modules';

/** How a patient is, and everything that her phone can measure, read and tell of it. */
export function SmartHealthHomeScreen() {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const holders = useQueryClient();
  const pages = useMeasurementPages();
  const patientId = useActivePatientId();
  const overview = useQuery(smartHealthOverviewProvider(patientId));
  const isForOther = useRepresentedPatient() != null;
  const opening = (page: PageLocation) => () => void push(page);

  const showMeasureNowSheet = () =>
    openMenu([
      // The finger on the camera would be that of whoever holds the phone.
      ...(isForOther
        ? []
        : [
            {
              label: pickLocalized('Pouls (caméra)', 'Pulse (camera)'),
              icon: <IcRoundFavoriteBorder />,
              onPress: opening(pages.pulse),
            },
          ]),
      {
        label: pickLocalized('Respiration (comptage)', 'Breathing (count)'),
        icon: <IcRoundAir />,
        onPress: opening(pages.breathing),
      },
      {
        label: pickLocalized('Température (thermomètre)', 'Temperature (thermometer)'),
        icon: <IcOutlineThermostat />,
        onPress: opening(pages.temperature),
      },
      {
        label: pickLocalized('Appareil Bluetooth', 'Bluetooth device'),
        icon: <IcRoundBluetooth />,
        onPress: opening(pages.devices),
      },
      {
        label: pickLocalized('Saisir une lecture', 'Enter a reading'),
        icon: <IcRoundEditNote />,
        onPress: opening(pages.add()),
      },
    ]);

  return (
    <SimplePage
      title="Smart Health"
      extra={<ActingForBanner />}
      wide
      icons={
        <IconButton
          label="Notifications"
          icon={<IcRoundNotifications />}
          onPress={opening('/notifications')}
        />
      }
      onRefresh={() =>
        Promise.all([overview.refetch(), holders.invalidateQueries(pendingUploadsCountProvider)])
      }
    >
      {patientId && <GraveAlertNote patientId={patientId} />}
      <SyncLine />
      <div className={styles.actions}>
        <PrimaryButton
          label={pickLocalized('Mesurer maintenant', 'Measure now')}
          icon={<IcRoundPlayArrow />}
          onPress={() => void showMeasureNowSheet()}
        />
        <OutlinedButton
          label={pickLocalized('Connecter un appareil', 'Connect a device')}
          icon={<IcRoundBluetooth />}
          onPress={opening(pages.devices)}
        />
        <OutlinedButton
          label={pickLocalized('Mon historique', 'My history')}
          icon={<IcRoundHistory />}
          onPress={opening(pages.all)}
        />
        <OutlinedButton
          label={pickLocalized('Analyser mes données', 'Analyse my data')}
          icon={<IcRoundInsights />}
          onPress={opening(pages.analysis)}
        />
        <OutlinedButton
          label={pickLocalized('Rapports et partage', 'Reports and sharing')}
          icon={<IcOutlineDescription />}
          onPress={opening(pages.report)}
        />
        <OwnDoctorButton />
      </div>
      <AsyncContent of={overview}>
        {(known) => <LatestReadings latest={known?.latest ?? []} openAlerts={known?.open_alerts ?? 0} />}
      </AsyncContent>
      <SectionTitle title="Modules" />
      <CardColumns>
        {smartModules.map(({ name, description, icon, page }) => (
          <ListRow
            key={name}
            leading={icon}
            tone="blue"
            title={name}
            subtitle={text(description)}
            trailing={<IcRoundChevronRight aria-hidden="true" />}
            onPress={opening(pages[page])}
          />
        ))}
      </CardColumns>
    </SimplePage>
  );
}

/** Whose readings these are, and whether any of them is only on this phone. */
function SyncLine() {
  const pickLocalized = usePickLocalized();
  const waiting = usePendingUploadsCount();
  const isForOther = useRepresentedPatient() != null;
  const name = useRepresentedName();
  return (
    <div className={styles.state}>
      <BrandLogoMark size={36} />
      <strong className={styles.name}>
        {isForOther ? name : pickLocalized('Mon suivi', 'My monitoring')}
      </strong>
      {waiting != null && (
        <span className={styles.sent} style={toneStyle(waiting > 0 ? 'orange' : 'teal')} role="status">
          {waiting > 0 ? <IcRoundCloudUpload /> : <IcRoundCloudDone />}
          {waiting > 0
            ? `${waiting} ${pickLocalized('en attente', 'pending')}`
            : pickLocalized('Synchronisé', 'Synced')}
        </span>
      )}
    </div>
  );
}
