import { useRef, useState } from 'react';
import { useStore } from 'zustand';
import IcOutlineInfo from '~icons/ic/outline-info';
import IcRoundErrorOutline from '~icons/ic/round-error-outline';
import IcRoundRefresh from '~icons/ic/round-refresh';
import type { MeasurementSubmitResult } from '../../../../contract/measurements/readings';
import { aboutSamePatient } from '../../../core/account/active_patient';
import type { JsonMap } from '../../../core/backend/json_map';
import { toAppError } from '../../../core/errors/app_error';
import { createFormMap } from '../../../core/form/form_map';
import { type KeptAnswers, WithKeptAnswers } from '../../../core/form/kept_answers';
import { useUnsavedAnswers } from '../../../core/form/unsaved_answers';
import { useWhileOpen } from '../../../core/navigation/page_context';
import { useJudgedPatient } from '../../../core/patient/judged_patient';
import { readBluetooth } from '../../../core/platform/bluetooth';
import { keepScreenAwake } from '../../../core/platform/screen_awake';
import { usePickLocalized } from '../../../core/text/language';
import { useWording, type Wording } from '../../../core/text/wording';
import { OutlinedButton } from '../../../core/ui/buttons/outlined_button';
import { PrimaryButton } from '../../../core/ui/buttons/primary_button';
import { ErrorBanner } from '../../../core/ui/facts/error_banner';
import { InfoNote } from '../../../core/ui/facts/info_note';
import { BottomBar } from '../../../core/ui/pages/bottom_bar';
import { SimplePage } from '../../../core/ui/pages/simple_page';
import { Spinner } from '../../../core/ui/pages/spinner';
import { isEmergency, waitsForNetwork } from '../readings/evaluations';
import { graverMeaning, judgeReading, type Meaning, markGrave } from '../readings/judge_reading';
import { buildMeasurementEntry, MeasurementOutbox } from '../readings/measurement_outbox';
import { OutcomeNote } from '../readings/outcome_note';
import { readingKey } from '../readings/reading_key';
import { measurementRejectionText } from '../readings/rejection_text';
import { bluetoothProblem, oldPhonesNeedLocation } from './bluetooth_words';
import { addReceived, type CheckedReading, isAnswered, takenAt } from './checked_readings';
import { readHealthDevice } from './gatt_reading_session';
import { isSameDevice, modelName, type PatientDevice, rememberDevice, rememberedDevice } from './my_devices';
import { OwnRecordNote } from './own_record_note';
import { ReceivedReadings } from './received_readings';
import { supportedServiceUuids } from './supported_profiles';

type Step = 'searching' | 'reading' | 'review' | 'sending' | 'done';

const notFound: Wording = [
  'Appareil introuvable à proximité. Allumez-le, prenez une mesure, puis réessayez.',
  'Device not found nearby. Turn it on, take a measurement, then try again.',
];

const readingFailed: Wording = [
  "La lecture a échoué. Certains appareils doivent d'abord être appairés dans les réglages Bluetooth du téléphone.",
  "Reading failed. Some devices must first be paired in the phone's Bluetooth settings.",
];

const alreadyRecorded: Wording = [
  'Déjà enregistrée (aucun doublon créé).',
  'Already recorded (no duplicate created).',
];

interface DeviceReadingScreenProps {
  patientId: string;
  device: PatientDevice;
}

/** Reads a registered device; nothing is sent before its owner has looked at it. */
export function DeviceReadingScreen(props: DeviceReadingScreenProps) {
  const { label, device_models: model } = props.device;
  useJudgedPatient(props.patientId);
  return (
    <SimplePage title={label ?? modelName(model)}>
      <OwnRecordNote />
      <WithKeptAnswers of={`device_reading ${props.device.id}`} waiting={<Spinner />}>
        {/* Also above a child's page a dangerous value is her own. */}
        {(answers) => aboutSamePatient(null, <DeviceReading {...props} {...answers} />)}
      </WithKeptAnswers>
    </SimplePage>
  );
}

/** With what had arrived when the page was lost, and the device may no longer know. */
type DeviceReadingProps = DeviceReadingScreenProps & KeptAnswers;

const none: CheckedReading[] = [];
const readingsIn = ({ received }: JsonMap) => (received as CheckedReading[] | null | undefined) ?? none;

function DeviceReading({ patientId, device, kept, keptAs }: DeviceReadingProps) {
  const pickLocalized = usePickLocalized();
  const text = useWording();
  const model = device.device_models;
  const [form] = useState(() => createFormMap({}, kept));
  const markSaved = useUnsavedAnswers(form, keptAs);
  const readings = useStore(form.state, ({ values }) => readingsIn(values));
  const setReadings = (next: CheckedReading[]) =>
    form.change({ received: next.length > 0 ? next : undefined });
  const [step, setStep] = useState<Step>(readings.length > 0 ? 'review' : 'searching');
  const [message, setMessage] = useState<Wording | null>(null);
  const [rejected, setRejected] = useState(0);
  const [verdicts, setVerdicts] = useState<(Omit<MeasurementSubmitResult, 'evaluation'> & Meaning)[]>([]);
  /** What this phone says of those that wait on it. */
  const [judged, setJudged] = useState<Meaning>({ evaluation: null });
  const left = useRef<AbortSignal>(AbortSignal.abort());

  async function findDevice() {
    const known = rememberedDevice(device.id);
    if (known) return known;
    const chosen = await (await readBluetooth()).choose(supportedServiceUuids, true);
    if (!chosen || !(await isSameDevice(chosen, device))) return null;
    rememberDevice(device.id, chosen);
    return chosen;
  }

  async function findPairedDeviceAndRead() {
    const { current: signal } = left;
    setStep('searching');
    setMessage(null);
    const earlier = readingsIn(form.values());
    const letSleep = keepScreenAwake();
    try {
      const found = await findDevice();
      if (signal.aborted) return;
      if (!found) {
        setMessage(notFound);
        return;
      }
      setStep('reading');
      const session = await readHealthDevice(await found.open(), signal, (received) =>
        setReadings(addReceived(earlier, received, model.measurement_types ?? [])),
      );
      setRejected(session.rejectedFrames);
    } catch (failure) {
      setMessage(bluetoothProblem(failure, () => readingFailed));
    } finally {
      letSleep();
      setStep('review');
    }
  }

  useWhileOpen(() => {
    const leaving = new AbortController();
    left.current = leaving.signal;
    if (readings.length === 0) void findPairedDeviceAndRead();
    return () => leaving.abort();
  });

  const chosen = readings.filter(({ isChosen }) => isChosen);

  async function sendSelectedReadings() {
    setStep('sending');
    const entries = chosen.map(async (checked) => {
      const { type, value, secondaryValue, unit, quality, qualityReason, measuredAt } = checked.reading;
      const taken = takenAt(checked);
      const entry = buildMeasurementEntry(patientId, {
        type,
        value,
        value_secondary: secondaryValue,
        unit,
        quality,
        quality_reason: qualityReason ?? undefined,
        measuredAt: taken ?? new Date(checked.arrival.measured_at),
        device_id: device.id,
        context: { via: 'BLE_GATT' },
      });
      // Many devices send their last reading each time they are read.
      const name = ['ble', device.id, type, measuredAt, value, secondaryValue].join(':');
      return markGrave({
        ...entry,
        ...(taken ? { client_id: await readingKey(name) } : checked.arrival),
      });
    });
    try {
      const kept = await Promise.all(entries);
      await MeasurementOutbox.addAll(kept);
      // From here on the queue holds them; kept twice, they could be sent twice.
      setReadings([]);
      markSaved();
      const answer = await MeasurementOutbox.sendNow(kept);
      const meanings = await Promise.all(
        kept.map((entry, index) => {
          const evaluation = answer.verdicts[index]?.evaluation ?? null;
          // Of several that came at once the newest one says how she is now.
          const isNewest = !kept.some(
            ({ type, measured_at }) => type === entry.type && measured_at > entry.measured_at,
          );
          return isNewest ? judgeReading(entry, evaluation) : { evaluation };
        }),
      );
      const known = answer.verdicts.flatMap((verdict, index) =>
        verdict ? { ...verdict, ...(meanings[index] ?? { evaluation: null }) } : [],
      );
      setVerdicts(known);
      if (answer.failure !== null) {
        const { kind, sentence } = toAppError(answer.failure);
        const unsent = meanings.filter((_, index) => answer.verdicts[index] === null);
        setJudged(unsent.reduce(graverMeaning, { evaluation: null }));
        setMessage(kind === 'network' ? waitsForNetwork : sentence);
      }
      setStep('done');
    } catch (failure) {
      // They couldn't be kept on the phone, and are still here to be sent.
      setMessage(toAppError(failure).sentence);
      setStep('review');
    }
  }

  return (
    <>
      {step === 'searching' && (
        <Spinner label={pickLocalized("Recherche de l'appareil…", 'Looking for the device…')} />
      )}
      {step === 'reading' && (
        <Spinner
          label={pickLocalized(
            "Connexion à l'appareil et réception des mesures…",
            'Connecting to the device and receiving readings…',
          )}
        />
      )}
      {step === 'sending' && <Spinner label={pickLocalized('Envoi…', 'Sending…')} />}
      {message === waitsForNetwork ? (
        <OutcomeNote outcome={{ ...judged, isWaiting: true }} />
      ) : (
        message && (
          <>
            {step === 'done' && isEmergency(judged.evaluation) && <OutcomeNote outcome={judged} />}
            <ErrorBanner message={text(message)} />
          </>
        )
      )}
      {message === notFound && <p>{text(oldPhonesNeedLocation)}</p>}
      {step === 'review' && (readings.length > 0 || message == null) && (
        <>
          <p>
            {readings.length > 0
              ? pickLocalized(
                  "Vérifiez les valeurs reçues avant de les envoyer. Rien n'est transmis sans votre accord.",
                  'Check the values received before sending them. Nothing is sent without your approval.',
                )
              : pickLocalized(
                  "Aucune mesure reçue. Prenez une mesure avec l'appareil (ou appuyez sur son bouton d'envoi) puis relancez la lecture.",
                  'No reading received. Take a measurement with the device (or press its send button), then read again.',
                )}
          </p>
          {rejected > 0 && (
            <InfoNote icon={<IcOutlineInfo />} tone="orange">
              {pickLocalized(
                `${rejected} trame(s) illisible(s) ignorée(s).`,
                `${rejected} unreadable frame(s) ignored.`,
              )}
            </InfoNote>
          )}
          <ReceivedReadings readings={readings} onChange={setReadings} />
        </>
      )}
      {step === 'done' &&
        verdicts.map(({ client_id, status, reason, ...meaning }) =>
          status === 'REJECTED' ? (
            <InfoNote key={client_id} icon={<IcRoundErrorOutline />} tone="red">
              {text(measurementRejectionText(reason))}
            </InfoNote>
          ) : (
            <OutcomeNote
              key={client_id}
              outcome={{ ...meaning, isWaiting: false }}
              saved={status === 'DUPLICATE' ? alreadyRecorded : undefined}
            />
          ),
        )}
      <BottomBar>
        {step === 'review' && readings.length > 0 && (
          <PrimaryButton
            label={pickLocalized('Envoyer les mesures sélectionnées', 'Send selected readings')}
            disabled={chosen.length === 0 || !chosen.every(isAnswered)}
            onPress={() => void sendSelectedReadings()}
          />
        )}
        {(step === 'review' || step === 'done') && (
          <OutlinedButton
            label={pickLocalized('Lire de nouveau', 'Read again')}
            icon={<IcRoundRefresh />}
            onPress={() => void findPairedDeviceAndRead()}
          />
        )}
      </BottomBar>
    </>
  );
}
