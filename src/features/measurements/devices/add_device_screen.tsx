import { useEffect, useRef, useState } from 'react';
import IcRoundBluetooth from '~icons/ic/round-bluetooth';
import IcRoundRefresh from '~icons/ic/round-refresh';
import { usePage } from '../../../core/navigation/page_context';
import { isPageOnTop, pushView } from '../../../core/navigation/page_stack';
import { type NearbyDevice, readBluetooth } from '../../../core/platform/bluetooth';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { DialogFrame } from '../../../core/ui/dialogs/dialog_frame';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { ListRow } from '../../../core/ui/lists/list_row';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { bluetoothProblem, oldPhonesNeedLocation } from './bluetooth_words';
import {
  type DeviceModel,
  deviceLabelOf,
  listDeviceModels,
  modelName,
  registerPatientDevice,
  typeLabels,
  validationClasses,
} from './my_devices';
import { OwnRecordNote } from './own_record_note';
import { profilesForServices, supportedServiceUuids } from './supported_profiles';

interface DiscoveredHealthDevice {
  device: NearbyDevice;
  /** What it can measure; empty when it doesn't tell. */
  types: string[];
}

/** A device tells what it can do only to whoever is connected. */
async function learnTypes(device: NearbyDevice): Promise<string[]> {
  try {
    const opened = await device.open();
    try {
      return profilesForServices(await opened.services()).map(({ type }) => type);
    } finally {
      opened.close();
    }
  } catch {
    return [];
  }
}

const noModel: Wording = [
  'Aucun modèle vérifié ne correspond à cet appareil. Vous pouvez saisir vos mesures à la main ; demandez à votre médecin de faire ajouter ce modèle au catalogue.',
  'No checked model matches this device. You can enter your readings manually; ask your doctor to have this model added to the catalogue.',
];

/** Looks for a device near the person and registers it under the model that it is. */
export function AddDeviceScreen({ patientId }: { patientId: string }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const [devices, setDevices] = useState<DiscoveredHealthDevice[]>([]);
  const [isBusy, setBusy] = useState(false);
  const [problem, setProblem] = useState<Wording | null>(null);

  async function run(work: () => Promise<void>) {
    setBusy(true);
    setProblem(null);
    try {
      await work();
    } catch (failure) {
      setProblem(bluetoothProblem(failure));
    } finally {
      setBusy(false);
    }
  }

  async function pairDiscoveredDevice({ device, types }: DiscoveredHealthDevice) {
    const models = (await listDeviceModels()).filter(
      ({ measurement_types: own }) => types.length === 0 || own?.some((type) => types.includes(type)),
    );
    if (!isPageOnTop(page)) return;
    if (models.length === 0) {
      setProblem(noModel);
      return;
    }
    const model = await pushView<DeviceModel>(<ModelSheet models={models} />, 'sheet');
    if (!model) return;
    await registerPatientDevice(patientId, model.id, device);
    page.close(true);
  }

  const scanForHealthDevices = (showsAll: boolean) =>
    run(async () => {
      const device = await (await readBluetooth()).choose(supportedServiceUuids, showsAll);
      if (!device) return;
      const found = { device, types: await learnTypes(device) };
      setDevices((known) => [...known.filter((each) => each.device.id !== device.id), found]);
      await pairDiscoveredDevice(found);
    });

  const hasBegun = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, with the tap that has opened the page
  useEffect(() => {
    if (!hasBegun.current) void scanForHealthDevices(false);
    hasBegun.current = true;
  }, []);

  return (
    <SimplePage title={pickLocalized('Ajouter un appareil', 'Add a device')}>
      <OwnRecordNote />
      <p>
        {pickLocalized(
          'Allumez votre appareil de mesure et gardez-le près du téléphone. Seuls les appareils à profil Bluetooth standard sont reconnus.',
          'Turn on your measuring device and keep it near the phone. Only devices with a standard Bluetooth profile are recognised.',
        )}
      </p>
      {isBusy && <Spinner label={pickLocalized('Recherche…', 'Searching…')} />}
      {problem && <ErrorBanner message={text(problem)} />}
      {devices.map((found) => (
        <ListRow
          key={found.device.id}
          leading={<IcRoundBluetooth />}
          tone="blue"
          title={deviceLabelOf(found.device)}
          subtitle={typeLabels(pickLocalized, found.types)}
          disabled={isBusy}
          onPress={() => void run(() => pairDiscoveredDevice(found))}
        />
      ))}
      {!isBusy && !problem && devices.length === 0 && (
        <p>
          {pickLocalized(
            'Aucun appareil de mesure trouvé à proximité. Allumez-le et rapprochez-le du téléphone.',
            'No measuring device found nearby. Turn it on and bring it close to the phone.',
          )}{' '}
          {text(oldPhonesNeedLocation)}
        </p>
      )}
      <BottomBar>
        <PrimaryButton
          label={pickLocalized('Rechercher de nouveau', 'Search again')}
          icon={<IcRoundRefresh />}
          busy={isBusy}
          // Not each device tells what it measures before somebody is connected.
          onPress={() => void scanForHealthDevices(true)}
        />
      </BottomBar>
    </SimplePage>
  );
}

function ModelSheet({ models }: { models: readonly DeviceModel[] }) {
  const page = usePage();
  const pickLocalized = usePickLocalized();
  return (
    <DialogFrame
      title={pickLocalized('Quel est le modèle de votre appareil ?', 'Which model is your device?')}
    >
      <p>
        {pickLocalized(
          "Seuls les modèles vérifiés par l'équipe médicale de Tuvela sont proposés.",
          'Only models checked by the Tuvela medical team are offered.',
        )}
      </p>
      {models.map((model) => (
        <ListRow
          key={model.id}
          title={modelName(model)}
          subtitle={validationClasses.label(pickLocalized, model.validation_class)}
          onPress={() => page.close(model)}
        />
      ))}
    </DialogFrame>
  );
}
