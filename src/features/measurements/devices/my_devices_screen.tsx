import { useQuery, useQueryClient } from '@tanstack/react-query';
import IcRoundBluetooth from '~icons/ic/round-bluetooth';
import IcRoundBluetoothSearching from '~icons/ic/round-bluetooth-searching';
import IcRoundDelete from '~icons/ic/round-delete';
import { aboutSamePatient, useRepresentedPatient } from '../../../core/account/active_patient';
import { useOnboardingState } from '../../../core/account/onboarding';
import { callAppRpc } from '../../../core/backend/backend';
import { lazyPage } from '../../../core/navigation/lazy_page';
import { pushView } from '../../../core/navigation/page_stack';
import { usePickLocalized } from '../../../core/text/language';
import { IconButton } from '../../../core/ui/buttons/icon_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { confirmAction } from '../../../core/ui/dialogs/confirm_action';
import { ListRow } from '../../../core/ui/lists/list_row';
import { AsyncContent } from '../../../core/ui/pages/async_content';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { EmptyNote } from '../../../core/ui/pages/empty_note';
import { OwnRecord } from '../../../core/ui/pages/own_record';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import {
  modelName,
  type PatientDevice,
  patientDevicesProvider,
  typeLabels,
  validationClasses,
} from './my_devices';
import { OwnRecordNote } from './own_record_note';

const addDevice = lazyPage(async () => (await import('./add_device_screen')).AddDeviceScreen);
const readDevice = lazyPage(async () => (await import('./device_reading_screen')).DeviceReadingScreen);

/** The measuring devices of the signed-in person herself, also while she acts for somebody else. */
export function MyDevicesScreen() {
  const pickLocalized = usePickLocalized();
  const holders = useQueryClient();
  const patientId = useOnboardingState()?.patientId ?? null;
  const about = useRepresentedPatient();
  const provider = patientDevicesProvider(patientId);
  const devices = useQuery(provider);
  const reread = () => holders.invalidateQueries(provider);

  async function add() {
    if (patientId && (await pushView<boolean>(aboutSamePatient(about, addDevice({ patientId })))))
      void reread();
  }

  const revokePatientDevice = (device: PatientDevice) =>
    confirmAction({
      title: device.label ?? modelName(device.device_models),
      text: pickLocalized(
        'Retirer cet appareil ? Les mesures déjà envoyées sont conservées.',
        'Remove this device? Readings already sent are kept.',
      ),
      confirmLabel: pickLocalized('Retirer', 'Remove'),
      danger: true,
      async act() {
        await callAppRpc('revoke_patient_device', { p_device: device.id });
        void reread();
      },
    });

  return (
    <SimplePage
      title={pickLocalized('Mes appareils de mesure', 'My measuring devices')}
      onRefresh={devices.refetch}
    >
      <OwnRecordNote />
      <OwnRecord>
        <AsyncContent of={devices}>
          {(rows) => (
            <>
              <p>
                {pickLocalized(
                  'La provenance de chaque mesure (appareil validé ou grand public) est fixée par le serveur selon le modèle vérifié.',
                  'The origin of each reading (validated or consumer device) is set by the server from the checked model.',
                )}
              </p>
              {rows.length === 0 && (
                <EmptyNote
                  icon={<IcRoundBluetooth aria-hidden="true" />}
                  hint={pickLocalized(
                    'Ajoutez votre tensiomètre ou un autre appareil Bluetooth : ses mesures arrivent sans être recopiées.',
                    'Add your blood pressure monitor or another Bluetooth device: its readings arrive without being copied.',
                  )}
                >
                  {pickLocalized('Aucun appareil enregistré.', 'No device registered.')}
                </EmptyNote>
              )}
              {rows.map((device) => {
                const { id, label, device_models: model } = device;
                return (
                  <ListRow
                    key={id}
                    leading={<IcRoundBluetooth />}
                    tone="blue"
                    title={label ?? modelName(model)}
                    subtitle={[
                      modelName(model),
                      validationClasses.label(pickLocalized, model.validation_class),
                      typeLabels(pickLocalized, model.measurement_types ?? []),
                    ].join(' · ')}
                    onPress={() =>
                      patientId && void pushView(aboutSamePatient(about, readDevice({ patientId, device })))
                    }
                    action={
                      <IconButton
                        label={pickLocalized('Retirer', 'Remove')}
                        icon={<IcRoundDelete />}
                        onPress={() => void revokePatientDevice(device)}
                      />
                    }
                  />
                );
              })}
            </>
          )}
        </AsyncContent>
        <BottomBar>
          <PrimaryButton
            label={pickLocalized('Ajouter un appareil', 'Add a device')}
            icon={<IcRoundBluetoothSearching />}
            onPress={() => void add()}
          />
        </BottomBar>
      </OwnRecord>
    </SimplePage>
  );
}
